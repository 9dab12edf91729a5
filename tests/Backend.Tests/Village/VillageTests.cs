/*
 * Plays building, attacks and raids against a test server and checks what they cost, pay and
 * destroy. A test usually writes a player's state through server.Change, sends requests as that
 * player, and compares the answers with the stored state. Visits follow a fixed path: a Visit is
 * put into the state or won by a debug spin, a request shows it and settles its offer, and a
 * strike or a finished raid pays it. Rules that need no request are called directly on the state,
 * such as Visits.Rob, RaidCalls.DigForAbsent and the choices of Rivals. Restarting the server
 * brings changed tuning or options into play.
 */
using System.Text.Json.Nodes;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Accounts;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Backend.Tuning;
using HoardQuest.Backend.Village;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Village;

public sealed class VillageTests
{
    [Fact]
    public async Task A_building_rises_for_its_price_and_only_then()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        long price = 0, before = 0;
        await server.Change(player, state =>
        {
            // The price depends on the stage already reached, so it is read before the upgrade.
            price = new VillageRecords(state.Call.Tuning).UpgradeCost(state.State.Village, HouseBonus.TownHall);
            before = state.Coins;
        });

        var built = (await player.Ask(new VillageUpgradeRequest(HouseBonus.TownHall)))!;
        // Taking away all coins makes the second step unaffordable. The answer then carries result
        // 1 and the old stage, and nothing is charged.
        await server.Change(player, state => state.TakeCoins(state.Coins));
        var refused = (await player.Ask(new VillageUpgradeRequest(HouseBonus.TownHall)))!;

        Assert.Equal((0, before - price, 1), (built.result, built.coins, built.village.townHall.stage));
        Assert.Equal((1, 0L, 1), (refused.result, refused.coins, refused.village.townHall.stage));
    }

    [Fact]
    public async Task A_building_that_has_become_dearer_costs_what_the_player_still_sees()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state => state.AddCoins(10_000_000));
        long before = (await player.Balances()).coins;
        using ChangedTuning tuning = new();
        // Five prices, one for each step of the town hall in the village of level 0. The player
        // joined under the old ones.
        tuning.Change("server", "villages/0/costs/townHall", "[500000, 600000, 700000, 800000, 900000]");
        server.TuningFolder = tuning.Folder;
        await server.Restart();

        var built = (await player.Ask(new VillageUpgradeRequest(HouseBonus.TownHall)))!;
        var next = (await player.Ask(new VillageUpgradeRequest(HouseBonus.TownHall)))!;

        // The first step still costs the old 130,000 and not the new 500,000. Its answer shows
        // 600,000, the second entry of the new list, and the next step charges just that.
        Assert.Equal((before - 130_000, 600_000), (built.coins, built.village.townHall.upgradeCost));
        Assert.Equal(built.coins - 600_000, next.coins);
    }

    [Fact]
    public async Task Whose_village_is_taken_out_of_the_game_plays_on_in_the_last_one_until_it_returns()
    {
        await using var server = await TestServer.Start();
        TestPlayer player = await server.Join(), rival = await server.Join();
        await server.Change(player, state =>
        {
            state.AddCoins(100_000_000);
            // Home at stage 2 marks the village of level 19, so the end of the test can tell
            // whether it was kept while out of the game.
            state.State.Village = VillageState.Empty(19).With(HouseBonus.Home, new BuildingState(2));
            state.State.Campaign.Cities = [.. Enumerable.Repeat(new CityRecord(CityState.Player), 19)];
        });
        using ChangedTuning tuning = new();
        tuning.TakeOutLastVillage();
        server.TuningFolder = tuning.Folder;
        await server.Restart();

        // The answers show level 18, to the player and to a rival, while the stored village stays
        // at 19.
        Assert.Equal(18, (await Start()).villageResponse.village.level);
        var chests = (await player.Ask(new GetCampaignChestsRequest()))!.chests;
        // Nineteen cities are won, but only the eighteen that the shortened tuning still knows may
        // show a chest.
        Assert.Equal(18, chests.Count(static isThere => isThere));
        Assert.Equal(0, (await player.Ask(new VillageUpgradeRequest(HouseBonus.Wall)))!.result);
        await server.Change(rival, state => state.State.Visit = new VisitState(SlotType.Attack, 1, player.Uid));
        Assert.Equal(18, (await rival.Ask(new PlayerAttackRequest()))!.village.level);

        tuning.Restore();
        await server.Restart();
        var game = await Start();
        var village = game.villageResponse.village;
        // The wall that was built while level 18 was on show now stands at stage 1 in village 19,
        // beside the untouched home: the upgrade went into the kept village.
        Assert.Equal((19, 2, 1), (village.level, village.home.stage, village.wall.stage));
        Assert.All(game.generateCampaignResponse.campaign.cities, static city => Assert.Equal(CityState.Player, city.status));

        async Task<GameModelMainResponse> Start() => (await player.Ask(new GameModelMainRequest()))!;
    }

    [Fact]
    public void A_repair_costs_a_round_sum()
    {
        // Needs no server, since the price follows from the village and the tuning files alone.
        // The expected sum is tied to those files and has to change with the town hall's costs at
        // level 18.
        var village = VillageState.Empty(18).With(HouseBonus.TownHall, new BuildingState(5, IsBroken: true));

        Assert.Equal(
            1_840_000,
            new VillageRecords(TuningFiles.Load(new ServerOptions { DataFolder = "" }.TuningFolder)).FixCost(village, HouseBonus.TownHall));
    }

    [Fact]
    public async Task The_last_step_completes_the_village_once()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        BuildingState finished = new(5);
        await server.Change(player, state =>
        {
            state.AddCoins(100_000_000);
            // The last two entries are the statue, one step short, and the wall, at full stage but
            // broken. The village is therefore complete only after one step and one repair.
            state.State.Village = VillageState.Empty(0) with { Buildings = [finished, finished, finished, new(4), new(5, IsBroken: true)] };
        });

        async Task<bool> Completes(HouseBonus building) => (await player.Ask(new VillageUpgradeRequest(building)))!.showedCongrats;

        // Order matters. The statue reaches stage 5 while the wall is still broken, so there are
        // no congratulations; the repaired wall brings them; a third request finds nothing left to
        // do.
        Assert.False(await Completes(HouseBonus.Statue));
        Assert.True(await Completes(HouseBonus.Wall));
        Assert.False(await Completes(HouseBonus.Wall));
        await server.Change(player, state =>
        {
            Assert.All(state.State.Village.Buildings, building => Assert.Equal(finished, building));
            // Two requests did work, yet the rating holds the points of one step: the repair earns
            // none.
            Assert.Equal(state.Call.Tuning.Server.Building.RatingPerStep, state.State.Rating);
        });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Only_developers_finish_a_village_at_once(bool isForDevelopers)
    {
        await using var server = await TestServer.Start();
        // The option is set before the restart, and the player joins only afterwards, so the whole
        // test runs under it.
        server.IsForDevelopers = isForDevelopers;
        await server.Restart();
        var player = await server.Join();

        var built = await player.Ask(new VillageBuildRequest());

        // Others get no answer at all, and the null carries through to the stage.
        Assert.Equal(isForDevelopers ? 5 : null, built?.village.wall.stage);
        await server.Change(player, state => Assert.Equal(isForDevelopers, state.State.Village.IsComplete(5)));
    }

    [Fact]
    public async Task An_attack_pays_what_it_showed_and_only_once()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // The bet of 3 multiplies the reward when it is paid, not when it is shown: 50,000 on show
        // would pay 150,000.
        await server.Change(player, state => state.State.Visit = new VisitState(SlotType.Attack, 3, state.State.Victims.Attack));
        long before = (await player.Balances()).coins;

        var shown = (await player.Ask(new PlayerAttackRequest()))!;
        // Asking again must not draw new rewards, or a player could repeat the request until a
        // better offer came up.
        var again = (await player.Ask(new PlayerAttackRequest()))!;
        var shot = (await player.Ask(new VillageAttackRequest(HouseBonus.Home)))!;
        // The visit is used up by the first strike, so this one gets result 2 and leaves the
        // balance alone.
        var second = (await player.Ask(new VillageAttackRequest(HouseBonus.Home)))!;

        Assert.True(shown.rewards.home.coins > 0);
        Assert.Equal(shown.rewards, again.rewards);
        Assert.Equal((0, shown.rewards.home.coins * 3), (shot.result, shot.coins));
        Assert.Equal(2, second.result);
        Assert.Equal(before + shot.coins, (await player.Balances()).coins);
    }

    [Fact]
    public async Task A_raid_pays_its_pits_when_all_are_dug_up()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state => state.State.Visit = new VisitState(SlotType.Raid, 2, state.State.Victims.Raid));
        long before = (await player.Balances()).coins;

        var raid = (await player.Ask(new PlayerRaidRequest()))!;
        // The calls run from left to right. Two pits are too few and the raid stays open; all
        // three finish it; the same call once more finds no raid. A refusal shows as a non-empty
        // error.
        string[] errors = [await Finish("0-1"), await Finish("0-1-2"), await Finish("0-1-2")];

        Assert.Equal([true, false, true], errors.Select(error => error.Length > 0));
        Assert.Equal(raid.clearCoins, raid.pits.Sum(pit => pit.coins));
        // clearCoins is the sum of the pits before the bet, so a bet of 2 pays it twice.
        Assert.Equal(before + (raid.clearCoins * 2), (await player.Balances()).coins);

        async Task<string> Finish(string pits) => (await player.Ask(new VillageFinishRaidRequest(pits)))!.error;
    }

    /// <summary>
    /// The third row has two visits of the same kind, which can't be told apart by the request that
    /// makes them.
    /// </summary>
    [Theory]
    [InlineData(SlotType.Attack, SlotType.Raid)]
    [InlineData(SlotType.Raid, SlotType.Attack)]
    [InlineData(SlotType.Attack, SlotType.Attack)]
    public async Task Who_plays_on_two_computers_makes_the_visits_of_both(SlotType first, SlotType second)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await Win(first, bet: 1);
        // The balance is read after the win, and the reward is added before anything is paid, so
        // this is what the player must own once the first visit is made.
        long coins = (await player.Balances()).coins + await Show(first);

        await Win(second, bet: 2);
        // The second visit, with another bet, is already waiting. The first must still pay its own
        // reward at its own bet of 1.
        await Make(first);
        Assert.Equal(coins, (await player.Balances()).coins);

        coins += await Show(second) * 2;
        await Make(second);
        Assert.Equal(coins, (await player.Balances()).coins);

        // The debug turn yields the wanted symbol, so winning a visit doesn't hang on chance.
        Task Win(SlotType kind, int bet) =>
            player.Send(new SlotMachineTurnDebugRequest { slotType = kind, multiplier = bet, activeGameEvents = [] });

        // For an attack this reads the reward of the home, because Make strikes that building. The
        // two have to stay in step.
        async Task<long> Show(SlotType kind) => kind == SlotType.Raid
            ? (await player.Ask(new PlayerRaidRequest()))!.clearCoins
            : (await player.Ask(new PlayerAttackRequest()))!.rewards.home.coins;

        async Task Make(SlotType kind)
        {
            if (kind == SlotType.Raid)
            {
                await player.Ask(new VillageFinishRaidRequest("0-1-2"));
            }
            else
            {
                await player.Ask(new VillageAttackRequest(HouseBonus.Home));
            }
        }
    }

    [Theory]
    [InlineData(SlotType.Attack)]
    [InlineData(SlotType.Raid)]
    public async Task A_visit_that_was_made_when_the_game_started_elsewhere_is_paid_once_and_not_refused(SlotType kind)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state => state.State.Visit = new VisitState(kind, 1, state.State.Victims.Attack));
        // The visit is shown but not made. The game model below, as another computer would request
        // it, settles it and pays.
        await player.Get(kind == SlotType.Raid ? "guest/village/raid" : "guest/village/attack");
        long before = (await player.Balances()).coins;
        await player.Get("guest/gameModel");
        long coins = (await player.Balances()).coins;

        Assert.True(coins > before);
        // The first computer doesn't know that the visit was settled, so its late strike is
        // accepted once without paying again. A second one is refused.
        Assert.True(await IsAccepted());
        Assert.False(await IsAccepted());
        Assert.Equal(coins, (await player.Balances()).coins);

        // The two kinds report success differently: a raid by an empty error, an attack by result
        // 0.
        async Task<bool> IsAccepted() => kind == SlotType.Raid
            ? (await player.Ask(new VillageFinishRaidRequest("0-1-2")))!.error.Length == 0
            : (await player.Ask(new VillageAttackRequest(HouseBonus.Home)))!.result == 0;
    }

    [Fact]
    public async Task Two_computers_that_win_a_visit_at_once_are_both_paid()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await Win();
        await Win();
        // Read after both wins, so that only the two raids can change the balance from here on.
        long coins = (await player.Balances()).coins;
        // Each of these requests stands for one computer. The two sums shown together must equal
        // what the two finishes pay.
        coins += (await player.Ask(new PlayerRaidRequest()))!.clearCoins;
        coins += (await player.Ask(new PlayerRaidRequest()))!.clearCoins;

        Assert.Equal("", await Finish());
        Assert.Equal("", await Finish());

        Assert.Equal(coins, (await player.Balances()).coins);

        Task Win() => player.Send(new SlotMachineTurnDebugRequest { slotType = SlotType.Raid, multiplier = 1, activeGameEvents = [] });

        async Task<string> Finish() => (await player.Ask(new VillageFinishRaidRequest("0-1-2")))!.error;
    }

    /// <summary>
    /// Without a shield the home breaks. With two, one is spent, the home stands and one remains.
    /// </summary>
    [Theory]
    [InlineData(0, HouseStatus.Broken, InteractionType.AttackSuccessful)]
    [InlineData(2, HouseStatus.Ok, InteractionType.AttackFailed)]
    public async Task Another_player_sees_the_attack_on_his_village_at_once(int shields, HouseStatus status, InteractionType outcome)
    {
        await using var server = await TestServer.Start();
        TestPlayer victim = await server.Join(), attacker = await server.Join();
        await server.Change(victim, state =>
        {
            state.State.Shields = shields;
            state.State.Village = VillageState.Empty(1).With(HouseBonus.Home, new BuildingState(3));
        });
        await server.Change(attacker, state =>
        {
            // The announced victim comes from Victims and the struck one from Visit. Both name the
            // same player here, so the two answers can be compared.
            state.State.Victims.Attack = victim.Uid;
            state.State.Visit = new VisitState(SlotType.Attack, 1, victim.Uid);
        });
        await using var stream = await victim.Listen($"villages/{victim.Uid}");
        // Takes the first document off the stream, so that the next one read is the change made by
        // the attack.
        await stream.Next("document");

        var announced = (await attacker.Ask(new AttackVictimRequest()))!;
        var shown = (await attacker.Ask(new PlayerAttackRequest()))!;
        await attacker.Ask(new VillageAttackRequest(HouseBonus.Home));

        var village = ProtocolJson.Read<FirestoreVillageModel>((await stream.Next("document"))["data"]!.ToJsonString())!;
        Assert.Equal((status, Math.Max(0, shields - 1)), (village.home.status, village.defenceLevel));
        Assert.Equal((shields > 0, 120_000, announced), (shown.isDefenceAvailable, shown.victim.reward, shown.victim));
        var news = (await victim.Ask(new VillageInteractionsRequest()))!.interactions;
        // Exactly one entry: showing the attack and striking must not both be reported.
        Assert.Equal(outcome, Assert.Single(news).type);
    }

    [Fact]
    public async Task A_stone_that_the_corgi_has_caught_costs_no_shield()
    {
        await using var server = await TestServer.Start();
        TestPlayer victim = await server.Join(), attacker = await server.Join();
        await server.Change(victim, state =>
        {
            state.State.Shields = 2;
            state.State.Village = VillageState.Empty(1).With(HouseBonus.Home, new BuildingState(3));
        });
        // The guard is written by hand instead of being drawn when the attack is shown, so the
        // corgi surely catches this stone. The attack is struck without a request to show it,
        // which could draw another guard.
        await server.Change(attacker, state => state.State.Visit = new VisitState(SlotType.Attack, 1, victim.Uid)
        {
            Guard = Guard.Pet,
            Offer = [0, 0, 0, 0, 0],
        });

        await attacker.Ask(new VillageAttackRequest(HouseBonus.Home));

        var village = (await victim.Look<FirestoreVillageModel>("villages"))!;
        Assert.Equal((HouseStatus.Ok, 2), (village.home.status, village.defenceLevel));
    }

    [Fact]
    public async Task A_raid_takes_no_more_from_a_great_hoard_than_the_tuning_allows()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state =>
        {
            var tuning = state.Call.Tuning.Server;
            // The cap is a number of raids times the coins of a raid times the player's factor,
            // rounded: 2 raids of 100,000 at factor 1.5 would give 300,000.
            long most = (long)Math.Round(tuning.Absence.RaidCapInRaids * tuning.Raid.Coins * state.CoinFactor);
            // A fiftieth, the share raids take during an absence, would be at least 20 times the
            // cap from a hoard this large, so the cap decides.
            state.AddCoins(1000 * most);
            long before = state.Coins;

            Assert.True(Visits.Rob(state));

            Assert.Equal(most, before - state.Coins);
        });
    }

    [Fact]
    public async Task A_guest_who_moves_into_an_account_is_hit_there()
    {
        await using var server = await TestServer.StartForDevelopers();
        TestPlayer guest = await server.Join(), attacker = await server.Join();
        await server.Change(guest, static state => state.State.Village = VillageState.Empty(1).With(HouseBonus.Home, new BuildingState(3)));
        // The visit holds the guest's id and keeps it when the guest is linked to an account
        // below. The strike has to find the village under the account.
        await server.Change(attacker, state => state.State.Visit = new VisitState(SlotType.Attack, 1, guest.Uid));
        await attacker.Ask(new PlayerAttackRequest());

        var user = await server.Join(ProviderVisit.Facebook, ProviderVisit.Ann);
        Assert.True((await user.Send(new LinkGuestToCurrentAccountRequest(guest.Token)))!.successful);
        await attacker.Ask(new VillageAttackRequest(HouseBonus.Home));

        await server.Change(user, static state => Assert.True(state.State.Village[HouseBonus.Home].IsBroken));
    }

    [Theory]
    [InlineData(SlotType.Attack)]
    [InlineData(SlotType.Raid)]
    public async Task A_player_who_begins_a_village_is_spared_by_visits_that_went_elsewhere_meanwhile(SlotType kind)
    {
        await using var server = await TestServer.Start();
        TestPlayer mover = await server.Join(), visitor = await server.Join();
        // There is nothing to strike in an empty village, so showing the visit has to send it to
        // someone else.
        await server.Change(mover, static state => state.State.Village = VillageState.Empty(1));
        await server.Change(visitor, state => state.State.Visit = new VisitState(kind, 1, mover.Uid));

        string before = await Visit();
        await server.Change(mover, static state => state.State.Village = VillageState.Empty(1).With(HouseBonus.Home, new BuildingState(3)));
        // The mover has a building by now, but the visit was already redirected. The same name
        // shows that the victim isn't chosen anew, and the empty news that the strike went
        // elsewhere.
        string after = await Visit();
        // The two requests return tasks of different types, so one is cast to Task to give the
        // expression a common type.
        await (kind == SlotType.Attack
            ? (Task)visitor.Ask(new VillageAttackRequest(HouseBonus.Home))
            : visitor.Ask(new VillageFinishRaidRequest("0-1-2")));

        Assert.Equal(before, after);
        Assert.Empty((await mover.Ask(new VillageInteractionsRequest()))!.interactions);

        async Task<string> Visit() => kind == SlotType.Attack
            ? (await visitor.Ask(new PlayerAttackRequest()))!.victim.name
            : (await visitor.Ask(new PlayerRaidRequest()))!.victim.name;
    }

    [Fact]
    public async Task A_friend_can_be_chosen_for_the_attack_that_offered_him()
    {
        await using var server = await TestServer.StartForDevelopers();
        TestPlayer player = await JoinFriends(server, "1001"),
            friend = await JoinFriends(server, "1002"),
            beginner = await JoinFriends(server, "1003"),
            stranger = await server.Join();
        // The stranger meets the 12 spins but is no friend, and the beginner is a friend with 11.
        // That leaves a single player to be offered.
        await server.Change(stranger, state => Settle(state, spins: 12));
        await server.Change(friend, state => Settle(state, spins: 12));
        await server.Change(beginner, state => Settle(state, spins: 11));
        await server.Change(player, state =>
        {
            Settle(state, spins: 12);
            state.State.Visit = new VisitState(SlotType.Attack, 1, "bot01");
        });

        var offered = Assert.Single((await player.Ask(new PlayerAttackRequest()))!.friendsAsVictims);
        // The calls run in order. An old key, a friend who wasn't offered, a stranger and the
        // player himself all leave the first victim in place. The valid choice comes last, as it
        // replaces that victim.
        string[] victims =
        [
            await Choose(offered.Uid, "an old key"),
            await Choose(beginner.Uid, offered.Key),
            await Choose(stranger.Uid, offered.Key),
            await Choose(player.Uid, offered.Key),
            await Choose(offered.Uid, offered.Key),
        ];

        Assert.Equal(friend.Uid, offered.Uid);
        Assert.Equal(["Mira", "Mira", "Mira", "Mira", offered.Name], victims);

        async Task<string> Choose(string uid, string key) => (await player.Ask(new PlayerConcreteAttackRequest(uid, key)))!.victim.name;
    }

    [Fact]
    public async Task Friends_who_play_together_take_revenge_however_often_they_have_met()
    {
        await using var server = await TestServer.StartForDevelopers();
        TestPlayer player = await JoinFriends(server, "1001"), friend = await JoinFriends(server, "1002");
        // The friend stays connected throughout, so being present must not shield him from a
        // chosen attack.
        await using var game = await friend.Listen();

        for (int i = 0; i < 12; i++)
        {
            // Each round restores the home and clears the shields. The check at its end thus
            // proves that this round's strike landed, not an earlier one.
            await server.Change(friend, static state =>
            {
                Settle(state, spins: 12);
                state.State.Shields = 0;
            });
            await server.Change(player, static state => state.State.Visit = new VisitState(SlotType.Attack, 1, "bot01"));
            // The key is taken from the offer of the current round, since an old one isn't
            // accepted.
            var offered = Assert.Single((await player.Ask(new PlayerAttackRequest()))!.friendsAsVictims);
            await player.Ask(new PlayerConcreteAttackRequest(offered.Uid, offered.Key));
            await player.Ask(new VillageAttackRequest(HouseBonus.Home));

            await server.Change(friend, static state => Assert.True(state.State.Village[HouseBonus.Home].IsBroken));
        }
    }

    [Fact]
    public async Task Who_has_not_played_since_an_update_is_still_met()
    {
        await using var server = await TestServer.Start();
        TestPlayer player = await server.Join(), neighbour = await server.Join();
        await server.Change(neighbour, static state => Settle(state, spins: 12));

        await server.Change(player, state =>
        {
            // Earlier builds have kept neither of the two.
            string path = Player.StatePath(neighbour.Uid);
            var kept = state.Call.Documents.Get<JsonObject>(path);
            // Both removals are asserted. If a property were renamed, the test would fail here
            // instead of passing on an unchanged document.
            Assert.True(kept.Remove("News") && kept.Remove("VisitedAt"));
            state.Call.Documents.Set(path, kept);

            // The neighbour has to be found even though the stored state lacks both properties.
            Assert.Contains(Rivals.FindNeighbours(state), found => found.Id == neighbour.Uid);
        });
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public async Task Rivals_guard_themselves_but_from_a_players_first_stone(int attacksBefore, bool isEverGuarded)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        int guarded = 0;
        for (int attack = 0; attack < 40; attack++)
        {
            await server.Change(player, state =>
            {
                // Set again in each round, so that attacks made earlier in the loop can't change
                // the case under test.
                state.State.Counts.Attacks = attacksBefore;
                state.State.Visit = new VisitState(SlotType.Attack, 1, "bot01");
            });
            await player.Ask(new PlayerAttackRequest());
            // The guard is settled when the attack is shown and is read from the state. Before the
            // first attack none may appear in 40 tries; later a single one is enough.
            await server.Change(player, state => guarded += state.State.Visit!.Guard == Guard.None ? 0 : 1);
        }

        Assert.Equal(isEverGuarded, guarded > 0);
    }

    [Fact]
    public async Task Pets_that_are_awake_break_guards_and_dig_once_more()
    {
        await using var server = await TestServer.Start();
        TestPlayer player = await server.Join(), victim = await server.Join();
        await server.Change(victim, state =>
        {
            state.State.Shields = 1;
            state.State.Village = VillageState.Empty(1).With(HouseBonus.Home, new BuildingState(3));
        });
        PlayerAttackResponse attack;
        // The lion doesn't break through each time, so attacks are shown until it does. The new
        // Visit in each round makes the server draw again.
        do
        {
            await server.Change(player, state =>
            {
                PetRecord awake = new(Level: 20, AwakeUntil: state.Call.NowMilliseconds + 1000);
                (state.State.Pets.Found[PetsState.Lion], state.State.Pets.Found[PetsState.Racoon]) = (awake, awake);
                state.State.Visit = new VisitState(SlotType.Attack, 1, victim.Uid);
            });
            attack = (await player.Ask(new PlayerAttackRequest()))!;
        }
        while (!attack.isDefenceAvoidedByAttackPet);

        await player.Ask(new VillageAttackRequest(HouseBonus.Home));
        await server.Change(player, state => state.State.Visit = new VisitState(SlotType.Raid, 1, "bot01"));
        var raid = (await player.Ask(new PlayerRaidRequest()))!;

        Assert.False(attack.isDefenceAvailable);
        var village = (await victim.Look<FirestoreVillageModel>("villages"))!;
        // The victim's only shield is spent although it didn't help, and the home is broken all
        // the same.
        Assert.Equal((HouseStatus.Broken, 0), (village.home.status, village.defenceLevel));
        // The raccoon adds a fourth pit to the usual three. availableDigs still says 3, and the
        // coins of the extra pit are given separately.
        Assert.Equal((true, 3, 4), (raid.isPetAvailable, raid.availableDigs, raid.pits.Count));
        Assert.Equal(raid.pits[3].coins, raid.additionalCoins);
        Assert.True(raid.additionalCoins > 0);
    }

    /// <summary>
    /// A chest needs both a village of level 2 and a collection. The first two rows each lack one
    /// of them.
    /// </summary>
    [Theory]
    [InlineData(1, true, 0)]
    [InlineData(2, false, 0)]
    [InlineData(2, true, 1)]
    public async Task A_raid_hides_a_chest_once_there_is_a_use_for_its_cards(int level, bool hasCollection, int chests)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state =>
        {
            state.State.Village = VillageState.Empty(level);
            state.State.Visit = new VisitState(SlotType.Raid, 100, "bot01");
            if (hasCollection)
            {
                // Having the entry is what counts here; its value stays false.
                state.State.Cards.Collections[1] = false;
            }
        });

        var raid = (await player.Ask(new PlayerRaidRequest()))!;

        // The pit with the chest holds no coins, so the sum of the pits is still the sum that is
        // paid.
        Assert.Equal(chests, raid.pits.Count(pit => pit is { gameObject: "chest_1", coins: 0 }));
        Assert.Equal(raid.clearCoins, raid.pits.Sum(pit => pit.coins));
        // Empty pits may lower the raid below the announced reward, but neither to nothing nor
        // above it.
        Assert.InRange(raid.clearCoins, 1, raid.victim.reward);

        // A player who opens the chest and comes back to the raid doesn't find it again.
        await player.Get("guest/collections/cards/give/1");
        Assert.All((await player.Ask(new PlayerRaidRequest()))!.pits, static pit => Assert.Equal("", pit.gameObject));
    }

    [Fact]
    public async Task No_raid_is_in_vain_though_pits_may_be_empty()
    {
        await using var server = await TestServer.Start();
        await server.Change(await server.Join(), static player =>
        {
            (player.State.Village, player.State.Cards.Collections[1]) = (VillageState.Empty(2), false);
            bool hasEmptyPits = false;
            long most = 0;
            for (int raids = 0; raids < 2000; raids++)
            {
                // A new visit each time, so that the pits are dug anew and not kept from the round
                // before.
                player.State.Visit = new VisitState(SlotType.Raid, 100, "bot01");
                RaidCalls.DigForAbsent(player);
                Assert.True(player.State.Visit.Offer!.Sum() > 0);
                // One pit holds the chest.
                hasEmptyPits |= player.State.Visit.Offer!.Count(static coins => coins == 0) > 1;
                // Over 2000 raids the highest sum must be exactly 120,000, which tests two things:
                // the limit is never passed, and a full raid does occur.
                most = Math.Max(most, player.State.Visit.Offer!.Sum());
            }

            Assert.Equal((true, 120_000), (hasEmptyPits, most));
        });
    }

    [Fact]
    public async Task A_newcomer_attacks_no_other_player_first_since_a_shield_may_be_up_there()
    {
        await using var server = await TestServer.Start();
        var neighbour = await server.Join();
        await server.Change(neighbour, static state => Settle(state, spins: 12));
        // Several newcomers are tried, because a victim is picked by chance and a single one could
        // miss the neighbour by luck.
        for (int newcomers = 0; newcomers < 12; newcomers++)
        {
            await server.Change(await server.Join(), state =>
            {
                // The neighbour is settled and could be chosen, so only the newcomer's lack of
                // attacks keeps him out.
                Assert.NotEqual(neighbour.Uid, state.State.Victims.Attack);

                (state.State.Counts.Attacks, state.State.Victims.Raid) = (1, "bot01");
                // The sequence is lazy: each element chooses a victim anew, and the search ends at
                // the first hit. One in 40 is enough.
                Assert.Contains(neighbour.Uid, Enumerable.Range(0, 40).Select(_ =>
                {
                    Rivals.ChooseAttackVictim(state);
                    return state.State.Victims.Attack;
                }));
            });
        }
    }

    /// <summary>
    /// Sends the same list for each person, so that any two of them name each other as friends.
    /// </summary>
    private static async Task<TestPlayer> JoinFriends(TestServer server, string person)
    {
        var joined = await server.Join(ProviderVisit.Facebook, person);
        await joined.Send(new UpdateFriendsRequest(["1001", "1002", "1003"]));
        return joined;
    }

    /// <summary>
    /// Makes a player fit to be attacked: something is built, and 12 spins are enough to be chosen
    /// while 11 are not. Village and home are written anew, so an earlier strike is undone.
    /// </summary>
    private static void Settle(Player player, int spins)
    {
        player.State.Spins.Count = spins;
        player.State.Village = VillageState.Empty(0).With(HouseBonus.Home, new BuildingState(3));
    }
}
