/*
 * Holds the configured payments and limits for five kinds of ads, as plain values that are set on
 * creation and not checked. Each of them recurs with the same name and type in
 * ParametersOfRewardForAdsResponse, which adds the player's counts, so a change here usually needs
 * its match there.
 */
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Monetisation;

/// <summary>What ads pay, how often, and in which villages.</summary>
public sealed record AdsSettings : ISettings
{
    public static string Name => "adsSettings";

    public int energyMinimumThresholdForAds { get; init; }
    public int energyRewardAds { get; init; }
    public int energyMaxShowedADS { get; init; }
    public int energyTimeRestoring { get; init; }
    public long coinRewardAds { get; init; }
    public int coinMaxShowedADS { get; init; }
    public int coinTimeRestoring { get; init; }
    public int buildingFixMinStageAds { get; init; }
    public int buildingFixMaxStageAds { get; init; }
    public int buildingFixMaxShowedADS { get; init; }
    public int buildingFixMinVillageLevel { get; init; }
    public int buildingFixMaxVillageLevel { get; init; }
    public int buildingUpgradeMinStageAds { get; init; }
    public int buildingUpgradeMaxStageAds { get; init; }
    public int buildingUpgradeMaxShowedADS { get; init; }
    public int buildingUpgradeMinVillageLevel { get; init; }
    public int buildingUpgradeMaxVillageLevel { get; init; }
    /// <summary>
    /// False when left out, so repairs for ads count as disabled unless the settings say otherwise.
    /// </summary>
    public bool buildingFixRewardsEnabled { get; init; }
    public bool buildingUpgradeRewardsEnabled { get; init; }
    public int energyRewardOnEmptyEnergy { get; init; }
    public int energyOnEmptyEnergyMaxAdsCount { get; init; }
    /// <summary>
    /// This range is separate from energyMinLevel and energyMaxLevel, which belong to the ordinary
    /// energy ads.
    /// </summary>
    public int energyOnEmptyEnergyMinLevel { get; init; }
    public int energyOnEmptyEnergyMaxLevel { get; init; }
    public int energyMinLevel { get; init; }
    public int energyMaxLevel { get; init; }
    public int coinsMinLevel { get; init; }
    public int coinsMaxLevel { get; init; }
}
