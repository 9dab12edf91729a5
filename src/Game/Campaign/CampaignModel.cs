using HoardQuest.Game.Monetisation.Sales;

namespace HoardQuest.Game.Campaign;

/// <summary>The campaign map: its cities, the taxes they hold and the attacks that the player has in hand.</summary>
public sealed class CampaignModel
{
    private readonly List<CityModel> _cities = [];

    /// <summary>The taxes before and now; also raised when nothing has changed.</summary>
    public event Action<long, long>? OnCoinsUpdatedEvent;

    public event Action<int>? OnAttacksUpdatedEvent;

    public IReadOnlyList<CityModel> Cities => _cities;

    public long Coins { get; private set; }

    public int AvailableAttacks { get; private set; }

    /// <summary>Seconds for which the map zooms when it opens.</summary>
    public float ZoomingDuration { get; private set; }

    /// <summary>Where the zoom ends, between the nearest view (0) and the farthest (1).</summary>
    public float ZoomingPercentage { get; private set; }

    public int EnemyInterval { get; private set; }

    /// <summary>The gift for a player who has no city left to attack.</summary>
    public SaleData? NoCitiesToAttackSale { get; private set; }

    /// <summary>When the next chest comes, for each quad whose last one was opened since the game was started.</summary>
    public Dictionary<int, DateTimeOffset> NextChests { get; } = [];

    public void SetCoins(long amount)
    {
        long before = Coins;
        Coins = amount;
        OnCoinsUpdatedEvent?.Invoke(before, amount);
    }

    public void SetAvailableAttacks(int amount)
    {
        AvailableAttacks = amount;
        OnAttacksUpdatedEvent?.Invoke(amount);
    }

    /// <summary>Takes over news of some cities. Those that are known stay the same objects, since the map shows them.</summary>
    public void UpdateCities(IEnumerable<CityModel> cities)
    {
        foreach (var city in cities)
        {
            if (_cities.Find(known => known.Id == city.Id) is { } known)
            {
                known.SetValue(city);
            }
            else
            {
                _cities.Add(city);
            }
        }
    }

    public void SetZoomingData(int percentage, float duration) =>
        (ZoomingPercentage, ZoomingDuration) = ((100 - percentage) / 100f, duration);

    public void SetEnemyInterval(int enemyInterval) => EnemyInterval = enemyInterval;

    public void SetNoCitiesToAttackSale(SaleData? sale) => NoCitiesToAttackSale = sale;
}
