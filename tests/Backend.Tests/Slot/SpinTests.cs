/*
 * Plays turns of the slot machine on a test server and compares what the reels show, as
 * Symbols.Read tells it, with the balances and the state booked for the player. Spin sends a turn,
 * either with a wished outcome or left to chance, and TestServer.Change brings the player into the
 * state that a test needs. The two tests of the odds call the rules inside such a change, so
 * thousands of draws cost a single request. AssertShare judges their counts, and Finish builds the
 * completed village in which sieges come up far more often.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Slot;
using HoardQuest.Backend.Tests.Load;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Slot;

public sealed class SpinTests
{
    /// <summary>Outcome, bet, and the least and most coins that the outcome pays in the first village at a bet of 1.</summary>
    public static TheoryData<SlotType, int, int, int> Prizes => new()
    {
        { SlotType.SingleCoin, 1, 8_000, 16_000 },
        { SlotType.DoubleCoins, 3, 20_000, 36_000 },
        { SlotType.Coins, 2, 90_000, 150_000 },
        { SlotType.SingleChest, 1, 5_000, 13_000 },
        { SlotType.DoubleChest, 2, 24_000, 40_000 },
        { SlotType.Chest, 3, 140_000, 220_000 },
        { SlotType.Energy, 3, 0, 0 },
        { SlotType.Defence, 2, 0, 0 },
        { SlotType.Attack, 2, 0, 0 },
        { SlotType.Raid, 3, 0, 0 },
        { SlotType.FakeAttack, 1, 0, 0 },
        { SlotType.FakeRaid, 1, 0, 0 },
        { SlotType.Campaign, 2, 0, 0 },
    };

    [Theory]
    [MemberData(nameof(Prizes))]
    public async Task The_reels_show_what_is_booked(SlotType outcome, int bet, int least, int most)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await player.Get("guest/gameModel");
        var before = await player.Balances();

        var turn = await Spin(player, bet, outcome);

        var after = await player.Balances();
        Assert.Equal(outcome, Symbols.Read(turn));
        // The table is for a bet of 1 and coins grow with the bet: DoubleCoins at a bet of 3 must
        // pay 60,000 to 108,000. Bounds of 0 and 0 demand that the outcome pays no coins at all.
        Assert.InRange(turn.coins, least * bet, most * bet);
        Assert.Equal(turn.coins, after.coins - before.coins);
        // turn.energy is only what the turn gives; the bet is taken from the balance besides.
        Assert.Equal(turn.energy - bet, after.energy - before.energy);
        // Campaign gives energy to this new player. In a finished village it starts a siege and
        // gives none, as A_siege_needs_a_city_to_fight shows.
        Assert.Equal(outcome is SlotType.Energy or SlotType.Campaign, turn.energy > 0);
        Assert.Equal(outcome == SlotType.Defence ? bet : 0, turn.shield);
        Assert.Equal(1, turn.numSpins);
    }

    /// <summary>
    /// A new player has 50 energy, so in village 0 the bets of 4 and 5 are covered and it is the
    /// bet itself that is refused. In village 1 a bet of 100 is allowed but not covered:
    /// Nobody_chooses_what_a_high_bet_brings plays it after adding 1000 energy.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, -5)]
    [InlineData(0, 4)]
    [InlineData(0, 5)]
    [InlineData(1, 1000)]
    [InlineData(1, 100)]
    public async Task A_bet_that_is_not_allowed_or_not_covered_changes_nothing(int level, int bet)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join(village: level);
        var before = await player.Balances();

        var turn = await Spin(player, bet);

        // The same flag answers both kinds of refusal, the forbidden bet and the missing energy.
        Assert.True(turn.outOfEnergy);
        Assert.Null(Symbols.Read(turn));
        Assert.Equal(before, await player.Balances());
    }

    [Fact]
    public async Task Shields_without_a_place_become_energy()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await Spin(player, 2, SlotType.Defence);
        long energy = (await player.Balances()).energy;

        // Two of three places are taken already. One of the three new shields fits and two come
        // back as energy, so the balance moves by -3 + 2 = -1.
        var turn = await Spin(player, 3, SlotType.Defence);

        Assert.Equal((3, 2), (turn.shield, turn.energy));
        Assert.Equal(energy - 3 + 2, (await player.Balances()).energy);
        Assert.Equal(3, (await player.Look<FirestoreVillageModel>("villages"))!.defenceLevel);
    }

    [Fact]
    public async Task A_siege_needs_a_city_to_fight()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state => Finish(state, 1));

        // A siege costs 1 energy whatever the bet: of 10 staked, 9 come back, in a field of their
        // own and not in turn.energy.
        var siege = await Spin(player, 10, SlotType.Campaign);
        Assert.Equal((0, 9, false), (siege.energy, siege.returnedEnergyFromTowerPrice, siege.showCampaignNotEnoughCities));

        // The first siege must have been counted. Then the only city becomes the player's own,
        // which leaves none to attack.
        await server.Change(player, state =>
        {
            Assert.Equal(1, state.State.Campaign.Attacks);
            state.State.Campaign.Cities = [new CityRecord(CityState.Player)];
        });
        long energy = (await player.Balances()).energy;
        Assert.True((await Spin(player, 10, SlotType.Campaign)).showCampaignNotEnoughCities);
        // A siege that finds no city still costs its 1 energy.
        Assert.Equal(energy - 1, (await player.Balances()).energy);

        // A city in resistance can be fought again, so the same player gets a siege without the
        // flag.
        await server.Change(player, state => state.State.Campaign.Cities = [new CityRecord(CityState.Resistance)]);
        var riot = await Spin(player, 2, SlotType.Campaign);
        Assert.Equal((0, 1), (riot.energy, riot.returnedEnergyFromTowerPrice));
    }

    [Fact]
    public async Task Duels_wait_for_their_village_and_then_pay_tokens_by_the_bet()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // In the first village a wish for a duel is not granted: the reels show no outcome. The
        // five tokens below therefore come from the second turn alone.
        Assert.Null(Symbols.Read(await Spin(player, 1, SlotType.Duel)));

        await server.Change(player, state => state.State.Village = VillageState.Empty(3));
        Assert.Equal(SlotType.Duel, Symbols.Read(await Spin(player, 5, SlotType.Duel)));
        Assert.Equal(5, (await player.Balances()).duelTokens);
    }

    [Fact]
    public async Task After_a_raid_each_spin_tells_of_the_next_rival_until_the_game_has_asked_for_him()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await player.Get("guest/gameModel");
        // The raid turn itself doesn't announce a new rival; finishing the raid does.
        Assert.False((await Spin(player, 1, SlotType.Raid)).raidVictimIsChanged);
        await player.Ask(new PlayerRaidRequest());
        await player.Ask(new VillageFinishRaidRequest("0-1-2"));

        // Two spins in a row show that telling the game doesn't use the flag up. Only
        // RaidVictimRequest clears it.
        Assert.True((await Spin(player, 1)).raidVictimIsChanged);
        Assert.True((await Spin(player, 1)).raidVictimIsChanged);
        await player.Ask(new RaidVictimRequest());
        Assert.False((await Spin(player, 1)).raidVictimIsChanged);
    }

    [Fact]
    public async Task Three_bonus_symbols_feed_the_running_event_that_pays_for_them()
    {
        const string running = "TropicalGameEvent";
        // The price comes from the shipped tuning, so a change of that number there doesn't break
        // the test.
        long price = ShippedTuning.Files["events"]["gameEvents"].Items
            .Single(entry => entry["Id"].Text == running)["ChipsForHit3Symbols"].Number;
        // The sign-in has to outlast the nine days by which the clock is moved below; the usual
        // hour would not.
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join(village: 5);
        Assert.Null(Symbols.Read(await Spin(player, 1, SlotType.Bonus, running)));

        server.Time.Advance(TimeSpan.FromDays(9));
        // The event that isn't running is named first, so a server that simply took the first name
        // would fail here.
        var turn = await Spin(player, 3, SlotType.Bonus, "SomeOther", running);

        Assert.Equal((SlotType.Bonus, running), (Symbols.Read(turn), turn.primaryGameEvent));
        // The chips equal the plain price although the bet was 3: they are not multiplied by it.
        Assert.Equal(price, (await player.Look<Dictionary<string, GameEventRecord>>("events"))![running].CollectedChips);
    }

    [Fact]
    public async Task Outcomes_can_be_chosen_only_as_often_as_the_tutorial_needs()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state => state.AddEnergy(1000));
        int chests = 0;
        // With a weight of 20 in 1000, chance alone would bring about one chest in 60 turns. At
        // least 6 means that some wishes are granted, at most 20 that they run out.
        for (int i = 0; i < 60; i++)
        {
            chests += Symbols.Read(await Spin(player, 1, SlotType.Chest)) == SlotType.Chest ? 1 : 0;
        }

        Assert.InRange(chests, 6, 20);
    }

    [Fact]
    public async Task Nobody_chooses_what_a_high_bet_brings()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state =>
        {
            state.State.Village = VillageState.Empty(1);
            state.AddEnergy(1000);
        });

        // The energy covers all three bets, 300 in total. Three chests in a row would hardly come
        // by luck, so they would mean that the wishes were granted.
        SlotMachineTurnParameters[] turns =
        [
            await Spin(player, 100, SlotType.Chest),
            await Spin(player, 100, SlotType.Chest),
            await Spin(player, 100, SlotType.Chest),
        ];

        Assert.Contains(turns, static turn => Symbols.Read(turn) != SlotType.Chest);
    }

    [Theory]
    [InlineData(50_000)]
    public async Task Many_spins_fall_by_the_weights_and_add_up(int count)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        Dictionary<string, int> counts = [];
        await server.Change(player, state =>
        {
            // Enough for the dearest case, as the bets go 1, 2, 3 in turn and none is above 3. A
            // turn refused for lack of energy would spoil the counts.
            state.AddEnergy(count * 3L);
            long coins = state.Coins;
            for (int i = 0; i < count; i++)
            {
                long energy = state.Energy;
                var turn = SpinCalls.Spin(state, new() { multiplier = 1 + (i % 3) }).slotMachineTurn;
                coins += turn.coins;
                // Checked after each turn, so a wrong booking shows at the turn that made it and
                // can't be evened out by a later one.
                Assert.Equal(energy - 1 - (i % 3) + turn.energy + turn.returnedEnergyFromTowerPrice, state.Energy);
                string outcome = Symbols.Read(turn)?.ToString() ?? "Nothing";
                counts[outcome] = counts.GetValueOrDefault(outcome) + 1;
            }

            Assert.Equal(coins, state.Coins);
            Assert.True(state.Energy >= 0);
        });

        // Turns for which Symbols.Read finds no outcome are counted together, so their weights are
        // added: 251. With the eleven below the sum is 1000.
        AssertShare(counts, "Nothing", 225 + 20 + 6, count);
        AssertShare(counts, "SingleCoin", 192, count);
        AssertShare(counts, "DoubleCoins", 95, count);
        AssertShare(counts, "Coins", 36, count);
        AssertShare(counts, "SingleChest", 120, count);
        AssertShare(counts, "DoubleChest", 50, count);
        AssertShare(counts, "Chest", 20, count);
        AssertShare(counts, "Energy", 40, count);
        AssertShare(counts, "Defence", 48, count);
        AssertShare(counts, "Attack", 74, count);
        AssertShare(counts, "Raid", 54, count);
        AssertShare(counts, "Campaign", 20, count);
    }

    /// <summary>
    /// The second number is the expected share in thousandths: 118 means about 472 sieges in 4000
    /// draws, 510 about 2040. In an unfinished village the weight is 20.
    /// </summary>
    [Theory]
    [InlineData(1, 118)]
    [InlineData(3, 314)]
    [InlineData(100, 510)]
    public async Task A_high_bet_leads_on_from_a_finished_village_sooner(int bet, int sieges)
    {
        const int count = 4000;
        await using var server = await TestServer.Start();
        await server.Change(await server.Join(), player =>
        {
            Finish(player, 1);
            int found = Enumerable.Range(0, count).Count(_ => SpinOdds.Draw(player, bet) == SlotType.Campaign);
            AssertShare(new() { ["Campaign"] = found }, "Campaign", sieges, count);
        });
    }

    /// <summary>Allows five standard deviations: chance stays within them, a wrong weight doesn't.</summary>
    private static void AssertShare(Dictionary<string, int> counts, string outcome, int weight, int count)
    {
        // For a weight of 20 and 50,000 turns, 1000 hits are expected and the standard deviation
        // is about 31.3, so 844 to 1156 pass. An outcome that never fell counts as 0.
        double share = weight / 1000.0;
        double tolerance = 5 * Math.Sqrt(count * share * (1 - share));
        Assert.InRange(counts.GetValueOrDefault(outcome), (count * share) - tolerance, (count * share) + tolerance);
    }

    /// <summary>
    /// A wished outcome goes out as a debug request, which the server may decline, so callers must
    /// read the turn to learn what fell. Without a wish the plain request leaves it to chance.
    /// </summary>
    private static async Task<SlotMachineTurnParameters> Spin(
        TestPlayer player,
        int bet,
        SlotType? outcome = null,
        params string[] events) =>
        (await player.Send<SlotMachineTurnResponse>(outcome is { } chosen
            ? new SlotMachineTurnDebugRequest { slotType = chosen, multiplier = bet, activeGameEvents = events }
            : new SlotMachineTurnRequest { multiplier = bet, activeGameEvents = events }))!.slotMachineTurn;

    /// <summary>
    /// Puts a new village in place of the old one, so shields and anything else the old one held
    /// are gone. Five buildings at 5 make it count as finished.
    /// </summary>
    private static void Finish(Player player, int level) => player.State.Village = VillageState.Empty(level) with
    {
        Buildings = [.. Enumerable.Repeat(new BuildingState(5), 5)],
    };
}
