using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>Knows the tournaments, in which everybody's chips count against each other.</summary>
public interface ITournamentsManager : IGameService
{
    /// <summary>All that there are, running or not.</summary>
    IReadOnlyList<TournamentModel> TournamentsSettings { get; }

    ILiveList<ITournament> ActiveTournaments { get; }
}

/// <summary>Follows the record of each tournament, in which the server begins and ends it.</summary>
public sealed class TournamentsManager(
    IFirestoreProvider cloud, ISettingsRepository settings, ISyncDataManager clock, Live<IGameEventsManager> events, Log log)
    : LiveEventsService, ITournamentsManager, IDisposable
{
    private readonly LiveList<ITournament> _activeTournaments = new();
    private readonly Dictionary<string, IDisposable> _records = [];
    private IDisposable? _following;

    public IReadOnlyList<TournamentModel> TournamentsSettings { get; private set; } = [];

    public ILiveList<ITournament> ActiveTournaments => _activeTournaments;

    public void Dispose()
    {
        _following?.Dispose();
        TakeOver([]);
        _activeTournaments.Dispose();
    }

    protected override async Task Start() => _following =
        await Follow<TournamentsSettings>(settings, TakeOver, log, "Failed to get Tournaments settings.");

    private void TakeOver(TournamentsSettings tournaments)
    {
        TournamentsSettings = [.. tournaments.Values];
        foreach (var (id, listener) in _records.Where(record => !tournaments.ContainsKey(record.Key)).ToArray())
        {
            listener.Dispose();
            _records.Remove(id);
            TakeOver(id, null);
        }

        foreach (string id in tournaments.Keys.Where(id => !_records.ContainsKey(id)))
        {
            _records[id] = cloud.DefaultInstance.Listen<TournamentRecord>($"tournaments/{id}", record => TakeOver(id, record));
        }
    }

    private void TakeOver(string id, TournamentRecord? record)
    {
        var running = _activeTournaments.Cast<Tournament>().FirstOrDefault(tournament => tournament.Id == id);
        if (record is null || record.FinishTime > record.StartTime)
        {
            if (running is not null)
            {
                _activeTournaments.Remove(running);
                running.Dispose();
            }

            return;
        }

        var tournament = running ?? new Tournament(TournamentsSettings.First(known => known.Id == id));
        tournament.Update(record);
        if (running is null)
        {
            _activeTournaments.Add(tournament);
        }

        // The server updates the record only when a player calls. If the end that it names has passed, the triggers may know a later one.
        var now = clock.GetServerTime();
        if (record.EstimatedFinishTime <= now)
        {
            RecalcFinishTime(tournament, now).Forget();
        }
    }

    // During a start, the tournaments are known before the events.
    private async Task RecalcFinishTime(Tournament tournament, DateTimeOffset now)
    {
        await events.Value.WhenReady();
        var triggers = await settings.GetSettingsAsync<Triggers>();

        // The tournament may have ended meanwhile.
        if (_activeTournaments.Contains(tournament)
            && TournamentClock.FindEnd(tournament.Model.GameEventId, events.Value.Events, triggers, now) is { } end)
        {
            tournament.Estimate(end);
        }
    }
}
