using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Campaign;

/// <summary>The campaign map when the game starts.</summary>
public sealed record GenerateRebelsAndTaxesResponse : IResponse
{
    public bool successful { get; init; }
    public CampaignParameters campaign { get; init => field = value ?? new(); } = new();
    public float zoomingDuration { get; init; }
    public int zoomingPercentage { get; init; }
    public int enemyInterval { get; init; }

    /// <summary>Milliseconds since 1970.</summary>
    public long currentTime { get; init; }
}

/// <summary>The cities of the map, the taxes they hold, and the attacks in hand.</summary>
public sealed record CampaignParameters : IResponse
{
    public int energy { get; init; }
    public long coins { get; init; }
    public int attacks { get; init; }

    /// <summary>Seconds.</summary>
    public float zoomingDuration { get; init; }

    public int zoomingPercentage { get; init; }

    /// <summary>All of them: a city's id is its place in the list.</summary>
    public IReadOnlyList<CityModelParameters> cities { get; init => field = value ?? []; } = [];
}

/// <summary>A city of the map.</summary>
public sealed record CityModelParameters
{
    public int id { get; init; }

    /// <summary>
    /// Milliseconds since the last attack, 0 for none. In a <see cref="DefeatResponse"/>, the attack's time in milliseconds since 1970.
    /// </summary>
    public long lastAttackedAt { get; init; }

    public long lastGeneratedGoldAt { get; init; }
    public string name { get; init => field = value ?? ""; } = "";
    public int numberOfAttacks { get; init; }
    public int health { get; init; }
    public CityState status { get; init; }
}

/// <summary>Who holds a city.</summary>
[JsonConverter(typeof(EnumByNumber<CityState>))]
public enum CityState
{
    Closed = 0,
    Enemy = 1,
    Resistance = 2,
    Player = 3,
}
