using R3;

namespace HoardQuest.Game.Slot;

/// <summary>Shows newly collected chips at the slot machine, and hands out the prizes of events and tournaments.</summary>
public interface IGameEventCoinsProcessor
{
    /// <summary>Whether the next spin has to wait until new chips are in the event's bar and their prizes have been handed out.</summary>
    ReadOnlyReactiveProperty<bool> LockedByGetCoinsWindow { get; }
}
