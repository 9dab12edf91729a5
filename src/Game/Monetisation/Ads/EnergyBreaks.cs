using HoardQuest.Engine.Injection;
using HoardQuest.Game.Player;
using HoardQuest.Game.Village;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>Says when a short break for energy is offered. The slot machine can be there before the models that this needs.</summary>
public sealed class EnergyBreaks(Container container)
{
    /// <summary>Whether the player is low on energy and is offered a break.</summary>
    public bool IsOffered => Find(out var ads, out var parameters, out var village)
        && container.TryResolve<IPlayerModel>(out var player)
        && player.EnergyAmount.CurrentValue <= parameters.EnergyMinimumThresholdForAds
        && ads.CountShowedAdsForEnergy.CurrentValue < parameters.EnergyMaxShowedADS
        && VillageHelper.Holds(parameters.EnergyLevelRange, village.Level);

    /// <summary>Whether a break is offered when the player has no energy left.</summary>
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
