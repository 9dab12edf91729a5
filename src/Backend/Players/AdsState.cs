using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.Monetisation;

namespace HoardQuest.Backend.Players;

/// <summary>When the player has watched ads, in milliseconds since 1970. Each counts until its own period has passed.</summary>
internal sealed class AdsState
{
    public IReadOnlyList<long> Coins { get; set; } = [];

    public IReadOnlyList<long> EmptyEnergy { get; set; } = [];

    public IReadOnlyList<long> Fixes { get; set; } = [];

    public IReadOnlyList<long> Upgrades { get; set; } = [];

    public static int CountOf(IReadOnlyList<long> watched, long period, long now) => watched.Count(time => time > now - period);

    public ParametersOfRewardForAdsResponse Describe(TuningFiles tuning, int level, long now)
    {
        AdsSettings settings = tuning.Settings<AdsSettings>("adsSettings");
        AdsTuning ads = tuning.Server.Ads;
        double factor = tuning.Server.Villages[level].CoinFactor;
        return new()
        {
            energyMinimumThresholdForAds = settings.energyMinimumThresholdForAds,
            energyRewardAds = settings.energyRewardAds,
            energyMaxShowedADS = settings.energyMaxShowedADS,
            energyTimeRestoring = settings.energyTimeRestoring,
            coinRewardAds = (long)(settings.coinRewardAds * factor),
            coinMaxShowedADS = settings.coinMaxShowedADS,
            coinTimeRestoring = settings.coinTimeRestoring,
            adsShowedCount = CountOf(Coins, settings.coinTimeRestoring, now),
            coinRequiredAmountToShow = (long)(ads.CoinRequiredAmountToShow * factor),
            adsBuildingFixShowedCount = CountOf(Fixes, ads.BuildingFixRestoringMilliseconds, now),
            buildingFixMaxShowedADS = settings.buildingFixMaxShowedADS,
            buildingFixMinStageAds = settings.buildingFixMinStageAds,
            buildingFixMaxStageAds = settings.buildingFixMaxStageAds,
            adsBuildingUpgradeShowedCount = CountOf(Upgrades, ads.BuildingUpgradeRestoringMilliseconds, now),
            buildingUpgradeMaxShowedADS = settings.buildingUpgradeMaxShowedADS,
            buildingUpgradeMinStageAds = settings.buildingUpgradeMinStageAds,
            buildingUpgradeMaxStageAds = settings.buildingUpgradeMaxStageAds,
            buildingFixRewardsEnabled = settings.buildingFixRewardsEnabled,
            buildingUpgradeRewardsEnabled = settings.buildingUpgradeRewardsEnabled,
            buildingUpgradeMinVillageLevel = settings.buildingUpgradeMinVillageLevel,
            buildingUpgradeMaxVillageLevel = settings.buildingUpgradeMaxVillageLevel,
            buildingFixMinVillageLevel = settings.buildingFixMinVillageLevel,
            buildingFixMaxVillageLevel = settings.buildingFixMaxVillageLevel,
            adsShowedCountForEnergyOnEmptyEnergy = CountOf(EmptyEnergy, ads.EmptyEnergyRestoringMilliseconds, now),
            energyRewardOnEmptyEnergy = settings.energyRewardOnEmptyEnergy,
            energyOnEmptyEnergyMaxAdsCount = settings.energyOnEmptyEnergyMaxAdsCount,
            energyOnEmptyEnergyMinLevel = settings.energyOnEmptyEnergyMinLevel,
            energyOnEmptyEnergyMaxLevel = settings.energyOnEmptyEnergyMaxLevel,
            energyMinLevel = settings.energyMinLevel,
            energyMaxLevel = settings.energyMaxLevel,
            coinsMinLevel = settings.coinsMinLevel,
            coinsMaxLevel = settings.coinsMaxLevel,
        };
    }
}
