using HoardQuest.Gallery.LiveEvents;
using HoardQuest.Gallery.Rewards;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Gallery.Monetisation;

/// <summary>Offers as they stand an hour after their opening.</summary>
internal sealed class SampleOffers : IEventsOffersManager
{
    private readonly LiveList<Offer> _visible = new();

    public SampleOffers(params string[] packs)
    {
        foreach (string pack in packs)
        {
            _visible.Add(Open(pack));
        }
    }

    public ILiveList<Offer> VisibleOffers => _visible;

    public static Offer Open(string pack)
    {
        DateTimeOffset now = new(2026, 5, 4, 12, 0, 0, TimeSpan.Zero);
        var settings = SampleEvents.Read<Protocol.LiveEvents.Offers>().offers.Single(offer => offer.Id == pack);
        return new Offer(
            Gifts.Shipped,
            settings,
            new() { OfferId = pack, RepeatCount = 1, OpenTime = now.AddHours(-1).AddSeconds(-83) },
            now);
    }

    public Task<bool> CheckForNewOffers() => Task.FromResult(true);
}
