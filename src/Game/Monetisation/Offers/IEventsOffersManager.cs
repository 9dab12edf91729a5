using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Game.Monetisation.Offers;

/// <summary>Shows the packs that are offered to the player for a while.</summary>
public interface IEventsOffersManager
{
    /// <summary>The offers that the player is shown at the moment, the latest last.</summary>
    ILiveList<Offer> VisibleOffers { get; }

    /// <summary>Shows the offers that wait, and from now on new ones too, one after the other; done when the last one is closed.</summary>
    Task<bool> CheckForNewOffers();
}
