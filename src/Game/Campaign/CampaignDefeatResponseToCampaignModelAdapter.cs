using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Campaign;

/// <summary>
/// Makes the campaign map of what the server says after a riot. Here it tells the moment of an attack, not how long ago it was.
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
