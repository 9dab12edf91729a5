/*
 * Keeps a single active or inactive state and announces it both through a reactive property, which
 * TutorialManager subscribes to, and through an event. Activate and Deactivate both go through Set
 * and ignore their argument.
 */
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using R3;

namespace HoardQuest.Game.Tutorials;

/// <summary>Holds the tutorial back while it is active, as during the windows that greet the player.</summary>
public sealed class TutorialBlocker : IActivatable
{
    private readonly AlwaysNotifying<ActivatableState> _state = new(ActivatableState.Inactive);

    public event ActivatableStateChangedHandler? ActivatableStateChangedEvent;

    public ActivatableState ActivatableState => _state.Value;

    public ReadOnlyReactiveProperty<ActivatableState> ReactiveActivatableState => _state;

    public void Activate(bool immediately = false) => Set(ActivatableState.Active);

    public void Deactivate(bool immediately = false) => Set(ActivatableState.Inactive);

    private void Set(ActivatableState state)
    {
        // The state changes before the event is raised, so a handler that reads ActivatableState
        // sees the new one. The event is raised even if the state was the same before.
        _state.Value = state;
        ActivatableStateChangedEvent?.Invoke(this, state);
    }
}
