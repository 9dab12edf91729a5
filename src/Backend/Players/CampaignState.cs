using System.Text.Json.Serialization;
using HoardQuest.Backend.Calls;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Backend.Players;

/// <summary>The campaign map: who holds its cities, and what the player can do there.</summary>
internal sealed class CampaignState
{
    /// <summary>Attacks won on the reels and not yet made.</summary>
    public int Attacks { get; set; }

    /// <summary>Taxes that wait for the player.</summary>
    public long Taxes { get; set; }

    /// <summary>The moment up to which taxes have been added, in milliseconds since 1970.</summary>
    public long TaxedAt { get; set; }

    /// <summary>When a city was last given the chance to riot, in milliseconds since 1970.</summary>
    public long RiotDrawnAt { get; set; }

    /// <summary>Under the number of a quad: when its next chest is there, in milliseconds since 1970.</summary>
    public Dictionary<int, long> ChestsAt { get; set; } = [];

    /// <summary>In the order of the map.</summary>
    public IReadOnlyList<CityRecord> Cities { get; set; } = [];

    /// <summary>Whether a city pays taxes and may riot.</summary>
    [JsonIgnore]
    public bool HasCalmCity => Cities.Any(city => city.Status == CityState.Player);

    [JsonIgnore]
    public bool HasRiot => Cities.Any(city => city.Status == CityState.Resistance);

    [JsonIgnore]
    public bool HasEnemy => Cities.Any(city => city.Status == CityState.Enemy);

    public static CampaignState Begin(CampaignSettings settings) => new()
    {
        Cities = [.. settings.cities.Select((_, number) => new CityRecord(number == 0 ? CityState.Enemy : CityState.Closed))],
    };

    /// <summary>The city of this number, if the map has one.</summary>
    public CityRecord? Find(long number) => number >= 0 && number < Cities.Count ? Cities[(int)number] : null;

    /// <summary>
    /// Forgets the cities that an operator has taken off the end of the map. When they return, the player's village tells which of them
    /// were conquered.
    /// </summary>
    public void ForgetBeyond(int count) => Cities = Cities.Count > count ? [.. Cities.Take(count)] : Cities;

    public void Change(int number, CityRecord city) =>
        Cities = [.. Cities.Select((standing, other) => other == number ? city : standing)];

    public CampaignParameters Describe(Call call)
    {
        var settings = call.Tuning.Settings<CampaignSettings>();
        return new()
        {
            attacks = Attacks,
            coins = Taxes,
            zoomingDuration = settings.zoomingDuration,
            zoomingPercentage = settings.zoomingPercentage,
            cities = [.. Cities.Select((city, number) => new CityModelParameters
            {
                id = number,
                status = city.Status,
                numberOfAttacks = city.Hits,
                health = city.Status == CityState.Resistance ? settings.resistanceHealth : settings.enemyHealth,
                lastAttackedAt = city.AttackedAt == 0 ? 0 : Math.Max(1, call.NowMilliseconds - city.AttackedAt),
            })],
        };
    }
}

/// <summary>A city of the map; moments are milliseconds since 1970, and 0 is never.</summary>
internal sealed record CityRecord(
    [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] CityState Status,
    [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] int Hits = 0,
    [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] long AttackedAt = 0);
