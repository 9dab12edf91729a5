using HoardQuest.Game.Accounts;
using R3;

namespace HoardQuest.Game.Player;

/// <summary>What the player has.</summary>
public interface IPlayerModel
{
    ReadOnlyReactiveProperty<IProfileModel?> Profile { get; }

    ReadOnlyReactiveProperty<long> MoneyAmount { get; }

    ReadOnlyReactiveProperty<long> DuelTokensAmount { get; }

    ReadOnlyReactiveProperty<long> EnergyAmount { get; }

    /// <summary>The energy as the bar shows it: it follows the real one a little later.</summary>
    ReadOnlyReactiveProperty<float> DynamicEnergyAmount { get; }

    /// <summary>Shields.</summary>
    ReadOnlyReactiveProperty<int> GuardAmount { get; }

    ReadOnlyReactiveProperty<long> RaitingAmount { get; }

    /// <summary>How far energy comes back by itself.</summary>
    ReadOnlyReactiveProperty<long> MaxEnergy { get; }

    ReactiveProperty<TimeSpan> RemainingTimeRestoreEnergy { get; }

    /// <summary>When a pet was last fed for free.</summary>
    ReadOnlyReactiveProperty<DateTime> FreeFeedTime { get; }

    bool IsPayer { get; }

    bool IsZeroEnergyRewardReceived { get; set; }
}
