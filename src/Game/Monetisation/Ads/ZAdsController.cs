using HoardQuest.Engine.Injection;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>Shows ads that pay.</summary>
public interface IADSController
{
    /// <summary>Counts on this model from now on. The first one stays for as long as the game runs.</summary>
    void SetupAdsModel(ADSModel model);

    /// <summary>Whether the player has seen the ad to its end, and has been paid.</summary>
    Task<bool> ShowAdsForCoin();

    /// <inheritdoc cref="ShowAdsForCoin"/>
    Task<bool> ShowAdsForBuildingFix(HouseBonus building);

    /// <inheritdoc cref="ShowAdsForCoin"/>
    Task<bool> ShowAdsForBuildingUpgrade(HouseBonus building);
}

public sealed class ZAdsController(Live<AdsRewardParameters> parameters) : IADSController
{
    private ADSModel? _adsModel;

    public void SetupAdsModel(ADSModel model)
    {
        if (_adsModel is not null)
        {
            return;
        }

        _adsModel = model;
        var shown = parameters.Value;
        model.CountShowedAdsForCoin.Value = shown.AdsShowedCount;
        model.CountShowedAdsForBuildingFix.Value = shown.AdsBuildingFixShowedCount;
        model.CountShowedAdsForBuildingUpgrade.Value = shown.AdsBuildingUpgradeShowedCount;
        model.CountShowedAdsForEnergyOnEmptyEnergy.Value = shown.AdsShowedCountForEnergyOnEmptyEnergy;
    }

    // Nobody has made an ad for this game yet.
    public Task<bool> ShowAdsForCoin() => Task.FromResult(false);

    public Task<bool> ShowAdsForBuildingFix(HouseBonus building) => Task.FromResult(false);

    public Task<bool> ShowAdsForBuildingUpgrade(HouseBonus building) => Task.FromResult(false);
}
