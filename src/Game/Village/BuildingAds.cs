using HoardQuest.Engine.Injection;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Player;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>Says which building of a village an ad may pay for now: the cheapest at a stage for which ads are allowed.</summary>
public sealed class BuildingAds(Container container)
{
    /// <summary>The building whose next stage an ad may pay for.</summary>
    /// <param name="village">The player's village.</param>
    /// <param name="mustStand">Leaves out plots and damaged buildings.</param>
    public HouseModel? FindUpgrade(VillageModel village, bool mustStand = false) =>
        Find(village, VillageHelper.IsUpgradeForAdsAvailable) is { } parameters
        ? VillageHelper.GetCheapestUpgradeModel(
            village.HouseModels.Values,
            house => VillageHelper.Holds(parameters.BuildingUpgradeRangeToShow, house.Stage.CurrentValue)
                && (!mustStand || house.Status.CurrentValue == HouseStatus.Ok))
        : null;

    /// <summary>The building whose repair an ad may pay for.</summary>
    public HouseModel? FindFix(VillageModel village) => Find(village, VillageHelper.IsFixForAdsAvailable) is { } parameters
        ? VillageHelper.GetCheapestFixModel(
            village.HouseModels.Values,
            house => house.Status.CurrentValue == HouseStatus.Broken
                && VillageHelper.Holds(parameters.BuildingFixRangeToShow, house.Stage.CurrentValue))
        : null;

    // The rules, if they allow an ad now. A village can be on screen before everything that ads need is loaded.
    private AdsRewardParameters? Find(
        VillageModel village, Func<ITutorialManager, IVillageModel, IADSModel, AdsRewardParameters, bool> isAvailable) =>
        container.TryResolve<AdsRewardParameters>(out var parameters)
        && container.TryResolve<IADSModel>(out var ads)
        && container.TryResolve<ITutorialManager>(out var tutorials)
        && isAvailable(tutorials, village, ads, parameters) ? parameters : null;
}
