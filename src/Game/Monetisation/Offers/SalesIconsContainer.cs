using HoardQuest.Engine.Injection;
using HoardQuest.Game.LiveEvents.Icons;

namespace HoardQuest.Game.Monetisation.Offers;

/// <summary>An icon for each offer that the player can have now.</summary>
public sealed class SalesIconsContainer() : IconsContainer(isOnRight: true)
{
    [Inject] private readonly IEventsOffersManager _eventsOffersManager = null!;

    protected override void Created() => Follow(
        _eventsOffersManager.VisibleOffers, static offer => OfferLook.Find(offer.Id) is { } look ? new SaleIconView(offer, look) : null);
}
