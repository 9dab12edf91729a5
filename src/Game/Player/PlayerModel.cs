/*
 * Keeps the player's balances, energy times and profile in reactive properties that start out
 * null, zero or at the Unix epoch. Code that holds the PlayerModel itself can write them, while
 * code that gets it as IPlayerModel sees the same objects through read-only types. A write
 * therefore reaches the subscribers of both.
 */
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Async;
using R3;

namespace HoardQuest.Game.Player;

/// <summary>
/// The player's state. Subscribers are notified of every write, even of an equal value, so that a display that has run ahead is corrected.
/// </summary>
public sealed class PlayerModel : IPlayerModel
{
    public ReactiveProperty<IProfileModel?> Profile { get; } = new AlwaysNotifying<IProfileModel?>(null);

    public ReactiveProperty<long> MoneyAmount { get; } = new AlwaysNotifying<long>(0);

    public ReactiveProperty<long> DuelTokensAmount { get; } = new AlwaysNotifying<long>(0);

    public ReactiveProperty<long> EnergyAmount { get; } = new AlwaysNotifying<long>(0);

    public ReactiveProperty<float> DynamicEnergyAmount { get; } = new AlwaysNotifying<float>(0);

    public ReactiveProperty<int> GuardAmount { get; } = new AlwaysNotifying<int>(0);

    public ReactiveProperty<long> RaitingAmount { get; } = new AlwaysNotifying<long>(0);

    public ReactiveProperty<long> MaxEnergy { get; } = new AlwaysNotifying<long>(0);

    /// <summary>
    /// Unlike its neighbours, this one has no read-only counterpart further down.
    /// </summary>
    public ReactiveProperty<TimeSpan> RemainingTimeRestoreEnergy { get; } = new AlwaysNotifying<TimeSpan>(TimeSpan.Zero);

    public ReactiveProperty<DateTime> FreeFeedTime { get; } = new AlwaysNotifying<DateTime>(DateTime.UnixEpoch);

    /// <summary>
    /// This flag and the next are plain values: changing them notifies nobody, so they must be read
    /// when they are needed.
    /// </summary>
    public bool IsPayer { get; set; }

    public bool IsZeroEnergyRewardReceived { get; set; }

    /// <summary>
    /// Explicit implementation lets the interface narrow the type while the public property of the
    /// same name stays writable.
    /// </summary>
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
