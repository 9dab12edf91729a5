/*
 * Proves that loading the tuning refuses broken files with a message that leads an operator to the
 * mistake. Each case changes one thing in a private copy of the shipped files, loads that copy and
 * looks at the TuningException. The shipped files themselves must be valid, since every case
 * relies on its own change being the one thing wrong. Two further tests cover files that can't be
 * parsed or found, and one shows that a byte order mark does no harm.
 */
using HoardQuest.Backend.Tuning;

namespace HoardQuest.Backend.Tests.Tuning;

/// <summary>
/// The test framework makes a new object of this class for each test and each row, so every case
/// starts from fresh files and needs no Restore.
/// </summary>
public sealed class TuningCheckTests : IDisposable
{
    /// <summary>
    /// Created with the test object, so the copy is complete before the test's first line runs.
    /// </summary>
    private readonly ChangedTuning _tuning = new();

    /// <summary>
    /// Runs after each test, failed ones included, and deletes the temporary folder.
    /// </summary>
    public void Dispose() => _tuning.Dispose();

    /// <summary>
    /// A row gives the file, the place in it, the new JSON and a part of the expected message. The
    /// value is JSON text, so a string carries its own quotes: "\"Never\"" is a string and "101" a
    /// number. A null removes the entry, while "null" leaves a JSON null in its place. For example,
    /// taking out levelSettings/3 leaves 19 of 20 entries, and the message gives both counts. Rows
    /// depend on shipped amounts: setting duelWeight to 7 makes 1001 only as long as the weights
    /// add up to 1000 before.
    /// </summary>
    [Theory]
    [InlineData("village", "levelSettings/3", null, "village.json: levelSettings has 19 entries for 20 villages.")]
    [InlineData("wheel", "levelSectorsSettings/3/level", "4", "wheel.json: levelSectorsSettings[3] must have the level of its place")]
    [InlineData("dynamicIapSettings", "shopSettings/food/0", null, "dynamicIapSettings.json: shopSettings.food has 19 entries")]
    [InlineData("marathons", "LongMarathon/Levels/0", null, "marathons.json: LongMarathon.Levels has 19 entries")]
    [InlineData("events", "gameEvents/1/Id", "\"BarbarianGameEvent\"", "events.json: gameEvents[1].Id: \"BarbarianGameEvent\" is already")]
    [InlineData("collections", "cards/4/id", "5", "collections.json: cards.4 must have the id 4.")]
    [InlineData("events", "gameEvents/0/Steps/1/RewardId", "\"Nothing\"", "Steps[1].RewardId: there is no reward \"Nothing\".")]
    [InlineData("server", "events/schedule/0/trigger", "\"Never\"", "events.schedule[0].trigger: there is no time trigger \"Never\".")]
    [InlineData("wheel", "levelSectorsSettings/2/sectorsSettings/0/possibility", "101", "levelSectorsSettings[2].sectorsSettings: the")]
    [InlineData("wheel", "sectorsSettings/7", null, "wheel.json: sectorsSettings must hold the items 0 to 7")]
    [InlineData("server", "spin/duelWeight", "7", "add up to 1001 instead of 1000")]
    [InlineData("server", "raid/chests/2/fromLevel", "0", "chests.chest_3.firstCardRarity: no card of rarity 0 is open at level 0")]
    [InlineData("campaign", "cities/18", null, "campaign.json: cities has 18 entries")]
    [InlineData("campaign", "cities/4/unlockCities/0", "6", "campaign.json: cities[4].unlockCities must be [5]")]
    [InlineData("collections", "collections/2/rewards/0/value", "\"racoon\"", "each of racoon, leo, corgi must come once")]
    [InlineData("dynamicIapSettings", "shopSettings/coins/5/gold_2/value", "1", "coins[5].gold_2.value is 1, but the game promises")]
    [InlineData("server", "gifts/zeroEnergy/energy", "51", "server.json: gifts.zeroEnergy.energy is 51, but the game promises 50.")]
    [InlineData("server", "leaderboard/rows", "10", "server.json: leaderboard.rows is 10, but the game promises 29.")]
    [InlineData("server", "spin/bets/0", "2", "server.json: spin.bets must be 1, 2, 3")]
    [InlineData("rewards", "purchaseRewards/0/Discount", "0.8", "rewards.json: purchaseRewards[0].Discount is more than the 0.71 that")]
    [InlineData("rewards", "resourceRewards/2/Amount", "2", "rewards.json: resourceRewards[2].Amount must be 1: chests come singly.")]
    [InlineData(
        "dynamicIapSettings", "shopSettings/chests/4/chest_1/value", "2900000",
        "shopSettings.chests[4]: two chests have the same price.")]
    [InlineData("slot", "raidWeight", "\"many\"", "slot.json: raidWeight must be of the kind Number, not String.")]
    [InlineData("slot", "raidWeight", null, "slot.json: \"raidWeight\" is missing.")]
    [InlineData("server", "attack/coins", null, "server.json: ")]
    [InlineData(
        "events", "gameEvents/0/LifeTime", "\"2 days\"",
        "events.json: gameEvents[0].LifeTime: This is no duration of the form d:hh:mm:ss.")]
    [InlineData(
        "triggers", "timeTriggers/0/InitialTime", "\"27.12.2026 at ten\"",
        "triggers.json: timeTriggers[0].InitialTime: This is no date and time.")]
    [InlineData("rewards", "resourceRewards/9/Amount", "\"eight\"", "rewards.json: resourceRewards[9].Amount: ")]
    [InlineData(
        "rewards", "resourceRewards/9/ResourceType", "\"Gems\"",
        "rewards.json: resourceRewards[9].ResourceType: This is no ResourceType.")]
    [InlineData(
        "server", "campaign/mapChests/0/reward", "\"Gems\"",
        "server.json: campaign.mapChests[0].reward: This is no CampaignChestReward.")]
    [InlineData("rewards", "resourceRewards/9/Amount", "-8", "rewards.json: resourceRewards[9].Amount is below 0.")]
    [InlineData("offers", "offers/1/LifeTime", null, "offers.json: offers[1]: ")]
    [InlineData("offers", "offers/1/Lifetme", "\"2:00:00:00\"", "offers.json: offers[1].Lifetme: ")]
    [InlineData(
        "server", "offers/firstOpenings/0/fromLevel", "99",
        "server.json: offers.firstOpenings[0].fromLevel: there is no village \"99\".")]
    [InlineData(
        "server", "events/schedule/1/event", "\"BarbarianGameEvent\"",
        "schedule[1].event: \"BarbarianGameEvent\" is already the id of server.json")]
    [InlineData(
        "events", "gameEvents/0/LifeTime", "\"3:00:00:00\"",
        "LifeTime is 3:00:00:00, but triggers.json: timeTriggers[0].Intervals[0] keeps")]
    [InlineData(
        "events", "gameEvents/0/OpenGameEventIds", """[{"EventId": "AncientGameEvent", "StartDelay": "0:02:00:00"}]""",
        "events.json: gameEvents[0].OpenGameEventIds has no effect and must be empty.")]
    [InlineData("events", "gameEvents/1/Probability", "0.5", "events.json: gameEvents[1].Probability has no effect and must be 1.")]
    [InlineData("events", "gameEvents/1/IsListenerOnlyRewards", "true", "gameEvents[1].IsListenerOnlyRewards has no effect and must be")]
    [InlineData("slot", "energyMin", "7", "slot.json: energyMin is more than slot.json: energyMax.")]
    [InlineData("village", "levelSettings/3/skin", "\"Mayas\"", "village.json: levelSettings[3].skin: there is no village skin \"Mayas\".")]
    [InlineData("init", "maxEnergy", "0", "init.json: maxEnergy must be more than 0.")]
    [InlineData("server", "attack/shieldChance", "30", "server.json: attack.shieldChance is more than 1, which is always.")]
    [InlineData("duel", "roundTime", "10", "duel.json: roundTime is less than 1000 milliseconds.")]
    [InlineData("server", "energy/stepMilliseconds", "0", "server.json: energy.stepMilliseconds must be more than 0.")]
    [InlineData("server", "spin/siegeConsolationEnergy", "0", "server.json: spin.siegeConsolationEnergy must be more than 0.")]
    [InlineData("server", "raid/digs", "4", "server.json: raid.digs is 4, but the game has room for 3.")]
    [InlineData("server", "spin/freeBets/2", null, "server.json: spin.freeBets must hold 1, 2 and 3.")]
    [InlineData("campaign", "resistanceInterval", "0", "campaign.json: resistanceInterval must be more than 0.")]
    [InlineData("events", "gameEvents/0/Steps/0/Condition", "0", "events.json: gameEvents[0].Steps[0].Condition must be more than 0.")]
    [InlineData("duel", "Rewards", "[]", "duel.json: Rewards is empty.")]
    [InlineData("server", "pets/levels/3", "null", "server.json: pets.levels[3] is empty.")]
    [InlineData("server", "villages/4/costs/wall/2", null, "server.json: villages[4].costs.wall has 4 entries instead of 5.")]
    [InlineData("marathons", "ShortMarathon/Levels/2/DaysRewardListId/6", null, "Levels[2].DaysRewardListId has 6 entries instead of 7.")]
    [InlineData("dynamicIapSettings", "shopSettings/food", "[]", "dynamicIapSettings.json: shopSettings.food has 0 entries")]
    public void A_broken_rule_names_file_and_entry(string file, string place, string? value, string complaint)
    {
        // This is the only difference from the shipped files, so the complaint must come from it.
        // If the shipped amounts change, a row's value may become valid and the row must then
        // change too.
        _tuning.Change(file, place, value);

        // Throws accepts this exact type only, so an error from the JSON reader or a failed lookup
        // that escapes unwrapped fails the test.
        var error = Assert.Throws<TuningException>(() => TuningFiles.Load(_tuning.Folder));

        // Only a part of the message is compared, so a row can leave out a long beginning or end.
        // Case counts, and the part must stand in the message without a gap.
        Assert.Contains(complaint, error.Message, StringComparison.Ordinal);
    }

    [Fact]
    public void A_file_may_begin_with_a_byte_order_mark()
    {
        // Any file would do here; the test needs just one that begins with the mark.
        string duel = Path.Combine(_tuning.Folder, "duel.json");
        // WriteAllText adds no mark of its own, so the character put in front becomes the mark in
        // the file. ReadAllText drops one that is already there, so there can't be two.
        File.WriteAllText(duel, '\uFEFF' + File.ReadAllText(duel));

        // There is no assertion because an exception from Load is what would fail the test.
        TuningFiles.Load(_tuning.Folder);
    }

    [Fact]
    public void An_unreadable_file_is_named()
    {
        string duel = Path.Combine(_tuning.Folder, "duel.json");
        // The text breaks off after the colon, where a value must follow, so the file exists but
        // is not valid JSON.
        File.WriteAllText(duel, "{ \"duelCost\": ");
        var cutOff = Assert.Throws<TuningException>(() => TuningFiles.Load(_tuning.Folder));
        // The same file now goes altogether. The first load is over by then, and its error is
        // kept, so the two cases can't mix.
        File.Delete(duel);
        var missing = Assert.Throws<TuningException>(() => TuningFiles.Load(_tuning.Folder));

        // The message must begin with the bare file name, without the temporary folder's path.
        // Both causes share this beginning, and what follows it is left open.
        Assert.StartsWith("duel.json can't be read", cutOff.Message, StringComparison.Ordinal);
        Assert.StartsWith("duel.json can't be read", missing.Message, StringComparison.Ordinal);
    }
}
