/*
 * Takes in the game's events and chooses a route for each by where its value stands in
 * AnalyticsAppEvent. Construct hooks up the sources that live as long as the game: start, consent,
 * window focus and a ping every minute. Initialize is for each player and renews what depends on
 * him, the payer state and the watch on the raid tutorial. Both end in LogAppEvent, which picks
 * the route, and Send then turns name and parameters into an event for the services.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Game.Tutorials;
using R3;

namespace HoardQuest.Game.App.Reports;

/// <summary>Passes every event of the game on to the services that it is for. Most get events from production builds only.</summary>
public sealed class ZAnalyticsController(
    Container container,
    ProjectBuildSettings buildSettings,
    Preferences preferences,
    ZInitializationPipeline pipeline,
    ZPolicyGuard policyGuard,
    IWindowEvents window,
    Log log,
    ZLog zLog) : IAnalyticsController, IDisposable
{
    private const string InstalledKey = "_ANALYTICS_INSTALLED";

    private static readonly TimeSpan PingPause = TimeSpan.FromMinutes(1);

    // Sent every minute while the player plays, so it is made only once and leaves no garbage.
    private static readonly (string Name, object? Value)[] Ping = [(ZAnalyticsEventConstants.NameField, ZAnalyticsEventNames.Ping)];

    private readonly ZAppsFlyerAnalyticsController _appsFlyer = container.Create<ZAppsFlyerAnalyticsController>();
    private readonly OrbisAnalyticsController _orbis = container.Create<OrbisAnalyticsController>();
    private readonly AnalyticsEventFactory _factory = container.Create<AnalyticsEventFactory>();
    private readonly CompositeDisposable _disposables = [];
    /// <summary>
    /// Holds one watch at a time: assigning a new one disposes the one before, so repeated calls of
    /// Initialize cannot report the same tutorial twice.
    /// </summary>
    private readonly SerialDisposable _tutorialWatch = new();

    public void Construct()
    {
        pipeline.OnInitializationFinished += () => Log(AnalyticsAppEvent.ZLaunch, ZAnalyticsEventNames.Launch);
        // The key is stored before the event goes out, so a failure while sending cannot make the
        // same installation count again at the next start.
        if (!preferences.HasKey(InstalledKey))
        {
            preferences.SetInt(InstalledKey, 1);
            preferences.Save();
            Log(AnalyticsAppEvent.ZLaunch, ZAnalyticsEventNames.Installation);
        }

        policyGuard.OnGDPRPopupShowed += () => Log(AnalyticsAppEvent.ZLaunch, ZAnalyticsEventNames.GdprDisplayed);
        policyGuard.OnGDPRPopupClosed += LogConsent;
        window.Minimised += () => OnAppFocus(false);
        window.Restored += () => OnAppFocus(true);
        // The zero delay sends the first ping at once; the others follow a minute apart.
        Observable.Timer(TimeSpan.Zero, PingPause)
            .Subscribe(_ => LogAppEvent(AnalyticsAppEvent.ZFocus, Ping))
            .AddTo(_disposables);
        _tutorialWatch.AddTo(_disposables);
    }

    /// <summary>
    /// Parameters may be walked through twice, once for the log and once in Send, so pass a
    /// sequence that gives the same items each time.
    /// </summary>
    public void LogAppEvent(AnalyticsAppEvent logEventName, params IEnumerable<(string Name, object? Value)> parameters)
    {
        if (buildSettings.LogsEvents)
        {
            var told = parameters.Select(static p => string.Create(CultureInfo.InvariantCulture, $"{p.Name}={p.Value}"));
            log.Info($"[Analytics]: {logEventName} {string.Join(' ', told)}");
        }

        // The route hangs on the order of the enum's members, so moving one can change who
        // receives it. Values after ZReceivedGoods go to AppMetricaAnalyticsController, without
        // their parameters and in every build, provided the container has one. Values from ZLaunch
        // up to and including ZReceivedGoods go to Send, on the production server only. Values
        // before ZLaunch get no further than the log.
        if (logEventName > AnalyticsAppEvent.ZReceivedGoods)
        {
            if (container.TryResolve<AppMetricaAnalyticsController>(out var onboarding))
            {
                onboarding.LogAppEvent(logEventName);
            }
        }
        else if (logEventName >= AnalyticsAppEvent.ZLaunch && buildSettings.UseProductionServer)
        {
            Send(logEventName, parameters);
        }
    }

    /// <summary>Starts over for the player whose game is being loaded.</summary>
    public void Initialize()
    {
        // Reads the payer state again, so that a first payment is judged against the player now
        // loaded.
        _appsFlyer.Initialize();
        // A finished page puts null in place of the watch, so a player who is past the tutorial
        // does not report it again. Otherwise each change of the tutorial's activity asks whether
        // the page is finished by now, and the first yes sends the event and ends the watch.
        var tutorialManager = container.Resolve<ITutorialManager>();

        // Waits for the page to end, not for its record: when another player signs in, their records are loaded before this method is
        // called again.
        _tutorialWatch.Disposable = tutorialManager.IsPageFinished(RaidTutorialPage.TutorialPageKey)
            ? null
            : Observable.FromEvent<TutorialIsActiveHandler, bool>(
                    static react => (_, isActive) => react(isActive),
                    react => tutorialManager.TutorialIsActiveChangeEvent += react,
                    react => tutorialManager.TutorialIsActiveChangeEvent -= react)
                .Where(_ => tutorialManager.IsPageFinished(RaidTutorialPage.TutorialPageKey)).Take(1)
                .Subscribe(_ => Log(AnalyticsAppEvent.ZAppsFlyerEvent, ZAnalyticsEventNames.TutorialCompleted));
    }

    public void Dispose() => _disposables.Dispose();

    private void OnAppFocus(bool focusStatus) =>
        Log(AnalyticsAppEvent.ZFocus, focusStatus ? ZAnalyticsEventNames.Focus : ZAnalyticsEventNames.FocusLost);

    /// <summary>
    /// A refusal sends no event; acceptance is the one answer that is reported.
    /// </summary>
    private void LogConsent(bool isAccepted)
    {
        if (isAccepted)
        {
            Log(AnalyticsAppEvent.ZLaunch, ZAnalyticsEventNames.GdprAccepted);
        }
    }

    private void Log(AnalyticsAppEvent logEventName, string name) => LogAppEvent(logEventName, (ZAnalyticsEventConstants.NameField, name));

    private void Send(AnalyticsAppEvent logEventName, IEnumerable<(string Name, object? Value)> parameters)
    {
        // Two parameters with the same name make ToDictionary throw, so names must be unique
        // within one event.
        var given = parameters.ToDictionary(static parameter => parameter.Name, static parameter => parameter.Value);
        string? name = given.GetValueOrDefault(ZAnalyticsEventConstants.NameField) as string;
        // Here the name alone makes the event: other parameters are dropped, and it goes to
        // AppsFlyer but not to Orbis. A null from Create means that nothing is sent.
        if (logEventName == AnalyticsAppEvent.ZAppsFlyerEvent)
        {
            if (AnalyticsEvent.Create(name, log) is { } milestone)
            {
                _appsFlyer.LogEvent(milestone);
            }

            return;
        }

        zLog.Message<ZAnalyticsController>($"Trying to log event {logEventName} with 'name' parameter '{name}'");
        if (_factory.Create(name, given) is { } made)
        {
            // The text is for the log, yet it is made before anything is sent. A value whose type
            // is not listed on EventDataTypes makes the serializer throw, and then neither service
            // gets the event, so a new type of value needs its own attribute there.
            string data = JsonSerializer.Serialize(made.EventData, EventDataTypes.Default.IReadOnlyDictionaryStringObject);
            zLog.Message<ZAnalyticsController>($"Created event with name: '{made.EventName}'\n  data: {data}");
            _appsFlyer.LogEvent(made);
            _orbis.LogEvent(made);
        }
    }
}

[JsonSerializable(typeof(IReadOnlyDictionary<string, object>))]
[JsonSerializable(typeof(string))]
[JsonSerializable(typeof(long))]
[JsonSerializable(typeof(double))]
[JsonSerializable(typeof(bool))]
internal sealed partial class EventDataTypes : JsonSerializerContext;
