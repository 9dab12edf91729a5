using System.Globalization;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>Greets the player at the slot machine once for each tournament that begins.</summary>
public sealed class TournamentsController : IDisposable
{
    private readonly ITournamentsManager _tournaments;
    private readonly IWindowManager _windows;
    private readonly ICameraMovementController _screens;
    private readonly Turns _turns;
    private readonly Preferences _preferences;
    private readonly IRESTService _restService;
    private readonly IGameEventsManager _events;
    private readonly Log _log;
    private readonly IDisposable _begins;
    private bool _isDisposed;

    public TournamentsController(
        ITournamentsManager tournaments,
        IGameEventsManager events,
        IWindowManager windows,
        ICameraMovementController screens,
        Turns turns,
        Preferences preferences,
        IRESTService restService,
        Log log)
    {
        (_tournaments, _events, _windows, _screens, _turns) = (tournaments, events, windows, screens, turns);
        (_preferences, _restService, _log) = (preferences, restService, log);
        foreach (var reward in tournaments.TournamentsSettings.SelectMany(static tournament => tournament.RewardIds).CountBy(static id => id)
            .Where(static reward => reward.Value > 1))
        {
            log.Error($"Reward with Id {reward.Key} exists in more than one Tournaments.");
        }

        _begins = events.ActiveGameEvents.Follow(game => Greet(game).Forget());
    }

    public void Dispose()
    {
        _isDisposed = true;
        _begins.Dispose();
    }

    private async Task Greet(IGameEvent game)
    {
        if (!game.IsTournament
            || _tournaments.ActiveTournaments.FirstOrDefault(running => running.Model.GameEventId == game.Id) is not { } tournament)
        {
            return;
        }

        string key = _restService.KeyOfPlayer(
            string.Create(CultureInfo.InvariantCulture, $"{tournament.Id}_{tournament.StartTime.CurrentValue:u}"));
        if (_preferences.HasKey(key))
        {
            return;
        }

        if (GameEventIconRecord.Of(game.Id) is not { } look)
        {
            _log.Error($"There is no start window for the Tournament {tournament.Id}.");
            return;
        }

        // A window that had to wait for others would count as seen before it is.
        using var turn = await _turns.Take(Turn.News, () => _isDisposed || _screens.CurrentSectorName == ChunksSettings.SlotGame);
        if (!_isDisposed && _tournaments.ActiveTournaments.Contains(tournament) && _events.ActiveGameEvents.Contains(game))
        {
            var window = _windows.Show(new PowerTournamentStartWindow(game, look), isUnique: true);
            _preferences.SetInt(key, 1);
            _preferences.Save().Forget();
            await window.Closed();
        }
    }
}
