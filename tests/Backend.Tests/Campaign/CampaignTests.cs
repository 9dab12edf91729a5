/*
 * Plays the campaign through the requests of the game: attacks and conquests, taxes, riots, walls
 * that mend and chests. Each test starts its own server, joins a player and, where needed, writes
 * the wanted cities, attacks or village straight into the player's state with server.Change. It
 * then asks through the small helpers at the end and compares the answers. What depends on time is
 * tested by moving the clock and asking again, usually with Check, whose answer shows what has
 * become of the cities meanwhile.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Campaign;

public sealed class CampaignTests
{
    [Fact]
    public async Task Three_hits_take_the_city_and_lead_to_the_next_village()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // Four attacks are one more than a conquest takes, so the last assertion can tell that the
        // third hit cost one attack and no more.
        await server.Change(player, state => Arm(state, attacks: 4));
        var before = await player.Balances();

        for (int hit = 1; hit < 3; hit++)
        {
            var answer = await Attack(player, 0);
            Assert.False(answer.isVillageUpdated);
            Assert.Equal(
                (hit, CityState.Enemy, 4 - hit),
                (answer.campaign.cities[0].numberOfAttacks, answer.campaign.cities[0].status, answer.campaign.attacks));
        }

        var conquest = await Attack(player, 0);

        Assert.True(conquest.isVillageUpdated);
        Assert.Equal(
            (CityState.Player, CityState.Enemy, CityState.Closed),
            (conquest.campaign.cities[0].status, conquest.campaign.cities[1].status, conquest.campaign.cities[2].status));
        // The conquest swaps the finished village for the next one, which starts with nothing
        // built: level 1, town hall at stage 0.
        Assert.Equal((1, 0), (conquest.village!.level, conquest.village.townHall.stage));
        Assert.Equal(100_000, conquest.campaign.coins);
        Assert.Equal(before.energy + conquest.energy, (await player.Balances()).energy);
        Assert.Equal(1, conquest.campaign.attacks);
    }

    [Fact]
    public async Task A_game_on_another_computer_hears_of_the_albums_that_a_conquest_has_opened()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state =>
        {
            Arm(state, attacks: 1);
            // With two hits already on the city, the single attack that Arm gives is the third and
            // takes it.
            state.State.Campaign.Change(1, new CityRecord(CityState.Enemy, Hits: 2));
        });

        var conquest = await Attack(player, 1);

        Assert.True(conquest.isVillageUpdated);
        Assert.Single(conquest.campaign.cities, static city => city.status == CityState.Enemy);
        // This attack has nothing left to spend, yet its answer must still name album 1. A game
        // that didn't see the answer to the conquest learns of the album this way.
        Assert.Equal([1], (await Attack(player, 1)).unlockedCollections.Select(static album => album.id));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(17)]
    public async Task Who_plays_already_reaches_the_cities_that_an_update_adds(int village)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state =>
        {
            state.State.Village = VillageState.Empty(village);
            // Writes a map of just 17 cities, numbered 0 to 16. With village 3, cities 0 to 2
            // belong to the player, 3 is the enemy and the rest are closed. With village 17 all
            // are the player's and none is the enemy, so city 17, which the record doesn't know
            // yet, must be opened.
            state.State.Campaign.Cities =
            [
                .. Enumerable.Range(0, 17)
                    .Select(city => new CityRecord(city < village ? CityState.Player : city == village ? CityState.Enemy : CityState.Closed)),
            ];
        });

        await player.Ask(new GameModelMainRequest());

        var cities = (await Check(player)).campaign.cities;
        Assert.Equal(village, Assert.Single(cities, static city => city.status == CityState.Enemy).id);
    }

    /// <summary>
    /// The rows are, in turn: no attack left, a city that is still closed, a number below and one
    /// beyond the map, and a village with a broken building. The answer is an ordinary one in each
    /// case, with attacks and hits as they were.
    /// </summary>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(1, 1, true)]
    [InlineData(1, -1, true)]
    [InlineData(1, 99, true)]
    [InlineData(1, 0, false)]
    public async Task An_attack_that_is_not_allowed_changes_nothing(int attacks, int city, bool isVillageComplete)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state => Arm(state, attacks, isVillageComplete));

        var news = (await player.Ask(new ReadyToBadgeRequest()))!;
        var answer = await Attack(player, city);

        Assert.Equal(isVillageComplete, news.VillageBuilt);
        Assert.False(answer.isVillageUpdated);
        Assert.Equal(attacks, answer.campaign.attacks);
        Assert.All(answer.campaign.cities, untouched => Assert.Equal(0, untouched.numberOfAttacks));
    }

    /// <summary>
    /// Taxes need a city that belongs to the player. A riot needs one too, but also that no city is
    /// in Resistance already, which is why the third row can pay but not riot.
    /// </summary>
    [Theory]
    [InlineData(CityState.Enemy, CityState.Closed, false, false)]
    [InlineData(CityState.Player, CityState.Enemy, true, true)]
    [InlineData(CityState.Player, CityState.Resistance, true, false)]
    [InlineData(CityState.Resistance, CityState.Enemy, false, false)]
    public async Task The_map_tells_what_its_cities_can_bring(CityState first, CityState second, bool canPay, bool canRiot)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state => state.State.Campaign.Cities = [new(first), new(second)]);

        var news = (await player.Ask(new ReadyToBadgeRequest()))!;

        Assert.Equal((canPay, canRiot), (news.TaxesCanBeGenerated, news.RebelCanBeGenerated));
    }

    [Fact]
    public async Task A_city_that_is_left_alone_mends_its_walls_once()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(9));
        var player = await server.Join();
        await server.Change(player, state => Arm(state, attacks: 1));
        // Only the city that was hit carries a moment. The clock hasn't moved since the attack, so
        // a value above 0 is a point in time here, not a time gone by.
        Assert.Equal([true, false], (await Attack(player, 0)).campaign.cities.Take(2).Select(city => city.lastAttackedAt > 0));
        server.Time.Advance(TimeSpan.FromHours(23));
        var damaged = await Check(player);
        // In the answer to Check the same member holds the milliseconds since the attack, here
        // 82,800,000 for 23 hours. Don't compare it with the moment that an attack or a defeat
        // reports.
        Assert.Equal((false, TimeSpan.FromHours(23).TotalMilliseconds), (damaged.reset, damaged.campaign.cities[0].lastAttackedAt));

        // Makes it 25 hours since the attack, past the day that the walls need. The reset is told
        // once: the second Check must say false, though the city is still whole.
        server.Time.Advance(TimeSpan.FromHours(2));
        var mended = await Check(player);

        Assert.True(mended.reset);
        Assert.Equal(0, mended.campaign.cities[0].numberOfAttacks);
        Assert.False((await Check(player)).reset);
    }

    [Fact]
    public async Task Cities_pay_by_the_hour_for_a_day_and_the_player_takes_it_all()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(9));
        var player = await server.Join();
        // The city in Resistance pays nothing and so must not show in the sums. It also keeps a
        // further riot from starting, so the other two go on paying while days pass.
        await server.Change(player, state =>
            state.State.Campaign.Cities = [new(CityState.Player), new(CityState.Player), new(CityState.Resistance)]);
        await player.Ask(new ReadyToBadgeRequest());
        Assert.False((await player.Ask(new CollectTaxesRequest()))!.successful);

        // Only full hours count: two and a half hours bring 2 hours x 2 cities x 7,000 = 28,000.
        server.Time.Advance(TimeSpan.FromHours(2.5));
        await Check(player);
        await server.Change(player, state => Assert.Equal(2 * 2 * 7_000, state.State.Campaign.Taxes));
        // Now 52.5 hours have passed, but the taxes stop at a day's worth: 24 x 2 x 7,000 =
        // 336,000, with the earlier 28,000 included. The coins are read after Check, which shows
        // that taxes reach the purse only when collected.
        server.Time.Advance(TimeSpan.FromHours(50));
        await Check(player);
        long coins = (await player.Balances()).coins;

        Assert.True((await player.Ask(new CollectTaxesRequest()))!.successful);
        Assert.False((await player.Ask(new CollectTaxesRequest()))!.successful);

        Assert.Equal(coins + 24 * 2 * 7_000, (await player.Balances()).coins);
    }

    [Fact]
    public async Task A_riot_comes_in_time_one_at_once_and_ends_with_one_attack()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(99));
        var player = await server.Join();
        await server.Change(player, state => state.State.Campaign.Cities = [new(CityState.Player), new(CityState.Player)]);
        // Counted in seconds: twelve hours until a riot.
        Assert.Equal(43_200, (await Check(player)).timeToRebel);

        // Forty days would be time enough for many riots, yet a single city may rise, and the
        // countdown stands at 0 as long as it does.
        server.Time.Advance(TimeSpan.FromDays(40));
        var risen = await Check(player);

        var riot = Assert.Single(risen.campaign.cities, city => city.status == CityState.Resistance);
        Assert.Equal(0, risen.timeToRebel);
        // Tried before the player is given an attack, so the riot must go on. After that one
        // attack ends it and is used up.
        Assert.Contains((await Defeat(player, riot.id)).cities, city => city.status == CityState.Resistance);
        await server.Change(player, state => state.State.Campaign.Attacks = 1);
        var peace = await Defeat(player, riot.id);
        Assert.Equal(0, peace.attacks);
        Assert.Equal(peace.currentTime, peace.cities[riot.id].lastAttackedAt);
        Assert.All(peace.cities, city => Assert.Equal(CityState.Player, city.status));
    }

    [Fact]
    public async Task The_lesson_on_riots_gets_a_single_one_in_a_city_of_the_player()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // A new player owns no city yet, so there is none that could rise.
        Assert.DoesNotContain(CityState.Resistance, await Provoke());
        await server.Change(player, state =>
            state.State.Campaign.Cities = [new(CityState.Player), new(CityState.Player), new(CityState.Enemy)]);

        // Provoked twice on purpose: the second request must find the riot of the first and not
        // start one in the other city.
        await Provoke();
        Assert.Equal([CityState.Resistance, CityState.Player, CityState.Enemy], await Provoke());

        async Task<IEnumerable<CityState>> Provoke() =>
            (await player.Ask(new ProvokeRiotRequest()))!.cities.Select(static city => city.status);
    }

    [Fact]
    public async Task The_chest_of_an_open_city_can_be_opened_once_a_day()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(9));
        var player = await server.Join();
        const int quad = 25;
        // A new player has one chest to open, and it lies at this place on the map.
        Assert.Equal(quad, Assert.Single(await Chests(player)));
        var before = await player.Balances();

        var opened = (await player.Ask(new OpenCampaignChestsRequest(quad)))!;

        var after = await player.Balances();
        // The reward may be coins or energy. Adding both differences checks the amount without
        // knowing which it was.
        Assert.Equal(opened.reward.count, after.coins - before.coins + after.energy - before.energy);
        Assert.Empty(await Chests(player));
        var again = (await player.Ask(new OpenCampaignChestsRequest(quad)))!;
        Assert.Equal((0, opened.timeToNext), (again.reward.count, again.timeToNext));
        // Moves the clock by exactly the time promised, so the chest must be back at that very
        // second and not a moment later.
        server.Time.Advance(TimeSpan.FromSeconds(opened.timeToNext));
        Assert.Equal(quad, Assert.Single(await Chests(player)));

        // As if the chest had been opened while the server's clock was a year ahead.
        await server.Change(player, state => state.State.Campaign.ChestsAt[quad] = state.Call.Now.AddYears(1).ToUnixTimeMilliseconds());
        // This look lets the server meet the moment that lies in the future, and its result
        // doesn't matter. The wait after it is the usual one; if the moment were taken as it
        // stands, the chest would stay shut for more than a year.
        await Chests(player);
        server.Time.Advance(TimeSpan.FromSeconds(opened.timeToNext));
        Assert.Equal(quad, Assert.Single(await Chests(player)));
    }

    /// <summary>
    /// Gives the player attacks and a village with all buildings at stage 5, which a conquest
    /// requires. With isVillageComplete false the statue keeps its stage but is broken, and that
    /// alone makes the village count as unfinished.
    /// </summary>
    private static void Arm(Player state, int attacks, bool isVillageComplete = true)
    {
        state.State.Campaign.Attacks = attacks;
        BuildingState finished = new(5);
        var village = VillageState.Empty(0);
        village = village with { Buildings = [.. village.Buildings.Select(_ => finished)] };
        state.State.Village = isVillageComplete ? village : village.With(HouseBonus.Statue, new BuildingState(5, IsBroken: true));
    }

    private static async Task<AttackResponse> Attack(TestPlayer player, int city) =>
        (await player.Ask(new AttackRequest(city)))!;

    private static async Task<DefeatResponse> Defeat(TestPlayer player, int city) =>
        (await player.Ask(new DefeatRequest(city)))!;

    private static async Task<CheckForAttacksResponse> Check(TestPlayer player) =>
        (await player.Ask(new CheckForAttacksRequest()))!;

    /// <summary>
    /// Turns the list of flags into the places where a chest can be opened, so that tests can
    /// compare numbers.
    /// </summary>
    private static async Task<int[]> Chests(TestPlayer player)
    {
        var chests = (await player.Ask(new GetCampaignChestsRequest()))!.chests;
        return [.. Enumerable.Range(0, chests.Count).Where(quad => chests[quad])];
    }
}
