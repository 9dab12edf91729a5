using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Backend.Campaign;

/// <summary>Brings the campaign map up to date: taxes, riots, and walls that mend with time.</summary>
internal static class CampaignClock
{
    private const long Second = 1000;
    private const int SecondsInHour = 3600;

    public static void Advance(Player player)
    {
        var settings = player.Settings<CampaignSettings>();
        BringTaxes(player, settings);
        BringRiots(player, settings);
    }

    /// <summary>Mends the cities that were hit and then left alone.</summary>
    /// <returns>Whether there were any.</returns>
    public static bool MendWalls(Player player)
    {
        var campaign = player.State.Campaign;
        long forgotten = player.Call.NowMilliseconds - player.Settings<CampaignSettings>().enemyInterval * Second;
        bool isMended = false;
        for (int number = 0; number < campaign.Cities.Count; number++)
        {
            var city = campaign.Cities[number];
            if (city is { Status: CityState.Enemy, Hits: > 0 } && city.AttackedAt < forgotten)
            {
                campaign.Change(number, city with { Hits = 0 });
                isMended = true;
            }
        }

        return isMended;
    }

    /// <summary>When there will be taxes, or have been since; null while some wait already, or no city pays any.</summary>
    public static DateTimeOffset? NextTaxesAt(Player player)
    {
        var campaign = player.State.Campaign;
        return campaign.Taxes == 0 && campaign.TaxedAt > 0 && campaign.HasCalmCity
            ? DateTimeOffset.FromUnixTimeMilliseconds(campaign.TaxedAt + player.Settings<CampaignSettings>().coinsInterval * Second)
            : null;
    }

    /// <summary>Seconds until a city may riot again; 0 while none can.</summary>
    public static long TimeToRiot(Player player)
    {
        var campaign = player.State.Campaign;
        long due = campaign.RiotDrawnAt + player.Settings<CampaignSettings>().resistanceInterval * Second;
        return CanRiot(player) ? Math.Max(1, (due - player.Call.NowMilliseconds) / Second) : 0;
    }

    public static bool CanRiot(Player player)
    {
        var campaign = player.State.Campaign;
        return campaign.HasCalmCity
            && campaign.Cities.Count(city => city.Status == CityState.Resistance) < player.Call.Tuning.Server.Campaign.RiotsAtOnce;
    }

    // A conquest may have brought more taxes than time alone would. They stay.
    private static void BringTaxes(Player player, CampaignSettings settings)
    {
        var campaign = player.State.Campaign;
        long perStep = settings.coinsPerCity * campaign.Cities.Count(city => city.Status == CityState.Player);
        long steps = Steps(player, campaign.TaxedAt, settings.coinsInterval, out long taxedAt);
        long most = perStep * player.Call.Tuning.Server.Campaign.TaxCapHours * SecondsInHour / settings.coinsInterval;
        campaign.TaxedAt = taxedAt;
        campaign.Taxes = Math.Max(campaign.Taxes, Math.Min(campaign.Taxes + perStep * steps, most));
    }

    private static void BringRiots(Player player, CampaignSettings settings)
    {
        var campaign = player.State.Campaign;
        long steps = Steps(player, campaign.RiotDrawnAt, settings.resistanceInterval, out long drawnAt);
        campaign.RiotDrawnAt = drawnAt;
        for (; steps > 0 && CanRiot(player); steps--)
        {
            if (player.Call.Random.Succeeds(settings.resistancePercent))
            {
                int[] own =
                    [.. Enumerable.Range(0, campaign.Cities.Count).Where(number => campaign.Cities[number].Status == CityState.Player)];
                int rising = own[player.Call.Random.Next(own.Length)];
                campaign.Change(rising, campaign.Cities[rising] with { Status = CityState.Resistance, Hits = 0 });
            }
        }
    }

    // Time counts only while the player holds a city. The count begins anew when the clock was set back.
    private static long Steps(Player player, long since, int interval, out long until)
    {
        long now = player.Call.NowMilliseconds;
        bool hasCity = player.State.Campaign.HasCalmCity;
        if (since == 0 || since > now || !hasCity)
        {
            until = hasCity ? now : 0;
            return 0;
        }

        long steps = (now - since) / (interval * Second);
        until = since + steps * interval * Second;
        return steps;
    }
}
