using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Monetisation.Sales;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Village;

/// <summary>The buildings that an ad may pay for now, if there are any.</summary>
public readonly record struct VillageChangesData(HouseBonus? CurrentCheapestForUpgradeAds, HouseBonus? CurrentCheapestForFixAds);

/// <summary>A village with its five buildings: the player's own, or a visited one.</summary>
public sealed class VillageModel : IVillageModel
{
    private readonly ReactiveProperty<bool> _showedCongrats = new();
    private readonly Subject<VillageChangesData> _onVillageUpdated = new();
    private readonly List<string> _skins = [];
    private OrderedDictionary<HouseBonus, HouseModel> _houseModels = [];
    [Inject(Optional = true)] private readonly IAnalyticsController? _analytics;
    [Inject(Optional = true)] private readonly BuildingAds? _ads;
    private IDisposable? _houses;

    public event Action<int>? OnLevelUpdateEvent;

    public event Action<int>? OnGuardsUpdatedEvent;

    /// <summary>In the order town hall, home, marketplace, statue, wall.</summary>
    public IReadOnlyDictionary<HouseBonus, HouseModel> HouseModels => _houseModels;

    /// <summary>Whether everything is built, though some of it may need a repair.</summary>
    public bool IsBuilt => _houseModels.Values.All(static house => house.IsBuilt);

    /// <summary>Whether everything is built and whole, so that its player may besiege a city.</summary>
    public bool IsComplete => _houseModels.Values.All(static house => house.IsComplete.CurrentValue);

    /// <summary>How many shields protect the village.</summary>
    public int Guards { get; private set; }

    public int Level { get; private set; }

    public string Skin { get; private set; } = "";

    /// <summary>The architecture of all villages, in the order of their levels.</summary>
    public IReadOnlyList<string> Skins => _skins;

    public ReadOnlyReactiveProperty<bool> ShowedCongrats => _showedCongrats;

    /// <summary>What is offered to a player who can't pay for a building.</summary>
    public SaleData? NotEnoughCoinsSale { get; private set; }

    /// <summary>The places of the village that is on screen, also while that is somebody else's.</summary>
    public IReadOnlyList<HouseContainerController> ContainerControllers { get; private set; } = [];

    /// <summary>The building whose next stage an ad may pay for.</summary>
    public HouseBonus? CurrentCheapestForUpgradeAds => _ads?.FindUpgrade(this)?.Bonus;

    /// <summary>The building whose repair an ad may pay for.</summary>
    public HouseBonus? CurrentCheapestForFixAds => _ads?.FindFix(this)?.Bonus;

    /// <summary>A building has changed, or all have been replaced.</summary>
    public Observable<VillageChangesData> OnVillageUpdated => _onVillageUpdated;

    public void SetHouseModels(IEnumerable<HouseModel> houses)
    {
        _houses?.Dispose();
        _houseModels = new(houses.Select(house => KeyValuePair.Create(house.Bonus, house)));
        TellChange();
        _houses = _houseModels.Values.Select(house => house.IsChanged).Merge().Subscribe(_ => TellChange());
    }

    /// <summary>
    /// Takes over how the server sees the buildings. One that waits for an answer of its own is left alone, unless this is that answer.
    /// </summary>
    public void UpdateHouseModels(IReadOnlyDictionary<HouseBonus, HouseModel> houses, HouseBonus? answered = null)
    {
        foreach (var (bonus, house) in _houseModels)
        {
            bool isAnswered = bonus == answered;
            if (house.Status.CurrentValue == HouseStatus.WaitOk && !isAnswered)
            {
                continue;
            }

            if (house.CopyFrom(houses[bonus]) || isAnswered)
            {
                house.Change();
            }
        }
    }

    /// <summary>Keeps the first list that it is given.</summary>
    public void SetSkins(IEnumerable<string> skins)
    {
        if (_skins.Count == 0)
        {
            _skins.AddRange(skins);
        }
    }

    /// <summary>The player has come to another village.</summary>
    public void SetSkin(int level)
    {
        string skin = _skins[level];
        if (level != Level && _analytics is not null)
        {
            _analytics.LogAppEvent(AnalyticsAppEvent.UserCityLevel, ("value", level));
            _analytics.LogAppEvent(
                AnalyticsAppEvent.ZAppsFlyerEvent, ("name", string.Create(CultureInfo.InvariantCulture, $"level_{level + 1}")));
        }

        (Level, Skin) = (level, skin);
        OnLevelUpdateEvent?.Invoke(level);
    }

    public void SetGuards(int guards)
    {
        Guards = guards;
        OnGuardsUpdatedEvent?.Invoke(guards);
    }

    public void SetShowedCongrats(bool value) => _showedCongrats.Value = value;

    public void SetCoinsNotEnoughSale(SaleData sale) => NotEnoughCoinsSale = sale;

    public void SetHouseContainerControllers(IReadOnlyList<HouseContainerController> controllers) => ContainerControllers = controllers;

    /// <summary>Sets the level that the village is loaded with. No event is raised, and nothing goes to analytics.</summary>
    internal void Begin(int level) => (Level, Skin) = (level, _skins[level]);

    private void TellChange() => _onVillageUpdated.OnNext(new(CurrentCheapestForUpgradeAds, CurrentCheapestForFixAds));
}
