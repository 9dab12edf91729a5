using HoardQuest.Game.Slot.Bets;
using R3;

namespace HoardQuest.Game.Slot;

/// <summary>What the slot machine is doing, for everyone who wants to follow it.</summary>
public interface ISlotGameModel
{
    ReadOnlyReactiveProperty<long> CurrentSlotWinCoins { get; }

    /// <summary>The chosen bet: the energy that a spin costs, and what its win is multiplied by.</summary>
    ReadOnlyReactiveProperty<BetButtonState> CurrentRate { get; }

    /// <summary>Raised when the player may know what a spin brings. Usually the reels still turn.</summary>
    Observable<SlotValueResult> SlotGameResultReceived { get; }

    /// <summary>Raised when the reels have stopped and the player may know what the spin brings.</summary>
    Observable<SlotValueResult> SlotGameResultFinishedSpin { get; }

    /// <summary>From the start of a spin until the third reel has stopped.</summary>
    ReadOnlyReactiveProperty<bool> SpinIsRoll { get; }

    ReadOnlyReactiveProperty<bool> IsAutoSpinReadOnly { get; }
}
