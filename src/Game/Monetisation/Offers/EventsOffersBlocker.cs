/*
 * Keeps a single active or inactive state and reports its changes, so that EventsOffersManager can
 * put off its updates and catch up later.
 */
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Monetisation.Offers;

/// <summary>Holds offers back while it is active, as during a spin.</summary>
public sealed class EventsOffersBlocker : IActivatable
{
    public event ActivatableStateChangedHandler? ActivatableStateChangedEvent;

    public ActivatableState ActivatableState { get; private set; }

    public void Activate(bool immediately = false) => Set(ActivatableState.Active);

    public void Deactivate(bool immediately = false) => Set(ActivatableState.Inactive);

    private void Set(ActivatableState state)
    {
        // Calls aren't counted: after two Activate calls, one Deactivate is enough, and a repeated
        // call raises no event.
        if (ActivatableState == state)
        {
            return;
        }

        ActivatableState = state;
        ActivatableStateChangedEvent?.Invoke(this, state);
    }
}
