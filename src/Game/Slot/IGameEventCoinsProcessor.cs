using R3;

namespace HoardQuest.Game.Slot;

/// <summary>Shows the chips that a spin has brought, and what events and tournaments pay.</summary>
public interface IGameEventCoinsProcessor
{
    /// <summary>Its window is open or about to open, and no spin may begin.</summary>
    ReadOnlyReactiveProperty<bool> LockedByGetCoinsWindow { get; }
}
