using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.LiveEvents;

/// <summary>Shows the offers of the live events.</summary>
public interface IEventsOffersManager
{
    /// <summary>Shows the offers that wait, one after the other; done when the last one is closed.</summary>
    Task<bool> CheckForNewOffers();
}

/// <summary>The server makes no offers yet, so none ever waits.</summary>
public sealed class EventsOffersManager : IEventsOffersManager
{
    public Task<bool> CheckForNewOffers() => Task.FromResult(true);
}

/// <summary>Holds offers back while it is active, as during a spin.</summary>
public sealed class EventsOffersBlocker : IActivatable
{
    public event ActivatableStateChangedHandler? ActivatableStateChangedEvent;

    public ActivatableState ActivatableState { get; private set; }

    public void Activate(bool immediately = false) => Set(ActivatableState.Active);

    public void Deactivate(bool immediately = false) => Set(ActivatableState.Inactive);

    private void Set(ActivatableState state)
    {
        if (ActivatableState == state)
        {
            return;
        }

        ActivatableState = state;
        ActivatableStateChangedEvent?.Invoke(this, state);
    }
}
