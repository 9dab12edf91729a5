using HoardQuest.Engine.Injection;
using HoardQuest.Game.Player;
using HoardQuest.Game.Village;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>Says when a short break for energy is offered. A machine can stand before everything that breaks need.</summary>
public sealed class EnergyBreaks(Container container)
{
    /// <summary>To a player who is low on energy.</summary>
    public bool IsOffered => Find(out var ads, out var parameters, out var village)
        && container.TryResolve<IPlayerModel>(out var player)
        && player.EnergyAmount.CurrentValue <= parameters.EnergyMinimumThresholdForAds
        && ads.CountShowedAdsForEnergy.CurrentValue < parameters.EnergyMaxShowedADS
        && VillageHelper.Holds(parameters.EnergyLevelRange, village.Level);

    /// <summary>To a player who has none left.</summary>
    public bool IsOfferedOnEmptyEnergy => Find(out var ads, out var parameters, out var village)
        && ads.CountShowedAdsForEnergyOnEmptyEnergy.CurrentValue < parameters.EnergyOnEmptyEnergyMaxAdsCount
        && VillageHelper.Holds(parameters.EnergyOnEmptyEnergyLevelRange, village.Level);

    private bool Find(out IADSModel ads, out AdsRewardParameters parameters, out IVillageModel village)
    {
        (parameters, village) = (null!, null!);
        return container.TryResolve(out ads!) && ads.AdsIsEnabled
            && container.TryResolve(out parameters!) && container.TryResolve(out village!);
    }
}
