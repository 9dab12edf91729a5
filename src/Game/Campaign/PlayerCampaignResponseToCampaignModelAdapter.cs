/*
 * Builds a fresh CampaignModel from the server's parameters, with the caller's clock turning ages
 * into points in time.
 */
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Campaign;

/// <summary>Makes the model of the campaign map from what the server says about it.</summary>
public static class PlayerCampaignResponseToCampaignModelAdapter
{
    public static CampaignModel Convert(CampaignParameters campaign, DateTimeOffset now)
    {
        CampaignModel model = new();
        model.SetAvailableAttacks(campaign.attacks);
        model.SetCoins(campaign.coins);
        model.UpdateCities(campaign.cities.Select(city => Convert(city, now)));
        return model;
    }

    private static CityModel Convert(CityModelParameters parameters, DateTimeOffset now)
    {
        // The server sends the age of the last attack in milliseconds: 60000 becomes one minute
        // before now, and zero or less becomes null.
        CityModel city = new(parameters.id, parameters.status)
        {
            LastAttackedAt = parameters.lastAttackedAt > 0 ? now.AddMilliseconds(-parameters.lastAttackedAt) : null,
        };
        // Health is what the attacks have left: 5 with 2 attacks gives 3.
        city.SetHealth(parameters.health - parameters.numberOfAttacks);
        return city;
    }
}
