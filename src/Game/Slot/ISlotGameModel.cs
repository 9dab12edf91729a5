using HoardQuest.Game.Slot.Bets;
using R3;

namespace HoardQuest.Game.Slot;

/// <summary>What the slot machine is doing, for everyone who wants to follow it.</summary>
public interface ISlotGameModel
{
    ReadOnlyReactiveProperty<long> CurrentSlotWinCoins { get; }

    /// <summary>The chosen bet: so much energy a spin costs, and so many times it pays.</summary>
    ReadOnlyReactiveProperty<BetButtonState> CurrentRate { get; }

    /// <summary>The server has said what a spin brings; the reels still turn.</summary>
    Observable<SlotValueResult> SlotGameResultReceived { get; }

    /// <summary>The reels have stopped on what the spin brings.</summary>
    Observable<SlotValueResult> SlotGameResultFinishedSpin { get; }

    /// <summary>From the start of a spin until the third reel has stopped.</summary>
    ReadOnlyReactiveProperty<bool> SpinIsRoll { get; }

    ReadOnlyReactiveProperty<bool> IsAutoSpinReadOnly { get; }
}
