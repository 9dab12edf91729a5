/*
 * Carries the payments and limits for ads together with how many ads the player has already seen,
 * so that one answer holds both sides of each comparison. The values fall into five groups:
 * energy, energy after running out, coins, building repair and building upgrade. Each group has
 * its own count, maximum and range of levels. Nothing is computed or checked here, and a number or
 * switch that is left out stays 0 or false.
 */
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Monetisation;

/// <summary>What ads pay this player, how often, and how many were seen. Minimum and maximum of stages and levels are inclusive.</summary>
public sealed record ParametersOfRewardForAdsResponse : IResponse
{
    public int energyMinimumThresholdForAds { get; init; }
    public int energyRewardAds { get; init; }
    public int energyMaxShowedADS { get; init; }
    public int energyTimeRestoring { get; init; }
    public int adsShowedCountForEnergy { get; init; }
    public long coinRewardAds { get; init; }
    public int coinMaxShowedADS { get; init; }
    public int coinTimeRestoring { get; init; }
    /// <summary>
    /// Counts the coin ads, though the name doesn't say so; the other four kinds have counts of
    /// their own.
    /// </summary>
    public int adsShowedCount { get; init; }
    /// <summary>
    /// Has no counterpart in AdsSettings, unlike the other values here that aren't counts.
    /// </summary>
    public long coinRequiredAmountToShow { get; init; }
    public int adsBuildingFixShowedCount { get; init; }
    public int buildingFixMaxShowedADS { get; init; }
    public int buildingFixMinStageAds { get; init; }
    public int buildingFixMaxStageAds { get; init; }
    public int adsBuildingUpgradeShowedCount { get; init; }
    public int buildingUpgradeMaxShowedADS { get; init; }
    public int buildingUpgradeMinStageAds { get; init; }
    public int buildingUpgradeMaxStageAds { get; init; }
    public bool buildingFixRewardsEnabled { get; init; }
    public bool buildingUpgradeRewardsEnabled { get; init; }
    public int buildingUpgradeMinVillageLevel { get; init; }
    public int buildingUpgradeMaxVillageLevel { get; init; }
    public int buildingFixMinVillageLevel { get; init; }
    public int buildingFixMaxVillageLevel { get; init; }
    public int adsShowedCountForEnergyOnEmptyEnergy { get; init; }
    public int energyRewardOnEmptyEnergy { get; init; }
    public int energyOnEmptyEnergyMaxAdsCount { get; init; }
    public int energyOnEmptyEnergyMinLevel { get; init; }
    public int energyOnEmptyEnergyMaxLevel { get; init; }
    public int energyMinLevel { get; init; }
    public int energyMaxLevel { get; init; }
    public int coinsMinLevel { get; init; }
    public int coinsMaxLevel { get; init; }
}
