/*
 * Tests the model of the player's village without a running game: when buildings report changes,
 * how news from the server is merged, what analytics hears of a new level, and when the way to the
 * campaign opens. Convert builds a model from server parameters with the real adapter and three
 * made-up levels. The constructor binds Reports as the analytics controller first, so that models
 * built from the container write to a list that the tests can read.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Tests.Village;

public sealed class VillageModelTests
{
    /// <summary>
    /// The position in the array equals the level, and 2 is the highest level that exists.
    /// </summary>
    private static readonly VillageLevelSettings[] Levels =
        [new() { level = 0, skin = "Default" }, new() { level = 1, skin = "Farmer" }, new() { level = 2, skin = "Greece" }];

    private readonly Container _container = new();
    private readonly Reports _reports = new();

    public VillageModelTests() => _container.Bind<IAnalyticsController>().FromInstance(_reports);

    [Fact]
    public void A_building_tells_only_what_is_new_and_is_complete_once_it_is_whole()
    {
        HouseModel house = new(HouseBonus.Wall);
        List<bool> complete = [];
        // The subscription delivers the current value at once; Skip(1) drops it, so the list holds
        // changes only.
        house.IsComplete.Skip(1).Subscribe(complete.Add);
        Assert.False(house.SetStage(0));
        // Reaching stage 5 doesn't complete the building. It takes a next skin together with the
        // status Ok, which is why the list stays empty while the building is broken.
        Assert.True(house.SetStage(5));

        house.SetNextSkin(HouseSkin.Greece);
        house.SetStatus(HouseStatus.Broken);
        Assert.Empty(complete);
        house.SetStatus(HouseStatus.Ok);
        // Going back a stage must not withdraw the completion, so the list below holds a single
        // true and no false.
        house.SetStage(4);

        Assert.Equal([true], complete);
    }

    [Fact]
    public void News_of_the_village_change_only_buildings_that_differ_and_don_t_wait_for_an_answer_of_their_own()
    {
        var own = Convert(new VillageParameters { home = new() { stage = 2, status = HouseStatus.Ok } });
        List<HouseBonus> changed = [];
        foreach (var house in own.HouseModels.Values)
        {
            house.IsChanged.Subscribe(_ => changed.Add(house.Bonus));
        }

        // News equal to what is already there must raise no change.
        own.UpdateHouseModels(Convert(new VillageParameters { home = new() { stage = 2, status = HouseStatus.Ok } }).HouseModels);
        Assert.Empty(changed);

        // WaitOk marks a building whose own request is still under way. Both wait here, but only
        // the wall is named as answered below.
        own.HouseModels[HouseBonus.Statue].SetStatus(HouseStatus.WaitOk);
        own.HouseModels[HouseBonus.Wall].SetStatus(HouseStatus.WaitOk);
        var news = Convert(new VillageParameters
        {
            home = new() { stage = 2, status = HouseStatus.Broken },
            statue = new() { stage = 1, status = HouseStatus.Ok },
            wall = new() { stage = 1, status = HouseStatus.Ok },
        });
        // Home changes because its status differs, and the wall because its answer has come. The
        // statue ignores the news and keeps WaitOk and stage 0, although the news says stage 1.
        own.UpdateHouseModels(news.HouseModels, answered: HouseBonus.Wall);

        Assert.Equal([HouseBonus.Home, HouseBonus.Wall], changed);
        Assert.Equal(
            (HouseStatus.WaitOk, 0),
            (own.HouseModels[HouseBonus.Statue].Status.CurrentValue, own.HouseModels[HouseBonus.Statue].Stage.CurrentValue));
    }

    [Fact]
    public void Only_the_way_to_another_village_is_reported()
    {
        var village = Convert(new VillageParameters { level = 1 });
        List<int> levels = [];
        village.OnLevelUpdateEvent += levels.Add;
        // The village is at level 1 already: the event is raised, but nothing is reported.
        village.SetSkin(1);
        Assert.Empty(_reports.Events);

        village.SetSkin(2);

        Assert.Equal([1, 2], levels);
        Assert.Equal("Greece", village.Skin);
        // The two reports count differently: level 2 is sent as value 2 but named level_3.
        Assert.Equal(["UserCityLevel value=2", "ZAppsFlyerEvent name=level_3"], _reports.Events);
        Assert.Throws<ArgumentOutOfRangeException>(() => village.SetSkin(3));
    }

    [Theory]
    [InlineData(2, false, true)]
    [InlineData(1, false, false)]
    [InlineData(1, true, true)]
    public void The_way_to_the_campaign_opens_with_two_cities_or_a_whole_village(int cities, bool isWhole, bool isOpen)
    {
        // Status Ok and a next skin make a building whole; the stage is left out because it
        // doesn't matter for this.
        VillageBuildingParameters whole = new() { status = HouseStatus.Ok, nextSkin = HouseSkin.Farmer };
        var village = Convert(new VillageParameters
        {
            townHall = whole, home = whole, marketPlace = whole, statue = whole, wall = isWhole ? whole : new(),
        });
        CampaignModel campaign = new();
        // The first cities belong to the player and the rest to the enemy: with 2, cities 0 and 1
        // are his and city 2 is not.
        campaign.UpdateCities(Enumerable.Range(0, 3)
            .Select(city => new CityModel(city, city < cities ? CityState.Player : CityState.Enemy)));
        using CompositeDisposable waiting = [];
        int openings = 0;

        // The return value tells whether the way is open already. If it isn't, the callback waits
        // for the village to become whole, and the subscription ends with the disposal of waiting.
        Assert.Equal(isOpen, MapButtonAlgorithm.Execute(campaign, village, waiting, () => openings++));
        var wall = village.HouseModels[HouseBonus.Wall];
        wall.SetNextSkin(HouseSkin.Farmer);
        // The wall becomes whole, breaks and is mended. The callback may run once at most, and not
        // at all where the way was open from the start.
        wall.SetStatus(HouseStatus.Ok);
        wall.SetStatus(HouseStatus.Broken);
        wall.SetStatus(HouseStatus.Ok);

        Assert.Equal(isOpen ? 0 : 1, openings);
    }

    private VillageModel Convert(VillageParameters village) =>
        new VillageParametersToVillageModelAdapter(_container, Levels).Convert(village);

    private sealed class Reports : IAnalyticsController
    {
        public List<string> Events { get; } = [];

        public void LogAppEvent(AnalyticsAppEvent logEventName, params IEnumerable<(string Name, object? Value)> parameters) =>
            LogAppEvent(logEventName.ToString(), parameters);

        /// <summary>
        /// Writes name and parameters as one line, such as "UserCityLevel value=2", so that a test
        /// can compare whole reports as text.
        /// </summary>
        public void LogAppEvent(string logEventName, params IEnumerable<(string Name, object? Value)> parameters) =>
            Events.Add($"{logEventName} {string.Join(' ', parameters.Select(static parameter => $"{parameter.Name}={parameter.Value}"))}");
    }
}
