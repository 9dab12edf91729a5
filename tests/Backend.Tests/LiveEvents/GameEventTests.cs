/*
 * Plays through the timed events on a test server: when they open, what chips they collect, and
 * how the rewards they bring are claimed. Chips come either straight from GameEventBook or from
 * real deeds such as attacks, raids and conquests. Rewards then wait in the player's stored
 * records until a GetRewardRequest takes them. The helpers at the end read those records. As
 * events open and close when the player is handled by the server, a test that moves the clock
 * sends a request or a change before it looks.
 */
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.LiveEvents;

/// <summary>Events that open and close by the clock, and what their chips bring. The server's clock begins on a Monday.</summary>
public sealed class GameEventTests
{
    /// <summary>
    /// Ids as they stand in the stored records, where they are also the keys.
    /// </summary>
    private const string Barbarians = "BarbarianGameEvent";
    private const string GreatVillage = "GreatVillageEvent";

    [Fact]
    public async Task Something_new_is_on_every_few_days_once_the_player_has_come_far_enough()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join(village: 4);
        // In village 4 nothing is open, although the clock stands on a day when village 5 has an
        // event.
        Assert.Empty(await Running(player));
        await server.Change(player, state => state.State.Village = VillageState.Empty(5));

        List<string> days = [];
        for (int day = 0; day < 14; day++)
        {
            // Two events open at once would show up as two words, so each day's entry also proves
            // that nothing else is running.
            days.Add(string.Join(' ', await Running(player)).Replace("GameEvent", ""));
            server.Time.Advance(TimeSpan.FromDays(1));
        }

        // Each row is a week from Monday to Sunday. The first event is the same in both weeks,
        // while the second one alternates. The empty days hold for village 5; the tournament tests
        // use players of village 6.
        string[] weeks =
        [
            "Barbarian", "Barbarian", "Ancient", "Ancient", "", "", "",
            "Barbarian", "Barbarian", "Tropical", "Tropical", "", "", "",
        ];
        Assert.Equal(weeks, days);
    }

    [Fact]
    public async Task A_step_is_paid_once_each_time_the_event_is_on()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join(village: 5);

        // The first step costs 30 chips and the second 60 more. So 29 bring nothing, 30 bring step
        // 1, and 30 + 59 = 89 are still one short of step 2.
        await Collect(29);
        Assert.Empty(await Rewards(player));
        await Collect(1);
        await Collect(59);
        Assert.Equal(["BarbarianStep1"], await Rewards(player));
        // Far more than the rest costs: all six steps are paid, and none twice.
        await Collect(1000);
        Assert.Equal(Enumerable.Range(1, 6).Select(static step => $"BarbarianStep{step}"), await Rewards(player));
        Assert.True(await Claim(player, "BarbarianStep1"));
        Assert.False(await Claim(player, "BarbarianStep1"));

        server.Time.Advance(TimeSpan.FromDays(7));
        // A week later the event is on again and counts from 0, as the total of 90 shows. That is
        // just enough for steps 1 and 2.
        await Collect(30 + 60);
        Assert.Equal(90, (await Records(player))[Barbarians].CollectedChips);
        Assert.Contains("BarbarianStep1", await Rewards(player));

        // The second step still waits from last week.
        Assert.True(await Claim(player, "BarbarianStep2"));
        // This is the claim for the step earned again this week. Rewards of the same id add up, so
        // two claims succeed and the third fails.
        Assert.True(await Claim(player, "BarbarianStep2"));
        Assert.False(await Claim(player, "BarbarianStep2"));

        // AddChips asks the function for the chips of an event; the same number is given here
        // whichever event asks.
        Task Collect(int chips) => server.Change(player, state => new GameEventBook(state).AddChips(_ => chips));
    }

    [Fact]
    public async Task Each_deed_pays_its_own_number_of_chips()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(9));
        var player = await server.Join(village: 5);
        // Two days on from Monday it is Wednesday, when the Ancient event is running.
        server.Time.Advance(TimeSpan.FromDays(2));
        VisitState attack = new(SlotType.Attack, 1, "bot01") { Offer = [7, 7, 7, 7, 7] };
        VisitState raid = new(SlotType.Raid, 1, "bot01") { Offer = [7, 7, 7] };

        Assert.Equal(5, await Make(attack));
        Assert.Equal(3, await Make(attack with { Guard = Guard.Shield }));
        Assert.Equal(10, await Make(raid));
        // One of the three places holds nothing, and the raid pays 6 chips instead of 10.
        Assert.Equal(6, await Make(raid with { Offer = [7, 0, 7] }));
        long before = await Chips();
        await Conquer(server, player);
        Assert.Equal(30, await Chips() - before);

        // Puts the visit into the player's state directly, so no spin has to bring it up, and
        // returns the difference in chips, as the total keeps growing from deed to deed.
        async Task<long> Make(VisitState visit)
        {
            long before = await Chips();
            await server.Change(player, state => state.State.Visit = visit);
            await (visit.Kind == SlotType.Raid
                ? player.Get(new VillageFinishRaidRequest("0-1-2").Address)
                : player.Get(new VillageAttackRequest(HouseBonus.Home).Address));
            return await Chips() - before;
        }

        async Task<long> Chips()
        {
            // Without this load the first call could find no record of the event, and the lookup
            // by key would throw.
            await player.Get("guest/profile/load");
            return (await Records(player))["AncientGameEvent"].CollectedChips;
        }
    }

    [Fact]
    public async Task An_event_that_is_cancelled_is_over_for_those_in_it_too()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join(village: 5);
        Assert.Equal([Barbarians], await Running(player));

        using ChangedTuning tuning = new();
        // Entry 0 of the schedule is the Barbarian event that was just seen running. The server is
        // pointed to the changed folder before it restarts, so that it comes up with the new
        // schedule.
        tuning.Change("server", "events/schedule/0", null);
        server.TuningFolder = tuning.Folder;
        await server.Restart();

        Assert.Empty(await Running(player));
        // Even 1000 chips, enough for all the steps while the event was on, must bring nothing
        // now.
        await server.Change(player, state => new GameEventBook(state).AddChips(_ => 1000));
        Assert.Empty(await Rewards(player));
    }

    [Fact]
    public async Task A_present_for_everybody_is_claimed_once_by_each()
    {
        await using var server = await TestServer.Start();
        TestPlayer[] players = [await server.Join(), await server.Join()];
        await Lay();

        foreach (var player in players)
        {
            await player.Get("guest/gameModel");
            long coins = (await player.Balances()).coins;
            Assert.True(await Claim(player, "StartAwardReward"));
            Assert.False(await Claim(player, "StartAwardReward"));
            Assert.True((await player.Balances()).coins > coins);
        }

        server.Time.Advance(TimeSpan.FromMinutes(1));
        await Lay();
        // The key and the reward id are the same as before and only ReceivedAt is a minute later,
        // which is enough to make it a new present for a player who has already had the first.
        Assert.True(await Claim(players[0], "StartAwardReward"));

        Task Lay() => server.Change(players[0], state => state.Call.Documents.Set(
            "rewards/game",
            new Dictionary<string, RewardRecord>
            {
                ["gift"] = new() { RewardId = "StartAwardReward", Multiplier = 1, ReceivedAt = state.Call.Now },
            }));
    }

    [Fact]
    public async Task A_chest_that_the_game_was_kept_from_opening_comes_back_at_the_next_start()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state =>
        {
            state.State.Village = VillageState.Empty(7);
            RewardBook.Grant(state, "GreatVillageReward");
        });
        // The claim pays the coins and leaves a chest to be opened by a CardsGiveRequest. That
        // request is left out here, as if the game had been closed in between.
        Assert.True(await Claim(player, "GreatVillageReward"));
        long coins = (await player.Balances()).coins;

        await player.Get("guest/gameModel");
        string chest = Assert.Single(await Rewards(player));
        Assert.True(await Claim(player, chest));
        // Claiming the returned chest must not pay the coins of the great village again; it just
        // makes the chest ready to open, once.
        Assert.Equal(coins, (await player.Balances()).coins);
        Assert.True(await Open());
        Assert.False(await Open());

        await player.Get("guest/gameModel");
        Assert.Empty(await Rewards(player));

        async Task<bool> Open() => (await player.Ask(new CardsGiveRequest([1])))!.successful;
    }

    [Fact]
    public async Task The_great_village_is_promised_once_and_its_present_is_due_with_the_next_city()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(9));
        var player = await server.Join(village: 7);
        await player.Get("guest/profile/load");
        Assert.True((await Records(player))[GreatVillage].IsOpen);

        // With the clock a day back, the stored start would lie in the future, so it has to move
        // to a time that has already come. After that it must stay as it is when the clock runs
        // on.
        server.Time.AdjustTime(server.Time.GetUtcNow().AddDays(-1));
        await player.Get("guest/profile/load");
        var promised = (await Records(player))[GreatVillage].InitialTime;
        Assert.True(promised <= server.Time.GetUtcNow());
        server.Time.Advance(TimeSpan.FromDays(2));
        await player.Get("guest/profile/load");
        Assert.Equal(promised, (await Records(player))[GreatVillage].InitialTime);

        Assert.True((await Conquer(server, player)).showGreatVillageReward);
        Assert.False((await Records(player))[GreatVillage].IsOpen);
        Assert.True(await Collect());
        Assert.False(await Collect());
        Assert.Equal(["GreatVillageReward"], await Rewards(player));
        Assert.False((await Conquer(server, player)).showGreatVillageReward);

        async Task<bool> Collect() => (await player.Ask(new GreatVillageCollectRequest()))!.successful;
    }

    /// <summary>
    /// Sets the player up so that a single attack takes the first city still held by the enemy:
    /// hits at 100, one attack left and all five buildings at 5. The village keeps its level. If no
    /// enemy city were left, FindIndex would give -1 and the next line would throw.
    /// </summary>
    private static async Task<AttackResponse> Conquer(TestServer server, TestPlayer player)
    {
        int city = 0;
        await server.Change(player, state =>
        {
            var campaign = state.State.Campaign;
            city = campaign.Cities.ToList().FindIndex(static known => known.Status == CityState.Enemy);
            campaign.Change(city, campaign.Cities[city] with { Hits = 100 });
            campaign.Attacks = 1;
            state.State.Village = VillageState.Empty(state.Level) with { Buildings = [.. Enumerable.Repeat(new BuildingState(5), 5)] };
        });
        return (await player.Ask(new AttackRequest(city)))!;
    }

    private static async Task<IEnumerable<string>> Running(TestPlayer player)
    {
        // The load brings the records up to the server's present time before they are read.
        await player.Get("guest/profile/load");
        return (await Records(player)).Values
            .Where(static record => record.IsOpen && record.EventId != GreatVillage)
            .Select(static record => record.EventId);
    }

    private static async Task<Dictionary<string, GameEventRecord>> Records(TestPlayer player) =>
        (await player.Look<Dictionary<string, GameEventRecord>>("events"))!;

    /// <summary>
    /// Lists what still waits to be claimed. A player without a stored document makes the test fail
    /// here instead of counting as one without rewards.
    /// </summary>
    private static async Task<IEnumerable<string>> Rewards(TestPlayer player) =>
        (await player.Look<Dictionary<string, RewardRecord>>("rewards"))!.Values
            .Where(static record => !record.IsIssued)
            .Select(static record => record.RewardId);

    private static async Task<bool> Claim(TestPlayer player, string reward) =>
        (await player.Ask(new GetRewardRequest(reward)))!.success;
}
