using HoardQuest.Game.Foundation.Windows;
using R3;

namespace HoardQuest.Game.Tutorials;

/// <summary>Holds the tutorial back while it is active, as during the windows that greet the player.</summary>
public sealed class TutorialBlocker : IActivatable
{
    // Without a comparer it notifies subscribers of every call, even if nothing changes.
    private readonly ReactiveProperty<ActivatableState> _state = new(ActivatableState.Inactive, equalityComparer: null);

    public event ActivatableStateChangedHandler? ActivatableStateChangedEvent;

    public ActivatableState ActivatableState => _state.Value;

    public ReadOnlyReactiveProperty<ActivatableState> ReactiveActivatableState => _state;

    public void Activate(bool immediately = false) => Set(ActivatableState.Active);

    public void Deactivate(bool immediately = false) => Set(ActivatableState.Inactive);

    private void Set(ActivatableState state)
    {
        _state.Value = state;
        ActivatableStateChangedEvent?.Invoke(this, state);
    }
}
