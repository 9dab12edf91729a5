/*
 * Picks the building with the lowest upgrade or repair price, and decides whether an ad may pay
 * for such a step. Both searches share one method and differ only in the price they compare. Both
 * ad checks combine a common condition on ads and tutorials with a switch, a level range and a
 * limit of their own.
 */
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Player;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Game.Village;

/// <summary>Which building is the cheapest, and when an ad may pay for one.</summary>
public static class VillageHelper
{
    /// <summary>Of equal ones the first; null if the filter lets none pass.</summary>
    public static HouseModel? GetCheapestUpgradeModel(IEnumerable<HouseModel> houses, Func<HouseModel, bool>? filter = null) =>
        GetCheapestModel(houses, static house => house.UpgradeValue.CurrentValue, filter);

    /// <inheritdoc cref="GetCheapestUpgradeModel"/>
    public static HouseModel? GetCheapestFixModel(IEnumerable<HouseModel> houses, Func<HouseModel, bool>? filter = null) =>
        GetCheapestModel(houses, static house => house.FixValue.CurrentValue, filter);

    /// <summary>
    /// All conditions must hold. With a level range of (1, 3) and a limit of 2, levels 1 to 3 pass
    /// and level 4 fails, while counts 0 and 1 pass and 2 fails.
    /// </summary>
    public static bool IsUpgradeForAdsAvailable(
        ITutorialManager tutorialManager, IVillageModel village, IADSModel ads, AdsRewardParameters parameters) =>
        IsAvailable(tutorialManager, ads)
        && parameters.BuildingUpgradeAdsEnabled
        && Holds(parameters.BuildingUpgradeVillageLevelRange, village.Level)
        && ads.CountShowedAdsForBuildingUpgrade.CurrentValue < parameters.BuildingUpgradeMaxShowedCountADS;

    /// <summary>
    /// Repairs have their own counter and limit, so ads shown for upgrades don't use up those for
    /// repairs.
    /// </summary>
    public static bool IsFixForAdsAvailable(
        ITutorialManager tutorialManager, IVillageModel village, IADSModel ads, AdsRewardParameters parameters) =>
        IsAvailable(tutorialManager, ads)
        && parameters.BuildingFixAdsEnabled
        && Holds(parameters.BuildingFixVillageLevelRange, village.Level)
        && ads.CountShowedAdsForBuildingFix.CurrentValue < parameters.BuildingFixMaxShowedCountADS;

    /// <summary>Whether a range, with both of its ends, holds a value.</summary>
    internal static bool Holds((int Min, int Max) range, int value) => range.Min <= value && value <= range.Max;

    private static HouseModel? GetCheapestModel(
        IEnumerable<HouseModel> houses, Func<HouseModel, long> price, Func<HouseModel, bool>? filter) =>
        houses.Where(filter ?? (static _ => true)).MinBy(price);

    /// <summary>
    /// The order matters: the finished page is asked for only once the tutorials report that they
    /// are ready.
    /// </summary>
    private static bool IsAvailable(ITutorialManager tutorials, IADSModel ads) =>
        ads.AdsIsEnabled && !tutorials.TutorialIsActive && tutorials.IsReady && tutorials.IsPageFinished(RaidTutorialPage.TutorialPageKey);
}
