using HoardQuest.Engine.Storage;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.Monetisation.Offers;

/// <summary>
/// Remembers which offers the player has been shown, also over a restart: nobody is asked twice, unless an offer comes back.
/// </summary>
public sealed class SeenOffers(Preferences preferences, IRESTService restService)
{
    private const string Key = "seen_offer_";

    /// <summary>In seconds. Setting the clock moves the end of an opening a little; two openings of one offer lie days apart.</summary>
    private const long SameOpening = 3600;

    public bool Contains(Offer offer) => Math.Abs(preferences.GetLong(KeyOf(offer)) - offer.ClosesAt.ToUnixTimeSeconds()) < SameOpening;

    public void Add(Offer offer)
    {
        preferences.SetLong(KeyOf(offer), offer.ClosesAt.ToUnixTimeSeconds());
        preferences.Save();
    }

    private string KeyOf(Offer offer) => restService.KeyOfPlayer(Key + offer.Id);
}
