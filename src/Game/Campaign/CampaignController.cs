using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Campaign;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign;

/// <summary>Runs the campaign map: where the player looks, what taps do, and the way home.</summary>
public sealed partial class CampaignController(
    MapItemsController map,
    CampaignHud hud,
    CampaignScrollCameraController camera,
    Container container,
    CampaignModel model,
    CampaignStateHolder state,
    VillageModel village,
    NewVillage newVillage,
    CampaignChestsController chests,
    IRESTService restService,
    ISyncDataManager sync,
    IWindowManagerExt windows,
    Turns turns,
    IScreensStateHolder screens,
    MemCache memory,
    ITutorialManager tutorials,
    IAnalyticsController analytics,
    IAudioManager audio,
    DynamicFrames frames,
    Preferences preferences,
    GameLoop loop,
    Log log,
    Random random) : ICampaignController, IDisposable
{
    private const int LastQuietVillage = 2;
    private const int Greetings = 5;
    private const string RiotReminderKey = "riot_reminder";
    private const string RiotLesson = "riot";

    private EnemyUnitsController? _rivals;
    private bool _cityCaptured;
    private bool _attackReseted;
    private bool _enableStartZoom;
    private bool _leavesWithTaxes;
    private Vector2 _startPlace;
    private Motion? _startRebelRoutine;

    public IReadOnlyList<CityView> Cities => map.Cities;

    public FocusRiotButtonController FocusRiotButton => hud.ButtonResist;

    // The player is kept here only while there is an attack to make.
    public bool MayLeave =>
        state.EnterPoint.Value == EnterPoint.ReadyToExit || model.AvailableAttacks == 0 || !model.Cities.Any(CanBeAttacked);

    public async Task Initialization()
    {
        frames.TargetFrameRate = DynamicFrames.Moving;
        screens.SetCurrentState(ScreenState.Campaign);
        analytics.LogAppEvent(AnalyticsAppEvent.MapOpen, ("type", state.EnterPoint.Value.ToString()));
        if (state.EnterPoint.Value == EnterPoint.UserEnter)
        {
            state.EnterPoint.Value = EnterPoint.ReadyToExit;
        }

        await UpdateCities();
        map.InstantiateCities(model.Cities);
        map.CityTapped += Tap;
        foreach (var city in model.Cities)
        {
            city.OnStateChangedEvent += React;
        }

        model.OnAttacksUpdatedEvent += ShowAttacks;
        tutorials.TutorialIsActiveChangeEvent += OnLessonChanged;
        hud.CollectAnimation.Clicked += () => CollectTaxes().Forget();
        hud.CollectAnimation.Reinit(model.Coins);
        hud.ButtonToMap.Button.Clicked += Leave;
        hud.ButtonResist.Button.Clicked += LookAtRiot;
        hud.CityCapturedCongrats.MoveIn.Clicked += Leave;
        hud.CityCapturedCongrats.Closed += GoOn;

        // No last screen means that the player hasn't left the first one yet, the slot machine.
        if (memory.LastChunk is null or { Name: ChunksSettings.SlotGame })
        {
            hud.ButtonToMap.Show(Texts.NavSlotCaption, Pictures.IconSlots);
        }

        ShowAttacks(model.AvailableAttacks);
    }

    public void BuildMap()
    {
        camera.SetFocusObjectBounds(map.Map.Bounds);
        _enableStartZoom = state.EnterPoint.Value == EnterPoint.SlotEnter;
        var city = _enableStartZoom ? FindTarget() : FindHome();
        _startPlace = city is not null && map.GetCity(city.Id) is { } view ? PlaceOf(view) : map.Map.Camera.Position;
        camera.LookAt(_startPlace);
    }

    public void ShowMap()
    {
        map.Appear();
        _rivals = container.Create<EnemyUnitsController>(map);
        _rivals.Clicked += Greet;
        if (village.Level > LastQuietVillage)
        {
            _rivals.Start();
        }

        if (_enableStartZoom)
        {
            camera.ZoomTo(_startPlace, model.ZoomingPercentage, model.ZoomingDuration).OnComplete(() => chests.Show().Forget());
        }
        else
        {
            chests.Show().Forget();
        }

        TellOfChanges().Forget();
    }

    public void LookAt(CityView city) => camera.GlideTo(city.Position);

    public void ShowCityHint(int modelId)
    {
        var view = map.GetCity(modelId)!;
        bool isOwn = view.Model.State == CityState.Player;
        if (isOwn || model.AvailableAttacks == 0)
        {
            hud.ShowHint(
                modelId,
                isOwn ? Texts.CampaignCityOwnLabel : Texts.CampaignCityEnemyLabel,
                () => camera.Camera.ToWindow(view.Position));
        }
    }

    public void Dispose()
    {
        // The game goes on without the map: the model still takes over the last news, but nothing shows it here.
        _rivals = null;
        model.OnAttacksUpdatedEvent -= ShowAttacks;
        tutorials.TutorialIsActiveChangeEvent -= OnLessonChanged;
        foreach (var city in model.Cities)
        {
            city.OnStateChangedEvent -= React;
        }

        _startRebelRoutine?.Kill();
        TellNews();
    }

    private void ShowAttacks(int amount)
    {
        hud.ShowAttacks(amount);
        ShowTargets();
        ShowWays();
    }

    // A lesson points at the city itself.
    private void ShowTargets()
    {
        bool mayAttack = model.AvailableAttacks > 0 && !IsBesieging;
        foreach (var city in map.Cities)
        {
            (city.IsTarget, city.IsMarked) = (mayAttack && CanBeAttacked(city.Model), !tutorials.TutorialIsActive);
        }
    }

    private void OnLessonChanged(ITutorialManager manager, bool isActive)
    {
        ShowTargets();
        ShowWays();
    }

    // The catapult stays at home until the village is finished. A riot needs none.
    private bool CanBeAttacked(CityModel city) =>
        city.State == CityState.Resistance || (city.State == CityState.Enemy && village.IsComplete);

    private void Greet(EnemyData unit)
    {
        if (!hud.FindAll<EnemyBubbleView>().Any(bubble => bubble.Unit == unit))
        {
            hud.Insert(0, new EnemyBubbleView(unit, new TextKey($"campaign.click.enemy.{random.Next(Greetings) + 1}"), camera.Camera));
        }
    }

    // The buttons draw the eye to what can be done next.
    private void ShowWays()
    {
        bool canCalm = model.AvailableAttacks > 0
            && map.Cities.Any(static city => city is { Model.State: CityState.Resistance, IsUnderFire: false });
        hud.ButtonResist.Enabled = canCalm;
        hud.ButtonResist.Call(canCalm);
        hud.ReminderFinder.Enabled &= canCalm;

        bool mayGo = MayLeave && !hud.CollectAnimation.CollectionStart;
        hud.ButtonToMap.Call(mayGo && !tutorials.IsPageFinished(RiotLesson));
        if (mayGo)
        {
            hud.ButtonToMap.Play();
        }
        else
        {
            hud.ButtonToMap.Stop();
        }
    }

    // In this order: a city that is about to fall, a riot, a city that was hit once, any other. The lesson on riots begins elsewhere,
    // because the player learns there that the torch leads to one.
    private CityModel? FindTarget()
    {
        var riot = Any(model.Cities.Where(static city => city.State == CityState.Resistance));
        var enemies = model.Cities.Where(static city => city.State == CityState.Enemy)
            .OrderBy(static city => city.LastAttackedAt ?? DateTimeOffset.MinValue).ThenByDescending(static city => city.Id).ToArray();
        return enemies.FirstOrDefault(city => city.Health == 1 && CanBeAttacked(city))
            ?? (tutorials.IsPageFinished(RiotLesson) ? riot : null)
            ?? enemies.FirstOrDefault(static city => city.Health == 2)
            ?? Any(enemies)
            ?? riot;
    }

    // The player's city that was left alone the longest.
    private CityModel? FindHome() =>
        model.Cities.Where(static city => city.State is CityState.Resistance or CityState.Player)
            .OrderBy(static city => city.LastAttackedAt ?? DateTimeOffset.MinValue)
            .ThenByDescending(static city => city.Id).FirstOrDefault();

    // Between city and catapult, if that stands there already.
    private Vector2 PlaceOf(CityView city) =>
        _enableStartZoom && map.GetWaypointTo(city.Model.Id).Catapult is { } catapult
            ? (city.Position + catapult.Position) / 2
            : city.Position;

    private CityModel? Any(IEnumerable<CityModel> cities)
    {
        var all = cities.ToArray();
        return all.Length > 0 ? all[random.Next(all.Length)] : null;
    }

    private async Task TellOfChanges()
    {
        if (_attackReseted && model.Cities.FirstOrDefault(static city => city.State == CityState.Enemy) is { } mended)
        {
            IWindow news;
            using (turns.TakeNow())
            {
                news = windows.Show(new VillageRepairedMessageWindow(mended.Id), container);
            }

            await news.Closed();
        }

        if (map.Exists)
        {
            RemindOfRiot();
        }
    }

    private void RemindOfRiot()
    {
        // The first riot is explained by its lesson, which needs an attack in hand.
        if (model.AvailableAttacks > 0 && !tutorials.IsPageFinished(RiotLesson))
        {
            return;
        }

        var now = loop.RealTime.GetUtcNow();
        bool isDue = !DateTimeOffset.TryParse(
                preferences.GetString(RiotReminderKey), System.Globalization.CultureInfo.InvariantCulture, out var last)
            || (now - last).Duration() >= TimeSpan.FromDays(1);
        if (isDue && map.Cities.FirstOrDefault(static city => city.Model.State == CityState.Resistance) is { } city)
        {
            preferences.SetString(RiotReminderKey, now.ToString("O", System.Globalization.CultureInfo.InvariantCulture));
            hud.MessageView.Show(
                Texts.CampaignRiot,
                () => hud.ReminderFinder.Enabled = hud.ButtonResist.Enabled && !tutorials.TutorialIsActive,
                city);
        }
    }

    private void LookAtRiot()
    {
        hud.ReminderFinder.Enabled = false;
        if (hud.CollectAnimation.CollectionStart)
        {
            return;
        }

        var riots = model.Cities.Where(static city => city.State == CityState.Resistance).ToArray();
        var wanted = riots.FirstOrDefault(city => city.Id == FocusRiotButton.TargetCity);
        if (wanted is null && FocusRiotButton.TargetCity is { } id)
        {
            log.Error($"There is no city with id {id} who's state is {CityState.Resistance}.");
        }

        if ((wanted ?? Any(riots)) is { } city)
        {
            LookAt(map.GetCity(city.Id)!);
            ShowCityHint(city.Id);
        }
    }

    private void Leave()
    {
        // Taxes that are being collected arrive first. Then the player leaves.
        _leavesWithTaxes = hud.CollectAnimation.CollectionStart;
        if (_leavesWithTaxes || _waitForAction)
        {
            return;
        }

        TellNews();
        if (!MayLeave)
        {
            hud.MessageView.Show(Texts.CampaignAttackMessage);
            return;
        }

        state.State = _cityCaptured ? CampaignExitState.CityCaptured : CampaignExitState.Default;
        state.EnterPoint.Value = EnterPoint.ReadyToExit;
        container.Resolve<CampaignEntrance>().GoHome();
    }
}
