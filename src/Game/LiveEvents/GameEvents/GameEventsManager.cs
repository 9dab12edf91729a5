/*
 * Reconciles the list of running chip events with the open records that the server keeps for the
 * player. Settings, records, ticks of TimeSync, tournament finish times and the start timer lead
 * to Refresh, which compares _records and Events with _activeGameEvents and creates, updates or
 * ends GameEvent objects. Callers therefore only store their news and then call it. A change of
 * player empties the records before the next ones are followed. The stream of primary events is
 * independent of this and merely passes on the ids it is given.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.LiveEvents.Tournaments;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>Knows the events in which the player collects chips.</summary>
public interface IGameEventsManager : IGameService
{
    ILiveList<IGameEvent> ActiveGameEvents { get; }

    /// <summary>With each spin, the id of the event whose chips the reels show; empty if there is none.</summary>
    Observable<string> PrimaryGameEventStream { get; }

    /// <summary>All events that there are, running or not, with the offers and rewards that end them.</summary>
    Events Events { get; }

    /// <summary>All events in which chips are collected, running or not.</summary>
    IReadOnlyList<GameEventModel> GameEventsSettings => Events.gameEvents;

    /// <summary>
    /// Hands the id to those who listen to PrimaryGameEventStream at this moment. A Subject keeps
    /// nothing, so a later subscriber doesn't get it.
    /// </summary>
    void SetNextPrimaryGameEventStream(string primaryGameEvent);
}

/// <summary>Follows the server's records of open events and their chips, and updates their remaining time every second.</summary>
public sealed class GameEventsManager(
    IFirestoreProvider firestoreProvider,
    ISettingsRepository settings,
    IRESTService restService,
    IEventsService eventsService,
    ITournamentsManager tournamentsManager,
    ISyncDataManager clock,
    GameLoop loop,
    Log log) : LiveEventsService, IGameEventsManager, IDisposable
{
    private static readonly TimeSpan StartCheckTime = TimeSpan.FromSeconds(0.3);

    private readonly LiveList<IGameEvent> _activeGameEvents = new();
    private readonly Subject<string> _primaryGameEventStream = new();
    private readonly CompositeDisposable _disposables = [];
    private readonly SerialDisposable _recordsListener = new();
    private readonly SerialDisposable _startCheck = new();
    /// <summary>
    /// The player's open records, including those that haven't begun. Refresh works from them until
    /// the next snapshot replaces them.
    /// </summary>
    private GameEventRecord[] _records = [];

    // Those that haven't begun yet.
    private GameEventRecord[] _delayed = [];

    public ILiveList<IGameEvent> ActiveGameEvents => _activeGameEvents;

    public Observable<string> PrimaryGameEventStream => _primaryGameEventStream;

    public Events Events { get; private set; } = new();

    public void SetNextPrimaryGameEventStream(string primaryGameEvent) => _primaryGameEventStream.OnNext(primaryGameEvent);

    public void Dispose()
    {
        // The sources go first, so that they can't call Refresh again. The empty records then end
        // the running events through End, which needs _activeGameEvents undisposed.
        _disposables.Dispose();
        _recordsListener.Dispose();
        TakeOver([]);
        _startCheck.Dispose();
        _activeGameEvents.Dispose();
        _primaryGameEventStream.Dispose();
    }

    protected override async Task Start()
    {
        (await Follow<Events>(settings, TakeOver, log, "Failed to get Events Rewards settings.")).AddTo(_disposables);
        eventsService.TimeSync.Subscribe(_ => Refresh()).AddTo(_disposables);
        // EndOf reads a tournament's estimated finish time, so each change of it must recompute
        // the remaining time.
        tournamentsManager.ActiveTournaments.Follow(
            tournament => tournament.EstimatedFinishTime.Subscribe(_ => Refresh()).AddTo(_disposables)).AddTo(_disposables);
        // The same id sent twice must not clear the events and listen anew.
        restService.UserId.DistinctUntilChanged().Subscribe(FollowPlayer).AddTo(_disposables);
    }

    private void TakeOver(Events events)
    {
        Events = events;
        Refresh();
    }

    // Nothing of one player may be left when the next one comes.
    private void FollowPlayer(string? userId)
    {
        // Picks the overload for records. It runs before the new listener is set, because records
        // that arrived at once would otherwise be wiped.
        TakeOver([]);
        _recordsListener.Disposable = string.IsNullOrEmpty(userId)
            ? null
            : firestoreProvider.DefaultInstance.Listen<Dictionary<string, GameEventRecord>>(
                GameEventRecord.PathOf(userId), records => TakeOver(records ?? []));
    }

    private void TakeOver(Dictionary<string, GameEventRecord> records)
    {
        _records = [.. records.Values.Where(static record => record.IsOpen)];
        Refresh();
    }

    private void Refresh()
    {
        // Waiting records count too: when they vanish, AwaitStart must still run to stop the
        // timer.
        if (_records.Length == 0 && _activeGameEvents.Count == 0 && _delayed.Length == 0)
        {
            return;
        }

        DateTimeOffset now = clock.GetServerTime();
        // Starts as a copy of all running events. Each one that still has a valid record is taken
        // out below, and what is left has ended.
        List<GameEvent> over = [.. _activeGameEvents.Cast<GameEvent>()];
        foreach (var record in _records)
        {
            var model = Events.gameEvents.FirstOrDefault(known => known.Id == record.EventId);
            bool isTournament = tournamentsManager.TournamentsSettings.Any(tournament => tournament.GameEventId == record.EventId);
            // A tournament's event isn't bound to its own time span; it runs as long as its record
            // is open. A record without a model in the settings is skipped.
            if (model is null || (!isTournament && !record.IsInTime(model, now)))
            {
                // _delayed still holds the result of the last refresh, so this catches an event
                // that was waiting then, has begun since, and is nevertheless not in time.
                if (model is not null && now >= record.Start && _delayed.Any(delayed => delayed.EventId == record.EventId))
                {
                    log.Error("Trying to set finished Game Event.");
                }

                continue;
            }

            var running = over.Find(game => game.Id == model.Id);
            var game = running ?? new GameEvent(model, record.CollectedChips, isTournament);
            // Must come before Update, as it compares the new count with the progress shown so
            // far.
            LogChips(game, record.CollectedChips);
            game.FinishTime = EndOf(game, record);
            game.Update(record.CollectedChips, game.FinishTime - now);
            if (running is null)
            {
                // Added only after Update, so that followers of the list meet an event whose
                // progress and remaining time are set.
                _activeGameEvents.Add(game);
            }
            else
            {
                over.Remove(running);
            }
        }

        over.ForEach(End);
        AwaitStart(now);
    }

    // An event begins in time, not with the next second.
    private void AwaitStart(DateTimeOffset now)
    {
        _delayed = [.. _records.Where(record => record.Start > now)];
        // The timer fires once, and Refresh sets the next one while a record still waits.
        // Assigning disposes the previous timer, so refreshes from other sources don't pile them
        // up.
        _startCheck.Disposable = _delayed.Length == 0
            ? null
            : Observable.Timer(StartCheckTime, loop.RealTime).Subscribe(_ => Refresh());
    }

    // The event of a tournament stays open until the prize is taken. Meanwhile it shows the tournament's end.
    private DateTimeOffset EndOf(GameEvent game, GameEventRecord record) =>
        tournamentsManager.ActiveTournaments.FirstOrDefault(tournament => tournament.Model.GameEventId == game.Id) is { } tournament
            ? tournament.EstimatedFinishTime.CurrentValue
            : game is { IsTournament: true, FinishTime.Ticks: > 0 } ? game.FinishTime : record.Start + game.Model.LifeTime;

    // Tells which prizes the new chips will bring, from the bar on that the player sees.
    private void LogChips(GameEvent game, long chips)
    {
        long before = game.Progress.CurrentValue.CollectedChips;
        if (chips < before && game.IsTournament)
        {
            log.Error("Can't regress progress.");
        }

        if (chips == before)
        {
            return;
        }

        string? shown = GameEventProgress.At(game.Model, game.SeenChips).NextStep?.GroupId;
        bool hasPrize = false;
        // Each condition is taken off the total, so chips holds what is left after the step. With
        // conditions 10, 20 and 30, 35 chips and the first step shown, the rests are 25, 5 and
        // -25: the first two rewards are expected, and the third step ends the loop. Steps before
        // the shown one are only subtracted.
        foreach (var step in game.Model.Steps)
        {
            chips -= step.Condition;
            if (hasPrize)
            {
                log.Info(FormattableString.Invariant($"[GameEventsManager]: {step.GroupId} {step.Condition} {chips} {step.RewardId}"));
            }

            if (step.GroupId == shown)
            {
                log.Info("[GameEventsManager]: Begin found");
            }

            if (chips >= 0 && (hasPrize || step.GroupId == shown))
            {
                log.Info($"[GameEventsManager]: Expected reward to receive: {step.RewardId}");
                hasPrize = true;
            }

            if (chips <= 0)
            {
                return;
            }
        }
    }

    private void End(GameEvent game)
    {
        // Removed before it is disposed, so that followers of the list don't get a dead event.
        _activeGameEvents.Remove(game);
        game.Dispose();
    }
}
