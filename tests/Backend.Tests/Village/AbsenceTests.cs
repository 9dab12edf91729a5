/*
 * Checks what a village suffers between two requests of its player, with the server's clock moved
 * by hand. A test writes the village with Leave, advances the time, lets the next request end the
 * absence, and compares village, coins and news. ReadNews marks the news as read after fetching
 * them, so each absence is read once. The last two tests leave the clock alone, let a friend
 * strike a hundred times through AttackWithoutPause and bound the damage with AssertMostlyStands.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Village;

/// <summary>What happens to a village while its player is away.</summary>
public sealed class AbsenceTests
{
    /// <summary>
    /// Stage 5 and unbroken. Lost stages are measured against this value, so changing it shifts the
    /// damage sums below.
    /// </summary>
    private static readonly BuildingState Standing = new(5);

    /// <summary>
    /// Whichever of these requests comes first after the absence, the outcome has to be the same.
    /// </summary>
    [Theory]
    [InlineData("guest/account/game")]
    [InlineData("guest/adsData")]
    public async Task A_long_absence_costs_shields_buildings_and_coins_and_the_news_say_so(string firstCall)
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join();
        await Leave(server, player, VillageWith(Standing), state => state.State.Shields = 2);
        long coins = (await player.Balances()).coins;
        server.Time.Advance(TimeSpan.FromDays(3));
        await player.Get(firstCall);

        var village = await Return(player);
        var news = await ReadNews(player);

        // Indexing the counts by the enum's number works only while the values of InteractionType
        // run from 0 without gaps.
        int[] counts = [.. Enum.GetValues<InteractionType>().Select(type => news.Count(visit => visit.type == type))];
        Assert.Equal((0, 2, 2), (village.defenceLevel, counts[(int)InteractionType.AttackFailed], counts[(int)InteractionType.Raid]));
        Assert.Equal(
            counts[(int)InteractionType.AttackSuccessful],
            Buildings(village).Count(building => building.status == HouseStatus.Broken));
        Assert.InRange(counts[(int)InteractionType.AttackSuccessful], 1, 3);
        Assert.All(Buildings(village), building => Assert.Equal(Standing.Stage, building.stage));
        // Two raids each take a fiftieth of what is there, in whole coins, the second from the
        // remainder: 10,000 loses 200, then 196, and leaves 9,804 - 196 + 0 = 9,604 only if both
        // are applied in turn.
        Assert.Equal(coins - (coins / 50) - ((coins - (coins / 50)) / 50), (await player.Balances()).coins);
        Assert.Equal(news.OrderBy(visit => visit.leftTime), news);
        Assert.All(news, visit => Assert.InRange(visit.leftTime, 0, TimeSpan.FromDays(3).TotalMilliseconds));
        var document = (await player.Look<FirestoreVillageModel>("villages"))!;
        Assert.Equal((village.wall.status, 0), (document.wall.status, document.defenceLevel));
    }

    [Fact]
    public async Task What_was_left_broken_falls_apart()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join();
        await Leave(server, player, VillageWith(Standing with { IsBroken = true }));
        server.Time.Advance(TimeSpan.FromDays(1));

        var village = await Return(player);

        int strikes = (await ReadNews(player)).Count(visit => visit.type == InteractionType.AttackSuccessful);
        Assert.Equal(5, strikes);
        // A strike on a broken building takes a stage instead of breaking it, so 25 stages less 5
        // strikes leave 20.
        Assert.Equal((5 * Standing.Stage) - strikes, Buildings(village).Sum(building => building.stage));
    }

    /// <summary>
    /// Each row lifts one condition for visitors: level 0 with three days away, then level 1 with
    /// no time away.
    /// </summary>
    [Theory]
    [InlineData(0, 72)]
    [InlineData(1, 0)]
    public async Task Beginners_and_those_who_are_here_are_left_in_peace(int level, int hours)
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join();
        await Leave(server, player, VillageWith(Standing) with { Level = level });
        server.Time.Advance(TimeSpan.FromHours(hours));

        var village = await Return(player);

        Assert.All(Buildings(village), building => Assert.Equal(HouseStatus.Ok, building.status));
        Assert.Empty(await ReadNews(player));
    }

    [Fact]
    public async Task Short_pauses_bring_no_visitors()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join();
        await Leave(server, player, VillageWith(Standing));
        // The pauses add up to 39 hours and 20 minutes, more than the day that brings five strikes
        // elsewhere, but a request ends each one before an hour is full. They must not be summed.
        for (int pause = 0; pause < 40; pause++)
        {
            server.Time.Advance(TimeSpan.FromMinutes(59));
            await player.Get("guest/adsData");
        }

        Assert.Empty(await ReadNews(player));
    }

    [Fact]
    public async Task Nobody_claims_to_have_struck_what_was_never_built()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join();
        await Leave(server, player, VillageState.Empty(1));
        server.Time.Advance(TimeSpan.FromDays(3));
        await Return(player);

        // With no building to hit, raids are the only visits that may be reported. An empty list
        // would pass as well.
        Assert.All(await ReadNews(player), static visit => Assert.Equal(InteractionType.Raid, visit.type));
    }

    [Fact]
    public async Task An_awake_corgi_stops_attackers_before_they_reach_a_shield()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join();
        int shields = 0, stopped = 0;
        for (int i = 0; i < 10; i++)
        {
            await Leave(server, player, VillageWith(Standing), state =>
            {
                state.State.Shields = 5;
                // Counted from the clock of the current round, since each round moves it by a day;
                // a time fixed before the loop would run out after two rounds.
                long awake = state.Call.Now.AddDays(2).ToUnixTimeMilliseconds();
                state.State.Pets.Found[PetsState.Corgi] = new PetRecord(Level: 20, AwakeUntil: awake);
            });
            server.Time.Advance(TimeSpan.FromDays(1));
            shields += 5 - (await Return(player)).defenceLevel;
            stopped += (await ReadNews(player)).Count(static visit => visit.type == InteractionType.AttackFailed);
        }

        // Five visitors a day over ten rounds are all stopped. A shield is lost for at least 1 and
        // at most 40 of them, so the corgi has to catch 10 or more without a shield, yet not all
        // 50.
        Assert.Equal(50, stopped);
        Assert.InRange(shields, 1, 40);
    }

    [Fact]
    public async Task However_much_a_friend_plays_meanwhile_nobody_comes_home_to_a_desert()
    {
        await using var server = await TestServer.Start();
        TestPlayer player = await server.Join(), friend = await server.Join();
        await Leave(server, player, VillageWith(Standing), state => state.State.Spins.Count = 12);
        // Nobody is attacked while a raid on them is due.
        await server.Change(friend, static state => state.State.Victims.Raid = "bot01");

        await AttackWithoutPause(server, friend);

        await server.Change(player, AssertMostlyStands);
    }

    [Fact]
    public async Task Nobody_razes_the_village_of_a_player_who_is_there_and_reads_the_news()
    {
        await using var server = await TestServer.Start();
        TestPlayer player = await server.Join(), friend = await server.Join();
        await Leave(server, player, VillageWith(Standing), state => state.State.Spins.Count = 12);
        // The stream stays open until the test ends, which keeps the player present during the
        // attacks.
        await using var game = await player.Listen();

        // Each of many accounts has been told before whom it visits first.
        await AttackWithoutPause(server, friend, always: player, each: async () =>
        {
            await player.Get("guest/interactions");
            await player.Get("guest/interactions/read");
        });

        await server.Change(player, AssertMostlyStands);
    }

    /// <summary>
    /// Makes 100 attacks, on the given player or else on the victim the friend's own state names.
    /// The optional callback runs after each strike.
    /// </summary>
    private static async Task AttackWithoutPause(
        TestServer server, TestPlayer friend, TestPlayer? always = null, Func<Task>? each = null)
    {
        for (int i = 0; i < 100; i++)
        {
            // A strike uses up the visit, so each round needs a new one.
            await server.Change(
                friend, state => state.State.Visit = new VisitState(SlotType.Attack, 1, always?.Uid ?? state.State.Victims.Attack));
            await friend.Get("guest/village/attack");
            // The strikes go round the five buildings: round 7 hits number 2.
            await friend.Get($"guest/village/attack/{i % 5}");
            await (each?.Invoke() ?? Task.CompletedTask);
        }
    }

    /// <summary>
    /// Damage is the stages lost plus one for each broken building: stage 4 and broken counts 2. At
    /// least 5 proves that attacks get through, at most 12 that a hundred of them don't raze the
    /// village.
    /// </summary>
    private static void AssertMostlyStands(Player state) => Assert.InRange(
        state.State.Village.Buildings.Sum(building => Standing.Stage - building.Stage + (building.IsBroken ? 1 : 0)), 5, 12);

    /// <summary>
    /// Level 1, because a village of level 0 gets no visitors during an absence.
    /// </summary>
    private static VillageState VillageWith(BuildingState building) => VillageState.Empty(1) with
    {
        Buildings = [.. Enumerable.Repeat(building, 5)],
    };

    /// <summary>
    /// The extra change runs after the village is set, so it can build on it or override it.
    /// </summary>
    private static Task Leave(TestServer server, TestPlayer player, VillageState village, Action<Player>? change = null) =>
        server.Change(player, state =>
        {
            state.State.Village = village;
            change?.Invoke(state);
        });

    private static async Task<VillageParameters> Return(TestPlayer player) =>
        (await player.Ask(new GameModelMainRequest()))!.villageResponse.village;

    /// <summary>
    /// Marking as read comes second, or the answer would lack the news. Without it, the rounds of
    /// the corgi test would count earlier visits again.
    /// </summary>
    private static async Task<IReadOnlyList<InteractionParameters>> ReadNews(TestPlayer player)
    {
        var news = (await player.Ask(new VillageInteractionsRequest()))!;
        await player.Ask(new VillageInteractionsReadRequest());
        return news.interactions;
    }

    private static VillageBuildingParameters[] Buildings(VillageParameters village) =>
        [village.townHall, village.home, village.marketPlace, village.statue, village.wall];
}
