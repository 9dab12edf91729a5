using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Protocol.Monetisation;

/// <summary>Asks how many ads the player has seen, and when more come.</summary>
public sealed class AdsDataRequest() : Request<AdsDataResponse>($"guest/adsData");

/// <summary>How many ads the player has seen, and the milliseconds until more come.</summary>
public sealed record AdsDataResponse : IResponse
{
    public int adsShowedCount { get; init; }
    public long coinTimeRestoring { get; init; }
    public int adsBuildingUpgradeShowedCount { get; init; }
    public int adsBuildingFixShowedCount { get; init; }
    public int adsShowedCountOnEmptyEnergy { get; init; }
    public long emptyEnergyTimeRestoring { get; init; }
    public int adsShowedCountForEnergy { get; init; }

    /// <summary>Milliseconds until the first of these counts goes down; 0 while all are 0.</summary>
    public long nextChange { get; init; }
}

/// <summary>What an ad has paid.</summary>
public interface IAdReward : IResponse
{
    /// <summary>Whether the ad paid nothing.</summary>
    bool refused { get; }
}

/// <summary>Takes the coins for an ad.</summary>
public sealed class CoinRewardForAdsRequest() : Request<RewardForAdsResponse>($"guest/coinRewardForAds");

/// <summary>Takes the energy for an ad.</summary>
public sealed class EnergyRewardForAdsRequest() : Request<RewardForAdsResponse>($"guest/energyRewardForAds");

/// <summary>Takes the reward for an ad after a duel.</summary>
public sealed class DuelRewardForAdsRequest(string duelId) : Request<RewardForAdsResponse>($"guest/duelRewardForAds/{duelId}");

/// <summary>The player's balances after the ad.</summary>
public sealed record RewardForAdsResponse : IAdReward
{
    /// <summary>Whether the ad paid nothing: the limit is reached for now, or the duel's ad was paid before.</summary>
    public bool refused { get; init; }

    public int nextEnergyValue { get; init; }
    public long nextCoinValue { get; init; }
    public int adsShowedCount { get; init; }

    /// <summary>Milliseconds.</summary>
    public long coinTimeRestoring { get; init; }

    public string duelId { get; init => field = value ?? ""; } = "";
}

/// <summary>Takes the energy for an ad that the player watched after running out of energy.</summary>
public sealed class EnergyRewardOnEmptyEnergyForAdsRequest()
    : Request<EnergyRewardOnEmptyEnergyAdsResponse>($"guest/energyRewardOnEmptyEnergyForAdsRequest");

/// <summary>The player's energy after the ad.</summary>
public sealed record EnergyRewardOnEmptyEnergyAdsResponse : IAdReward
{
    /// <summary>Whether the ad paid nothing, because the limit is reached for now.</summary>
    public bool refused { get; init; }

    public int adsShowedCount { get; init; }

    /// <summary>Milliseconds.</summary>
    public long timeRestoring { get; init; }

    public long nextEnergyValue { get; init; }
}

/// <summary>Repairs a building for an ad.</summary>
public sealed class BuildingFixRewardForAdsRequest(HouseBonus building)
    : Request<BuildingRewardForAdsResponse>($"guest/buildingFixRewardForAds/{building}");

/// <summary>Raises a building for an ad.</summary>
public sealed class BuildingUpgradeRewardForAdsRequest(HouseBonus building)
    : Request<BuildingRewardForAdsResponse>($"guest/buildingUpgradeRewardForAds/{building}");

/// <summary>The building after the ad.</summary>
public sealed record BuildingRewardForAdsResponse : IResponse
{
    /// <summary>Whether the ad paid nothing: the limit is reached for now, or the building was hit or finished meanwhile.</summary>
    public bool refused { get; init; }

    public VillageBuildingParameters model { get; init => field = value ?? new(); } = new();
    public int adsShowedCount { get; init; }

    /// <summary>Milliseconds.</summary>
    public long timeRestoring { get; init; }

    /// <summary>The player's fame after the ad; older servers leave it out.</summary>
    public int? rating { get; init; }
}
