using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Widgets;
using HoardQuest.Protocol.Campaign;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>The land of the campaign: from the ground up its roads, borders, cities and catapults, and the fog over the rest.</summary>
public sealed class MapItemsController : Node
{
    private const float TrembleTime = 0.35f;
    private const float AsideTime = 0.4f;

    private readonly BordersController _borders;
    private readonly Node _roads = new();
    private readonly Node _cityLayer = new();
    private readonly Node _signs = new() { Alpha = 0 };
    private readonly FoWCameraController _fog;
    private readonly Node _aboveFog = new();
    private readonly SkyView _sky;
    private readonly Dictionary<int, WaypointController> _siegeRoads = [];
    private readonly List<CityView> _cities = [];
    private readonly Picture _home = new(Pictures.CampaignHome);
    private readonly CitySigns _homeSigns = new("village.name.0");
    [Inject] private readonly PictureStore _pictures = null!;
    [Inject] private readonly Random _random = null!;
    [Inject] private readonly Log _log = null!;

    public MapItemsController(CampaignMap map, Camera camera)
    {
        Map = map;
        _borders = new BordersController(map);
        _fog = new FoWCameraController(camera, map);
        _sky = new SkyView(camera, map.Clouds);
        Children =
        [
            new Picture(Pictures.CampaignGround)
            {
                Size = map.Size + new Vector2(0, FoWCameraController.Beyond), Y = -FoWCameraController.Beyond / 2,
            },
            _roads,
            _borders,
            _cityLayer,
            ChestsContainer,
            Units,
            _fog,
            _aboveFog,
            _sky,
            _signs,
        ];
    }

    public CampaignMap Map { get; }

    /// <summary>Where catapults drive and stones fly.</summary>
    public Node Units { get; } = new();

    public Node ChestsContainer { get; } = new();

    public IReadOnlyList<CityView> Cities => _cities;

    public CityView? GetCity(int id) => _cities.Find(city => city.Model.Id == id);

    public WaypointController GetWaypointTo(int cityId) => _siegeRoads[cityId];

    /// <summary>The area of a siege: the city up to its hearts, and the catapult or, until it sets out, its starting place.</summary>
    public Bounds SiegeOf(CityView city)
    {
        var road = GetWaypointTo(city.Model.Id);
        var other = road.Catapult is { } catapult && (catapult.IsMoving || road.PreparedToAttack)
            ? catapult.Area
            : AreaOf(GetCity(city.Model.Id - 1) ?? (Node)_home);
        return (AreaOf(city) with { Top = city.Y + CitySigns.SiegeTop }).With(other);
    }

    /// <summary>Hides names, pins, chests and clouds while a city is besieged; null brings them back.</summary>
    public void StepAside(CityView? besieged)
    {
        bool isAside = besieged is not null;
        _sky.Clear(isAside);
        ChestsContainer.Touchable = !isAside;
        ChestsContainer.FadeTo(isAside ? 0 : 1, AsideTime).OwnedBy(ChestsContainer);
        _homeSigns.StepAside(isAside, false);
        foreach (var city in _cities)
        {
            city.Signs.StepAside(isAside, city == besieged);
        }
    }

    /// <summary>Puts up all cities as they stand. Those that the map has no place for are left out.</summary>
    public void InstantiateCities(IEnumerable<CityModel> cities)
    {
        AddHome();
        foreach (var model in cities)
        {
            if (Map.Cities.FirstOrDefault(city => city.CityID == model.Id) is { } place)
            {
                PutUp(new CityView(model, place, Map.Geometry));
            }
            else
            {
                _log.Info("City is not configured");
            }
        }
    }

    /// <summary>Loads the pictures of all open cities, so that they are there when the map comes into sight.</summary>
    public async Task LoadCities()
    {
        using var errand = GameLoop.Current.Errand();
        await _pictures.Load(
            _cityLayer.FindAll<Picture>().Where(static picture => picture.IsOn).Select(picture => _pictures.Get(picture.Id)));
    }

    /// <summary>Shakes the map after a stone has landed.</summary>
    public void Tremble() =>
        Motions.Shake(TrembleTime, new Vector3(10, 18, 0), swing => Position = new Vector2(swing.X, swing.Y), _random, vibrato: 22)
            .OwnedBy(this);

    /// <summary>Blows the fog away round a city that has just opened.</summary>
    public void Reveal(CityView city) => _fog.Blow(city.Spot.Masks);

    /// <summary>Blows the fog away from all open cities, now that the map is seen. Their names come out of it, too.</summary>
    public void Appear()
    {
        _fog.StartAppear();
        _signs.FadeTo(1, FoWCameraController.BlowTime, from: 0).OwnedBy(this);
    }

    public void OpenBorders(int cityId) => _borders.OpenCity(cityId);

    private static Bounds AreaOf(Node city) =>
        new(city.X - (city.Width / 2), city.Y - (city.Height / 2), city.X + (city.Width / 2), city.Y + (city.Height / 2));

    // The first village is no city, but the road begins there.
    private void AddHome()
    {
        var place = Map.Home + Map.Geometry.Offset;
        (_home.Position, _home.Size) = (place, new Vector2(Map.Geometry.CitySize * CampaignMap.Unit));
        _cityLayer.Add(_home);
        _homeSigns.Position = place;
        _signs.Add(_homeSigns).Show(CityState.Player, 0);
    }

    private void PutUp(CityView city)
    {
        _cities.Add(city);
        _signs.Add(city.Signs);
        _cityLayer.Add(city);
        _aboveFog.Add(city.Closed);
        var road = new WaypointController(
            city.Spot,
            Map.Waypoints.First(road => road.CityID == city.Model.Id),
            [.. Map.Rafts.Where(raft => raft.CityID == city.Model.Id)],
            Map.Road);
        _siegeRoads.Add(city.Model.Id, road);
        _roads.Add(road.View);
        if (city.Model.State != CityState.Closed)
        {
            _fog.Clear(city.Spot.Masks);
        }

        if (city.Model.State is CityState.Player or CityState.Resistance)
        {
            road.Finish();
            _borders.OpenCity(city.Model.Id);
        }
        else if (city.Model is { State: CityState.Enemy, Health: 1 or 2 })
        {
            road.Resume(Units, city.Position);
        }
    }
}
