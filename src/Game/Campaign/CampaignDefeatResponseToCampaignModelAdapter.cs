using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Campaign;

/// <summary>
/// Makes the model of the campaign map from the response to a <see cref="DefeatRequest"/>, which says when a city was attacked,
/// not how long ago.
/// </summary>
public static class CampaignDefeatResponseToCampaignModelAdapter
{
    public static CampaignModel Convert(DefeatResponse defeat, DateTimeOffset now) => PlayerCampaignResponseToCampaignModelAdapter.Convert(
        new()
        {
            attacks = defeat.attacks,
            coins = defeat.coins,
            cities =
            [
                .. defeat.cities.Select(city =>
                    city with { lastAttackedAt = city.lastAttackedAt > 0 ? defeat.currentTime - city.lastAttackedAt : 0 }),
            ],
        },
        now);
}
