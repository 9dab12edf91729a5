/*
 * Checks which building the village model proposes for an upgrade or a repair paid with an ad.
 * Build turns a short text into a VillageModel whose container holds the ad limits and the two
 * fields _lessons and _ads. The model consults these two when it is asked for an offer, so a test
 * can change them after Build and read the offer again.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Tests.Village;

public sealed class BuildingAdsTests
{
    private readonly Lessons _lessons = new();
    private readonly ADSModel _ads = new() { AdsIsEnabled = true };

    /// <summary>
    /// First case: home and wall tie at 500 and home, the earlier one, wins. Second: the town hall
    /// is cheapest but stage 5 lies above the limit of 4. Third: broken houses are out for an
    /// upgrade, which leaves the wall, and the repair for 80 beats the one for 90. Last: stage 1 is
    /// below the lowest stage of 3.
    /// </summary>
    [Theory]
    [InlineData("town hall 4:900, home 4:500, wall 4:500", "Home", null)]
    [InlineData("town hall 5:100, home 4:500, wall 3:900", "Home", null)]
    [InlineData("town hall 4:900 broken 80, home 4:500 broken 90, wall 4:100", "Wall", "TownHall")]
    [InlineData("town hall 1:1, home 1:1 broken 1, wall 1:1", null, null)]
    public void An_ad_is_offered_for_the_cheapest_building_of_the_right_stage(string houses, string? upgrade, string? fix)
    {
        var village = Build(houses);

        Assert.Equal(
            (upgrade, fix), (village.CurrentCheapestForUpgradeAds?.ToString(), village.CurrentCheapestForFixAds?.ToString()));
    }

    [Fact]
    public void Nobody_is_offered_an_ad_in_a_lesson_or_beyond_the_limit_or_when_there_are_none()
    {
        var village = Build("town hall 4:900 broken 80, home 4:500, wall 4:500");
        _lessons.TutorialIsActive = true;
        Assert.Null(village.CurrentCheapestForUpgradeAds);

        _lessons.TutorialIsActive = false;
        // Three ads shown meets the maximum of three, so the upgrade offer ends. Repairs are
        // counted apart, and the town hall stays on offer for one.
        _ads.CountShowedAdsForBuildingUpgrade.Value = 3;
        VillageChangesData told = default;
        using var listener = village.OnVillageUpdated.Subscribe(change => told = change);
        // Makes the village publish its offers. The default value names no building, so finding
        // TownHall in it proves that the listener was called.
        village.HouseModels[HouseBonus.Wall].Change();
        Assert.Equal(new VillageChangesData(null, HouseBonus.TownHall), told);

        _ads.AdsIsEnabled = false;
        Assert.Null(village.CurrentCheapestForFixAds);
    }

    // "home 4:500 broken 90" stands at stage 4; the next one costs 500, the repair 90.
    private VillageModel Build(string houses)
    {
        Container container = new();
        container.Bind<BuildingAds>().ToSelf();
        container.Bind<ITutorialManager>().FromInstance(_lessons);
        container.Bind<IADSModel>().FromInstance(_ads);
        container.Bind<AdsRewardParameters>().FromInstance(new AdsRewardParameters(new ParametersOfRewardForAdsResponse
        {
            buildingUpgradeRewardsEnabled = true,
            buildingUpgradeMaxShowedADS = 3,
            buildingUpgradeMinStageAds = 3,
            buildingUpgradeMaxStageAds = 4,
            buildingFixRewardsEnabled = true,
            buildingFixMaxShowedADS = 3,
            buildingFixMinStageAds = 3,
            buildingFixMaxStageAds = 4,
        }));
        // Entries are matched by position, not by name: town hall, home, wall. Fewer than three
        // would fail on the index below.
        var all = houses.Split(", ").Select(Read).ToArray();
        VillageParametersToVillageModelAdapter adapter = new(container, [new() { skin = "Default" }]);
        return adapter.Convert(new VillageParameters { townHall = all[0], home = all[1], wall = all[2] });
    }

    private static VillageBuildingParameters Read(string house)
    {
        // "town hall 4:900 broken 80" is cut into "town hall 4:900" and "80". The last word of the
        // first part, "4:900", gives stage and price, so a name may contain spaces.
        string[] broken = house.Split(" broken "), standing = broken[0].Split(' ')[^1].Split(':');
        return new()
        {
            stage = int.Parse(standing[0]),
            upgradeCost = long.Parse(standing[1]),
            fixCost = broken.Length > 1 ? long.Parse(broken[1]) : 0,
            status = broken.Length > 1 ? HouseStatus.Broken : HouseStatus.Ok,
        };
    }

    /// <summary>
    /// A tutorial manager whose one adjustable value is TutorialIsActive. Its events drop their
    /// listeners and are not raised, so a change is noticed when the model asks, not by notice.
    /// </summary>
    private sealed class Lessons : ITutorialManager
    {
        public event TutorialIsActiveHandler? TutorialIsActiveChangeEvent
        {
            add { }
            remove { }
        }

        public event GameServiceReadyHandler? ReadyEvent
        {
            add { }
            remove { }
        }

        public bool TutorialIsActive { get; set; }

        public string? CurrentPageId => null;

        public bool IsReady => true;

        public void Initialize(params object[] args)
        {
        }

        public bool SetCurrentPage(ITutorialPage page) => false;

        public bool IsPageFinished(string pageId) => pageId == "raid";

        public bool IsPageCompleteUntil(string pageId, int pageCompleteValue) => true;

        public void RestoreTutorialPage(
            string pageId, int pageCurrentCompleteValue, bool markAsFinished, Action<bool>? readyCallback = null)
        {
        }
    }
}
