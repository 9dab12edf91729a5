using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Slot.Bets;
using R3;

namespace HoardQuest.Game.Slot;

/// <summary>
/// The state of the slot machine, one for each account that is loaded. Subscribers are notified of every write, even of an equal value.
/// </summary>
public sealed class SlotGameModel : ISlotGameModel
{
    /// <summary>What happens to the next spin while an outcome is being played out.</summary>
    public enum WaitingType
    {
        /// <summary>The machine may spin.</summary>
        None = 0,

        /// <summary>The next spin waits.</summary>
        Delay = 1,

        /// <summary>The next spin gives up.</summary>
        Terminate = 2,
    }

    public ReactiveProperty<long> CurrentSlotWinCoins { get; } = new AlwaysNotifying<long>(0);

    public ReactiveProperty<BetButtonState> CurrentRate { get; } = new AlwaysNotifying<BetButtonState>(BetButtons.StartState);

    public Subject<SlotValueResult> SlotGameResultReceived { get; } = new();

    public Subject<SlotValueResult> SlotGameResultFinishedSpin { get; } = new();

    public ReactiveProperty<bool> SpinIsRoll { get; } = new AlwaysNotifying<bool>(false);

    public ReactiveProperty<bool> IsAutoSpin { get; } = new AlwaysNotifying<bool>(false);

    public ReactiveProperty<WaitingType> IsWaiting { get; } = new AlwaysNotifying<WaitingType>(WaitingType.None);

    ReadOnlyReactiveProperty<long> ISlotGameModel.CurrentSlotWinCoins => CurrentSlotWinCoins;

    ReadOnlyReactiveProperty<BetButtonState> ISlotGameModel.CurrentRate => CurrentRate;

    Observable<SlotValueResult> ISlotGameModel.SlotGameResultReceived => SlotGameResultReceived;

    Observable<SlotValueResult> ISlotGameModel.SlotGameResultFinishedSpin => SlotGameResultFinishedSpin;

    ReadOnlyReactiveProperty<bool> ISlotGameModel.SpinIsRoll => SpinIsRoll;

    ReadOnlyReactiveProperty<bool> ISlotGameModel.IsAutoSpinReadOnly => IsAutoSpin;
}
