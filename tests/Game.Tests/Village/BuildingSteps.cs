/*
 * Sets up village states for building tests and finds their houses in the running game.
 * LeaveOneStep edits a server player directly, while the other steps act on a PlayedGame and wait
 * until the client has caught up.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Village;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.Village;

/// <summary>The steps of a player who builds.</summary>
internal static class BuildingSteps
{
    public static void LeaveOneStep(ServerPlayer player)
    {
        BuildingState finished = new(VillageSettingsRecord.Stages);
        // The first four buildings are finished and the fifth lacks one stage, so a single upgrade
        // would complete this village.
        player.State.Village = new(Level: 0, [finished, finished, finished, finished, new(VillageSettingsRecord.Stages - 1)]);
        player.AddCoins(10_000_000);
    }

    public static void LoseHome(PlayedGame player)
    {
        player.Change(static server =>
            server.State.Village = server.State.Village.With(HouseBonus.Home, new(VillageSettingsRecord.Stages, IsBroken: true)));
        // The change is made on the server; waiting for the client's model lets callers assert
        // without a wait of their own.
        player.Until(() => HouseOf(player, HouseBonus.Home).Model.Status.CurrentValue == HouseStatus.Broken, PlayedGame.AnyTime);
    }

    public static void GoToVillage(PlayedGame player)
    {
        player.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
        player.Until(() => !player.Screens.IsInTransition);
    }

    /// <summary>
    /// Resolved anew at each call; First throws when no house has this bonus.
    /// </summary>
    public static HouseContainerController HouseOf(PlayedGame player, HouseBonus building) =>
        player.Container.Resolve<VillageModel>().ContainerControllers.First(house => house.Model.Bonus == building);
}
