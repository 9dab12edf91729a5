using System.Globalization;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Protocol.Monetisation;
using R3;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>When a reward for an ad is offered, and what it pays, as the server decides for this player.</summary>
public sealed class AdsRewardParameters(ParametersOfRewardForAdsResponse response)
{
    private readonly AlwaysNotifying<long> _coinRewardAds = new(response.coinRewardAds);
    private readonly AlwaysNotifying<long> _coinRequiredAmountToShow = new(response.coinRequiredAmountToShow);

    /// <summary>An ad for energy is offered up to this much energy.</summary>
    public int EnergyMinimumThresholdForAds { get; } = response.energyMinimumThresholdForAds;

    public int EnergyRewardAds { get; } = response.energyRewardAds;

    public int EnergyMaxShowedADS { get; } = response.energyMaxShowedADS;

    /// <summary>Milliseconds after which one more ad for energy may be seen.</summary>
    public int EnergyTimeRestoring { get; } = response.energyTimeRestoring;

    public ReadOnlyReactiveProperty<long> CoinRewardAds => _coinRewardAds;

    /// <summary>An ad for coins is offered to players who have fewer.</summary>
    public ReadOnlyReactiveProperty<long> CoinRequiredAmountToShow => _coinRequiredAmountToShow;

    public int CoinMaxShowedADS { get; } = response.coinMaxShowedADS;

    public int CoinTimeRestoring { get; } = response.coinTimeRestoring;

    public int AdsShowedCountForEnergy { get; } = response.adsShowedCountForEnergy;

    public int AdsShowedCount { get; } = response.adsShowedCount;

    public bool BuildingFixAdsEnabled { get; } = response.buildingFixRewardsEnabled;

    public bool BuildingUpgradeAdsEnabled { get; } = response.buildingUpgradeRewardsEnabled;

    /// <summary>The stages of a building for which an ad may pay, the first and the last.</summary>
    public (int Min, int Max) BuildingFixRangeToShow { get; } = (response.buildingFixMinStageAds, response.buildingFixMaxStageAds);

    public (int Min, int Max) BuildingUpgradeRangeToShow { get; } =
        (response.buildingUpgradeMinStageAds, response.buildingUpgradeMaxStageAds);

    public (int Min, int Max) BuildingFixVillageLevelRange { get; } =
        (response.buildingFixMinVillageLevel, response.buildingFixMaxVillageLevel);

    public (int Min, int Max) BuildingUpgradeVillageLevelRange { get; } =
        (response.buildingUpgradeMinVillageLevel, response.buildingUpgradeMaxVillageLevel);

    public int AdsBuildingFixShowedCount { get; } = response.adsBuildingFixShowedCount;

    public int AdsBuildingUpgradeShowedCount { get; } = response.adsBuildingUpgradeShowedCount;

    public int BuildingFixMaxShowedCountADS { get; } = response.buildingFixMaxShowedADS;

    public int BuildingUpgradeMaxShowedCountADS { get; } = response.buildingUpgradeMaxShowedADS;

    public int AdsShowedCountForEnergyOnEmptyEnergy { get; } = response.adsShowedCountForEnergyOnEmptyEnergy;

    public int EnergyRewardOnEmptyEnergy { get; } = response.energyRewardOnEmptyEnergy;

    public int EnergyOnEmptyEnergyMaxAdsCount { get; } = response.energyOnEmptyEnergyMaxAdsCount;

    /// <summary>The villages in which the offer is made, the first and the last.</summary>
    public (int Min, int Max) EnergyOnEmptyEnergyLevelRange { get; } =
        (response.energyOnEmptyEnergyMinLevel, response.energyOnEmptyEnergyMaxLevel);

    public (int Min, int Max) EnergyLevelRange { get; } = (response.energyMinLevel, response.energyMaxLevel);

    public (int Min, int Max) CoinsLevelRange { get; } = (response.coinsMinLevel, response.coinsMaxLevel);

    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"EnergyMinimumThresholdForAds: {EnergyMinimumThresholdForAds},EnergyRewardAds: {EnergyRewardAds},"
        + $"EnergyMaxShowedADS: {EnergyMaxShowedADS},EnergyTimeRestoring: {EnergyTimeRestoring},"
        + $"CoinRewardAds: {CoinRewardAds.CurrentValue},CoinMaxShowedADS: {CoinMaxShowedADS},CoinTimeRestoring: {CoinTimeRestoring}");

    public void UpdateCoinReward(long value) => _coinRewardAds.Value = value;

    public void UpdateRequiredCoinAmountToShow(long value) => _coinRequiredAmountToShow.Value = value;
}
