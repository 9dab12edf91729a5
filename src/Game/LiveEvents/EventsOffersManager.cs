using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Game.LiveEvents;

/// <summary>Shows the offers of the live events.</summary>
public interface IEventsOffersManager
{
    /// <summary>The offers that the player is shown at the moment, in the order in which they came.</summary>
    ILiveList<Offer> VisibleOffers { get; }

    /// <summary>Shows the offers that wait, one after the other; done when the last one is closed.</summary>
    Task<bool> CheckForNewOffers();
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
