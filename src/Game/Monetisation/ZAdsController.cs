using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Monetisation;

/// <summary>Shows ads that pay.</summary>
public interface IADSController
{
    /// <summary>Counts on this model from now on. The first one stays for as long as the game runs.</summary>
    void SetupAdsModel(ADSModel model);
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
}
