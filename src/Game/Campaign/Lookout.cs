using HoardQuest.Engine.Storage;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.TutorialPages.Campaign;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Campaign;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign;

/// <summary>Chooses what the player sees of the map: first a city to attack or one of their own, and later the riots.</summary>
public sealed class Lookout(
    MapItemsController map, CampaignHud hud, CampaignScrollCameraController camera, CampaignModel model, CampaignStateHolder state,
    ITutorialManager tutorials, Random random, Log log)
{
    private Vector2? _target;

    /// <summary>Looks at the first city, from far away.</summary>
    public void Begin()
    {
        camera.SetFocusObjectBounds(map.Map.Bounds);
        if (state.EnterPoint.Value == EnterPoint.SlotEnter)
        {
            _target = FindTarget() is { } city ? PlaceOf(city) : map.Map.Camera.Position;
        }

        camera.LookAt(_target ?? Find(CityState.Resistance, CityState.Player).FirstOrDefault()?.Position ?? map.Map.Camera.Position);
    }

    /// <summary>Goes nearer, if there is something to attack.</summary>
    public Task ZoomIn() => _target is { } place
        ? AsyncHelper.WaitEndTween(camera.ZoomTo(place, model.ZoomingPercentage, model.ZoomingDuration))
        : Task.CompletedTask;

    /// <summary>Shows the riot that the torch leads to.</summary>
    public void FindRiot()
    {
        hud.ReminderFinder.Enabled = false;
        if (hud.CollectAnimation.CollectionStart)
        {
            return;
        }

        var riots = Find(CityState.Resistance);
        var wanted = Array.Find(riots, city => city.Model.Id == hud.ButtonResist.TargetCity);
        if (wanted is null && hud.ButtonResist.TargetCity is { } id)
        {
            log.Error($"There is no city with id {id} who's state is {CityState.Resistance}.");
        }

        if ((wanted ?? Any(riots)) is { } riot)
        {
            GoTo(riot);
        }
    }

    public void GoTo(CityView city) => camera.GlideTo(city.Position);

    // In this order: a city that is about to fall, a riot, a city that was hit once, any other. The lesson on riots begins elsewhere,
    // because the player learns there that the torch leads to one.
    private CityView? FindTarget()
    {
        var riot = Any(Find(CityState.Resistance));
        var enemies = Find(CityState.Enemy);
        return Array.Find(enemies, static city => city.Model.Health == 1)
            ?? (tutorials.IsPageFinished(RiotTutorialPage.TutorialPageKey) ? riot : null)
            ?? Array.Find(enemies, static city => city.Model.Health == 2)
            ?? Any(enemies)
            ?? riot;
    }

    // Between city and catapult, if that stands there already.
    private Vector2 PlaceOf(CityView city) =>
        map.GetWaypointTo(city.Model.Id).Catapult is { } catapult ? (city.Position + catapult.Position) / 2 : city.Position;

    // Those that were left alone the longest come first.
    private CityView[] Find(params CityState[] states) =>
    [
        .. map.Cities.Where(city => states.Contains(city.Model.State))
            .OrderBy(static city => city.Model.LastAttackedAt ?? DateTimeOffset.MinValue)
            .ThenByDescending(static city => city.Model.Id),
    ];

    private CityView? Any(CityView[] cities) => cities.Length > 0 ? cities[random.Next(cities.Length)] : null;
}
