using HoardQuest.Game.LiveEvents.Icons;
using HoardQuest.Game.Rewards;
using R3;

namespace HoardQuest.Game.Monetisation.Offers;

/// <summary>The icon of an offer. It hides while the offer is closed.</summary>
public sealed class SaleIconView : LiveIcon
{
    public SaleIconView(Offer offer, OfferLook look)
        : base(look.Icon, () => new SaleWindow(offer, look), offer.TimeLeft) =>
        offer.IsOpened.Subscribe(isOpened => Enabled = isOpened).AddTo(Lifetime);
}
