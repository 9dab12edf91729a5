/*
 * Handles a player's requests to improve their village, which Add registers by route. An upgrade
 * checks the stage limit, takes the price from PriceOf and only then lets Build change the state,
 * so a refusal leaves village and rating as they were. Build itself checks neither limit nor
 * coins, so its callers must. Answer reads the player's state afterwards and therefore has to come
 * last.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Village;

/// <summary>Builds and repairs the player's own village.</summary>
internal static class VillageCalls
{
    private const int Refused = 1;

    public static void Add(CallMap calls)
    {
        calls.Play("guest/village/upgrade/{building}", Upgrade);
        calls.Play("guest/village/build", FinishAtOnce);
    }

    /// <summary>Repairs a building, or raises it by a stage.</summary>
    /// <returns>Whether this has completed the village for the first time.</returns>
    public static bool Build(Player player, HouseBonus building)
    {
        var rules = player.Call.Tuning.Server.Building;
        var state = player.State.Village[building];
        // A broken building at stage 2 stays at 2 and earns no rating; a standing one goes to 3
        // and adds RatingPerStep.
        var village = player.State.Village.With(building, new BuildingState(state.IsBroken ? state.Stage : state.Stage + 1));
        player.State.Rating += state.IsBroken ? 0 : rules.RatingPerStep;
        // ShowedCongrats stays set once it is true, so repairing a complete village after damage
        // doesn't count as completing it again.
        bool isCompletion = !village.ShowedCongrats && village.IsComplete(rules.Stages);
        player.State.Village = village with { ShowedCongrats = village.ShowedCongrats || isCompletion };
        return isCompletion;
    }

    /// <summary>The price of a building's next step, as the player's game was last told it.</summary>
    /// <remarks>The tuning may have changed since, under a game that is still open.</remarks>
    public static long PriceOf(Player player, HouseBonus building)
    {
        var told = player.FindPublishedVillage()
            ?? new VillageRecords(player.Call.Tuning).Publish(player.State.Village, player.State.Shields);
        var shown = ((BuildingModel[])[told.home, told.wall, told.statue, told.townHall, told.marketPlace])
            .First(model => model.type == building);
        // Prices come from what was published, but the choice between them follows the present
        // state: a building broken since then costs fixCost.
        return player.State.Village[building].IsBroken ? shown.fixCost : shown.upgradeCost;
    }

    private static VillageUpgradeResponse Upgrade(Player player)
    {
        var building = player.Call.Choice<HouseBonus>("building");
        var state = player.State.Village[building];
        // A broken building passes even at the last stage, since its next step is a repair.
        if (!state.IsBroken && state.Stage >= player.Call.Tuning.Server.Building.Stages)
        {
            return Answer(player, Refused, "The building is finished.");
        }

        // The price must be worked out before Build, which changes the state that it depends on.
        if (!player.TakeCoins(PriceOf(player, building)))
        {
            return Answer(player, Refused, "There are not enough coins.");
        }

        bool isCompletion = Build(player, building);
        return Answer(player, 0, "") with { showedCongrats = isCompletion };
    }

    private static VillageModelResponse? FinishAtOnce(Player player)
    {
        if (!player.Call.IsForDevelopers)
        {
            return null;
        }

        BuildingState finished = new(player.Call.Tuning.Server.Building.Stages);
        var village = player.State.Village;
        // Only the buildings are replaced: coins, rating and ShowedCongrats keep their values.
        player.State.Village = village with { Buildings = [.. village.Buildings.Select(_ => finished)] };
        return new() { village = new VillageRecords(player.Call.Tuning).Describe(player.State.Village, player.State.Shields) };
    }

    private static VillageUpgradeResponse Answer(Player player, int result, string error) => new()
    {
        coins = player.Coins,
        result = result,
        error = error,
        village = new VillageRecords(player.Call.Tuning).Describe(player.State.Village, player.State.Shields),
        maxEnergy = (int)player.MaxEnergy,
        rating = (int)player.State.Rating,
    };
}
