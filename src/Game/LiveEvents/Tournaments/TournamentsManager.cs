using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>A running tournament.</summary>
public interface ITournament
{
    string Id { get; }

    TournamentModel Model { get; }

    ReadOnlyReactiveProperty<DateTimeOffset> StartTime { get; }

    ReadOnlyReactiveProperty<DateTimeOffset> FinishTime { get; }

    /// <summary>When the tournament ends, as far as one can tell.</summary>
    ReadOnlyReactiveProperty<DateTimeOffset> EstimatedFinishTime { get; }
}

/// <summary>Runs the tournaments.</summary>
public interface ITournamentsManager : IGameService
{
    /// <summary>All that there are, running or not.</summary>
    IReadOnlyList<TournamentModel> TournamentsSettings { get; }

    ILiveList<ITournament> ActiveTournaments { get; }
}

/// <summary>The server runs no tournaments yet, so there is nothing to wait for.</summary>
public sealed class TournamentsManager : LiveEventsService, ITournamentsManager, IDisposable
{
    private readonly LiveList<ITournament> _activeTournaments = new();

    public IReadOnlyList<TournamentModel> TournamentsSettings => [];

    public ILiveList<ITournament> ActiveTournaments => _activeTournaments;

    public void Dispose() => _activeTournaments.Dispose();

    protected override Task Start(string serverVersion) => Task.CompletedTask;
}
