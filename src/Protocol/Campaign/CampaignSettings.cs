using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Campaign;

/// <summary>The cities, their defence, riots and taxes.</summary>
public sealed record CampaignSettings : ISettings
{
    public static string Name => "campaign";

    public int enemyHealth { get; init; }

    /// <summary>Seconds.</summary>
    public int enemyInterval { get; init; }

    public int resistanceHealth { get; init; }
    public long coinsPerCity { get; init; }

    /// <summary>Seconds.</summary>
    public int coinsInterval { get; init; }

    /// <summary>Seconds.</summary>
    public int resistanceInterval { get; init; }

    public int resistancePercent { get; init; }

    /// <summary>In the order of the map.</summary>
    public IReadOnlyList<CampaignCitySettings> cities { get; init => field = value ?? []; } = [];

    /// <summary>Seconds.</summary>
    public float zoomingDuration { get; init; }

    public int zoomingPercentage { get; init; }
    public int unlockedCitiesLimit { get; init; }

    /// <summary>Seconds.</summary>
    public int chestCoolDown { get; init; }
}

/// <summary>What the conquest of a city opens.</summary>
public sealed record CampaignCitySettings
{
    public IReadOnlyList<int> unlockCities { get; init => field = value ?? []; } = [];
    public IReadOnlyList<int> unlockCollections { get; init => field = value ?? []; } = [];
}
