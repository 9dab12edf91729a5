/*
 * Joins a player's stored ad times with the limits from the tuning and the clock of the current
 * call. WatchAd, CountAds and PauseOfAds build the AdLimit of the kind anew and hand it to
 * AdsState, so a changed limit also holds for ads that were watched before. Of these methods only
 * WatchAd changes the state. DescribeAds puts the limits and the current counts into one answer
 * for the game.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Monetisation;

namespace HoardQuest.Backend.Monetisation;

/// <summary>Counts the ads that a player watches against the limits, and describes both to the game.</summary>
internal static class AdRecords
{
    public static ParametersOfRewardForAdsResponse DescribeAds(this Player player)
    {
        // The maximums are sent as they are set, even for a kind that is switched off. The game
        // gets the two enabled flags beside them, while AdLimit.Of turns a disabled Fix or Upgrade
        // into a limit of 0, so WatchAd refuses it.
        var settings = player.Settings<AdsSettings>();
        // Both coin amounts, the reward and the balance required to show the ad, are scaled by the
        // same factor and so keep their proportion. With a factor of 2.5, a reward of 1000 is told
        // as 2500. Energy isn't scaled.
        double factor = player.CoinFactor;
        return new()
        {
            energyMinimumThresholdForAds = settings.energyMinimumThresholdForAds,
            energyRewardAds = settings.energyRewardAds,
            energyMaxShowedADS = settings.energyMaxShowedADS,
            energyTimeRestoring = settings.energyTimeRestoring,
            adsShowedCountForEnergy = player.CountAds(AdKind.Energy),
            coinRewardAds = (long)Math.Round(settings.coinRewardAds * factor),
            coinMaxShowedADS = settings.coinMaxShowedADS,
            coinTimeRestoring = settings.coinTimeRestoring,
            adsShowedCount = player.CountAds(AdKind.Coins),
            coinRequiredAmountToShow = (long)Math.Round(player.Call.Tuning.Server.Ads.CoinRequiredAmountToShow * factor),
            adsBuildingFixShowedCount = player.CountAds(AdKind.Fix),
            buildingFixMaxShowedADS = settings.buildingFixMaxShowedADS,
            buildingFixMinStageAds = settings.buildingFixMinStageAds,
            buildingFixMaxStageAds = settings.buildingFixMaxStageAds,
            adsBuildingUpgradeShowedCount = player.CountAds(AdKind.Upgrade),
            buildingUpgradeMaxShowedADS = settings.buildingUpgradeMaxShowedADS,
            buildingUpgradeMinStageAds = settings.buildingUpgradeMinStageAds,
            buildingUpgradeMaxStageAds = settings.buildingUpgradeMaxStageAds,
            buildingFixRewardsEnabled = settings.buildingFixRewardsEnabled,
            buildingUpgradeRewardsEnabled = settings.buildingUpgradeRewardsEnabled,
            buildingUpgradeMinVillageLevel = settings.buildingUpgradeMinVillageLevel,
            buildingUpgradeMaxVillageLevel = settings.buildingUpgradeMaxVillageLevel,
            buildingFixMinVillageLevel = settings.buildingFixMinVillageLevel,
            buildingFixMaxVillageLevel = settings.buildingFixMaxVillageLevel,
            adsShowedCountForEnergyOnEmptyEnergy = player.CountAds(AdKind.EmptyEnergy),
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

    /// <summary>Counts one more ad, if it may be watched now.</summary>
    public static bool WatchAd(this Player player, AdKind kind) =>
        player.State.Ads.Watch(AdLimit.Of(kind, player.Call.Tuning), player.Level, player.Call.NowMilliseconds);

    /// <summary>
    /// The count slides with the clock and isn't reset at a fixed hour. With a period of 3600000,
    /// an ad watched at 1000000 counts up to 4599999 and is gone at 4600000. Reading leaves the
    /// stored times alone; old ones are dropped when the next ad of that kind is booked.
    /// </summary>
    public static int CountAds(this Player player, AdKind kind) =>
        player.State.Ads.CountOf(AdLimit.Of(kind, player.Call.Tuning), player.Call.NowMilliseconds);

    /// <summary>Milliseconds until the count has to be asked for again; never 0.</summary>
    public static long PauseOfAds(this Player player, AdKind kind) =>
        player.State.Ads.PauseOf(AdLimit.Of(kind, player.Call.Tuning), player.Call.NowMilliseconds);
}
