/*
 * Wires the container for a village screen without a real server and returns a controller that the
 * caller still has to initialise. The order counts: the installers bind the game's services first,
 * the rebinds replace some of them, and the screen and the controller are created last.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.App;
using HoardQuest.Game.App.Grid;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Village;

/// <summary>The village screen as it stands in the game, with a <see cref="PaperServer"/> behind it.</summary>
internal static class VillageStage
{
    public static VillageController Set(
        GameSystems systems, PaperServer server, VillageParameters own, long coins, Action<Container>? prepare = null)
    {
        var container = systems.Container;
        GameInstaller.InstallLook(systems);
        GameInstaller.InstallServices(container, ServerSettings.At("http://127.0.0.1:9"));
        // One object takes both roles, so requests and settings come from the same paper server.
        container.Rebind<IRESTService>(server);
        container.Rebind<ISettingsRepository>(server);
        container.Rebind<ICameraMovementController>(BeforeVillage(container));
        PlayerModel player = new();
        container.Rebind<IPlayerModel>(player);
        container.Rebind<IPlayerController>(container.Create<PlayerController>(player));
        var village = new VillageParametersToVillageModelAdapter(container, PaperServer.Levels).Convert(own);
        container.Rebind(village);
        container.Rebind<IVillageModel>(village);
        player.MoneyAmount.Value = coins;
        player.GuardAmount.Value = 2;
        // The last chance to replace a binding before the screen and the controller are created.
        prepare?.Invoke(container);
        systems.Stage.Permanent.Children = [new VillageScreen(), new PlayerPanel()];
        var controller = container.Create<VillageController>();
        container.Rebind(controller);
        return controller;
    }

    /// <summary>
    /// The switcher knows a single position, the player's village, which is also where it starts.
    /// It is injected before Initialization is called.
    /// </summary>
    private static ScreenSwitcher BeforeVillage(Container container)
    {
        ScreenSwitcher screens = new(new Camera());
        container.Inject(screens);
        ScreenPositionParameters village = new(ChunksSettings.PlayerVillage, ChunksSettings.InitialStartChunkCoordinate, default, []);
        screens.Initialization([village], village);
        return screens;
    }
}
