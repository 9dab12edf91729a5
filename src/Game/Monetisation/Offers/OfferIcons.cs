/*
 * Keeps an icon in the given place for each visible offer that has a look. The manager's list
 * calls Add and Remove, which share a dictionary from offer to icon.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.LiveEvents.Icons;
using HoardQuest.Game.Rewards;
using R3;

namespace HoardQuest.Game.Monetisation.Offers;

/// <summary>An icon for each offer that the player can have now.</summary>
internal static class OfferIcons
{
    public static void Fill(LiveIcons place, Container container)
    {
        Dictionary<Offer, LiveIcon> icons = [];
        container.Resolve<IEventsOffersManager>().VisibleOffers.Follow(Add, Remove).AddTo(place.Lifetime);

        void Add(Offer offer)
        {
            if (OfferLook.Find(offer.Id) is { } look)
            {
                LiveIcon icon = new(look.Icon, () => new SaleWindow(offer, look), offer.TimeLeft);
                // This hides the icon at once when the offer closes, while the manager's list
                // follows only after its debounce.
                offer.IsOpened.Subscribe(isOpened => icon.Enabled = isOpened).AddTo(icon.Lifetime);
                place.AddOffer(icons[offer] = icon);
            }
        }

        void Remove(Offer offer)
        {
            // An offer without a look never got an icon, so there may be nothing to remove.
            if (icons.Remove(offer, out var icon))
            {
                place.Remove(icon);
            }
        }
    }
}
