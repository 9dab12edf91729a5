using HoardQuest.Game.Accounts;
using R3;

namespace HoardQuest.Game.Player;

/// <summary>
/// The player's state. Subscribers are notified of every write, even of an equal value, so that a display that has run ahead is corrected.
/// </summary>
public sealed class PlayerModel : IPlayerModel
{
    public ReactiveProperty<IProfileModel?> Profile { get; } = new(null, null);

    public ReactiveProperty<long> MoneyAmount { get; } = new(0, null);

    public ReactiveProperty<long> DuelTokensAmount { get; } = new(0, null);

    public ReactiveProperty<long> EnergyAmount { get; } = new(0, null);

    public ReactiveProperty<float> DynamicEnergyAmount { get; } = new(0, null);

    public ReactiveProperty<int> GuardAmount { get; } = new(0, null);

    public ReactiveProperty<long> RaitingAmount { get; } = new(0, null);

    public ReactiveProperty<long> MaxEnergy { get; } = new(0, null);

    public ReactiveProperty<TimeSpan> RemainingTimeRestoreEnergy { get; } = new(TimeSpan.Zero, null);

    public ReactiveProperty<DateTime> FreeFeedTime { get; } = new(DateTime.UnixEpoch, null);

    public bool IsPayer { get; set; }

    public bool IsZeroEnergyRewardReceived { get; set; }

    ReadOnlyReactiveProperty<IProfileModel?> IPlayerModel.Profile => Profile;

    ReadOnlyReactiveProperty<long> IPlayerModel.MoneyAmount => MoneyAmount;

    ReadOnlyReactiveProperty<long> IPlayerModel.DuelTokensAmount => DuelTokensAmount;

    ReadOnlyReactiveProperty<long> IPlayerModel.EnergyAmount => EnergyAmount;

    ReadOnlyReactiveProperty<float> IPlayerModel.DynamicEnergyAmount => DynamicEnergyAmount;

    ReadOnlyReactiveProperty<int> IPlayerModel.GuardAmount => GuardAmount;

    ReadOnlyReactiveProperty<long> IPlayerModel.RaitingAmount => RaitingAmount;

    ReadOnlyReactiveProperty<long> IPlayerModel.MaxEnergy => MaxEnergy;

    ReadOnlyReactiveProperty<DateTime> IPlayerModel.FreeFeedTime => FreeFeedTime;
}
