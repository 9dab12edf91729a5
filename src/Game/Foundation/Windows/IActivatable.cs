namespace HoardQuest.Game.Foundation.Windows;

public enum ActivatableState
{
    Inactive = 0,
    Active = 1,

    /// <summary>It is still coming in.</summary>
    ToActive = 2,

    /// <summary>It is on its way out.</summary>
    ToInactive = 3,
}

public delegate void ActivatableStateChangedHandler(IActivatable activatable, ActivatableState state);

/// <summary>Anything that is shown and hidden with a motion: windows, overlays, blockers, the views of the tutorial.</summary>
public interface IActivatable
{
    ActivatableState ActivatableState { get; }

    /// <summary>Raised once for every new state.</summary>
    event ActivatableStateChangedHandler? ActivatableStateChangedEvent;

    void Activate(bool immediately = false);

    void Deactivate(bool immediately = false);
}

public interface IActivatableExt : IActivatable
{
    /// <summary>Raised for every change, with the state before it.</summary>
    event ActivatableStateChangedHandler? ActivatableStateChangedWithPreviousStateEvent;
}

public static class ActivatableExtensions
{
    extension(IActivatable activatable)
    {
        public bool IsActive => activatable.ActivatableState == ActivatableState.Active;

        public bool IsInactive => activatable.ActivatableState == ActivatableState.Inactive;

        public bool IsActiveOrActivated => activatable.ActivatableState is ActivatableState.Active or ActivatableState.ToActive;

        public bool IsInactiveOrDeactivated => activatable.ActivatableState is ActivatableState.Inactive or ActivatableState.ToInactive;
    }
}
