/*
 * Holds how many ads of each kind have been counted, and passes on the ids of duels whose ad was
 * claimed. ZAdsController writes the server's numbers into the concrete model, while readers such
 * as EnergyBreaks get the interface, which hands out the same objects under read-only types. The
 * counts start at zero and mean something only after SetupAdsModel has filled them.
 */
using HoardQuest.Game.Foundation.Async;
using R3;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>How many ads of each kind count against their limit now.</summary>
public interface IADSModel
{
    /// <summary>There are ads to be seen. Without any, nobody offers one.</summary>
    bool AdsIsEnabled { get; }

    ReadOnlyReactiveProperty<int> CountShowedAdsForEnergy { get; }

    ReadOnlyReactiveProperty<int> CountShowedAdsForCoin { get; }

    ReadOnlyReactiveProperty<int> CountShowedAdsForBuildingFix { get; }

    ReadOnlyReactiveProperty<int> CountShowedAdsForBuildingUpgrade { get; }

    ReadOnlyReactiveProperty<int> CountShowedAdsForEnergyOnEmptyEnergy { get; }

    /// <summary>The ids of the duels for whose ad the player has been paid.</summary>
    Observable<string> DuelRewardAdsResult { get; }
}

public sealed class ADSModel : IADSModel
{
    public bool AdsIsEnabled { get; set; } = true;

    public ReactiveProperty<int> CountShowedAdsForEnergy { get; } = new AlwaysNotifying<int>(0);

    public ReactiveProperty<int> CountShowedAdsForCoin { get; } = new AlwaysNotifying<int>(0);

    public ReactiveProperty<int> CountShowedAdsForBuildingFix { get; } = new AlwaysNotifying<int>(0);

    public ReactiveProperty<int> CountShowedAdsForBuildingUpgrade { get; } = new AlwaysNotifying<int>(0);

    public ReactiveProperty<int> CountShowedAdsForEnergyOnEmptyEnergy { get; } = new AlwaysNotifying<int>(0);

    /// <summary>
    /// A subject replays nothing, so a listener has to subscribe before the duel's ad is claimed.
    /// ZAdsController completes it when it is disposed.
    /// </summary>
    public Subject<string> DuelRewardAdsResult { get; } = new();

    /// <summary>
    /// The explicit members below return the writable objects themselves, typed so that a reader
    /// can subscribe but has no setter.
    /// </summary>
    Observable<string> IADSModel.DuelRewardAdsResult => DuelRewardAdsResult;

    ReadOnlyReactiveProperty<int> IADSModel.CountShowedAdsForEnergy => CountShowedAdsForEnergy;

    ReadOnlyReactiveProperty<int> IADSModel.CountShowedAdsForCoin => CountShowedAdsForCoin;

    ReadOnlyReactiveProperty<int> IADSModel.CountShowedAdsForBuildingFix => CountShowedAdsForBuildingFix;

    ReadOnlyReactiveProperty<int> IADSModel.CountShowedAdsForBuildingUpgrade => CountShowedAdsForBuildingUpgrade;

    ReadOnlyReactiveProperty<int> IADSModel.CountShowedAdsForEnergyOnEmptyEnergy => CountShowedAdsForEnergyOnEmptyEnergy;
}
