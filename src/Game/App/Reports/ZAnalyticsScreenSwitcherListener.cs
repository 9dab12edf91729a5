/*
 * Follows each ScreenSwitcher that is announced and turns the player's moves into two counters,
 * visits to the slot machine begun and ended. The counters live in the analytics model, which
 * returns the new count after each step. Counts that are milestones also go out as events through
 * the analytics controller, and both totals are posted to the server every minute. The timer and
 * the final count are tied to the switcher's Lifetime, so they end with it.
 */
using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.App.Grid;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using R3;

namespace HoardQuest.Game.App.Reports;

/// <summary>Counts how often the player comes to the slot machine and leaves it, and tells the server every minute.</summary>
public sealed class ZAnalyticsScreenSwitcherListener(
    SceneContainersRegistry containers,
    GlobalEventsModel globalEventsModel,
    ZAnalyticsModel analyticsModel,
    IAnalyticsController analyticsController,
    IRESTService restService,
    ZLog log) : IInitializable, IDisposable
{
    private static readonly TimeSpan ReportPause = TimeSpan.FromMinutes(1);

    private IDisposable? _subscription;

    public void Initialize() => _subscription = globalEventsModel.OnScreenSwitcherInitialized.Subscribe(_ => Follow());

    /// <summary>
    /// Stops the wait for new switchers; the reports of one already followed end with that
    /// switcher's Lifetime.
    /// </summary>
    public void Dispose() => _subscription?.Dispose();

    private void Follow()
    {
        if (!containers.TryGet(MainScene.SceneName, out var container)
            || !container.TryResolve<ICameraMovementController>(out var screens) || screens is not ScreenSwitcher switcher)
        {
            log.Error<ZAnalyticsScreenSwitcherListener>("ScreenSwitcher is null!");
            return;
        }

        // A player who is at the machine from the start makes no move towards it, so Count would
        // miss this visit.
        if (switcher.CurrentSectorName == ChunksSettings.SlotGame)
        {
            Record("started", analyticsModel.RecordGameplayStarted());
        }

        switcher.OnMovingBegin += Count;
        // Interval waits a full minute before its first report, and a switcher that goes sooner
        // sends none.
        Observable.Interval(ReportPause).Subscribe(_ => Report().Forget()).AddTo(switcher.Lifetime);
        Disposable.Create(() => Leave(switcher)).AddTo(switcher.Lifetime);
    }

    /// <summary>
    /// Runs as a move begins, so current is the screen being left. A move between two other screens
    /// changes neither counter.
    /// </summary>
    private void Count(ScreenPositionParameters current, ScreenPositionParameters next)
    {
        if (current.Name == ChunksSettings.SlotGame)
        {
            Record("finished", analyticsModel.RecordGameplayFinished());
        }
        else if (next.Name == ChunksSettings.SlotGame)
        {
            Record("started", analyticsModel.RecordGameplayStarted());
        }
    }

    // Leaving the main scene also means leaving the machine.
    private void Leave(ScreenSwitcher switcher)
    {
        if (switcher.CurrentSectorName == ChunksSettings.SlotGame)
        {
            Record("finished", analyticsModel.RecordGameplayFinished());
        }
    }

    /// <summary>
    /// The count 5 for "started" is logged as gameplayStarted and, if it is a milestone, sent as
    /// gameplay_started_5. ZAppsFlyerAnalyticsController lets events through by that exact
    /// spelling, so change both together.
    /// </summary>
    private void Record(string what, long count)
    {
        log.Message<ZAnalyticsScreenSwitcherListener>(string.Create(
            CultureInfo.InvariantCulture, $"Recorded 'gameplay{char.ToUpperInvariant(what[0])}{what[1..]}' with value of '{count}'."));
        if (Milestones.Contains(count))
        {
            string name = string.Create(CultureInfo.InvariantCulture, $"gameplay_{what}_{count}");
            analyticsController.LogAppEvent(AnalyticsAppEvent.ZAppsFlyerEvent, (ZAnalyticsEventConstants.NameField, name));
        }
    }

    // The next report makes up for one that is lost.
    private async Task Report()
    {
        log.Message<ZAnalyticsScreenSwitcherListener>("Registering gameplay data...");
        // Sends the totals rather than what was added since the last report, which is why a lost
        // one needs no second try.
        SetAnalyticsGameplayDataRequest report = new(analyticsModel.GameplayStarted, analyticsModel.GameplayFinished);
        if (await restService.Post(report, showError: false) is not null)
        {
            log.Message<ZAnalyticsScreenSwitcherListener>("Registered gameplay data.");
        }
    }
}
