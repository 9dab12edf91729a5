using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.Monetisation.Offers;

/// <summary>Remembers which offers the player has been shown, also over a restart: nobody is asked twice, unless an offer comes back.</summary>
public sealed class SeenOffers(Preferences preferences, IRESTService restService, GameLoop loop)
{
    private const string Key = "seen_offer_";

    /// <summary>Clocks differ a little from start to start; openings of one offer lie days apart.</summary>
    private const long SameOpening = 3600;

    public bool Contains(Offer offer) => Math.Abs(preferences.GetLong(KeyOf(offer)) - EndOf(offer)) < SameOpening;

    public void Add(Offer offer)
    {
        preferences.SetLong(KeyOf(offer), EndOf(offer));
        preferences.Save();
    }

    private string KeyOf(Offer offer) => restService.KeyOfPlayer(Key + offer.Id);

    private long EndOf(Offer offer) => (loop.RealTime.GetUtcNow() + offer.TimesToNextStateLeft.CurrentValue).ToUnixTimeSeconds();
}
