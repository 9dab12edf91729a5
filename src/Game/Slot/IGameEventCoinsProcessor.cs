using R3;

namespace HoardQuest.Game.Slot;

/// <summary>Shows newly collected chips at the slot machine, and hands out the prizes of events and tournaments.</summary>
public interface IGameEventCoinsProcessor
{
    /// <summary>Whether the next spin has to wait until a prize has been handed out, or until new chips begin to fly.</summary>
    ReadOnlyReactiveProperty<bool> LockedByGetCoinsWindow { get; }
}
