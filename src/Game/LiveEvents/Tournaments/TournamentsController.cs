/*
 * Brings together each active tournament and its event, and shows the start window for the pair.
 * Construct follows both lists, one inside the other, so a pair is found whichever comes first,
 * and Greet drops those that don't belong together. A saved key tells Greet that this player has
 * been greeted. After waiting for its turn Greet checks everything that may have changed
 * meanwhile; Dispose ends the subscriptions and also lets a waiting greeting run out.
 */
using System.Globalization;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using R3;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>Greets the player at the slot machine once for each tournament that begins.</summary>
public sealed class TournamentsController(
    ITournamentsManager tournaments,
    IGameEventsManager events,
    IWindowManager windows,
    ICameraMovementController screens,
    Turns turns,
    Preferences preferences,
    IRESTService restService,
    Log log) : IDisposable
{
    private readonly CompositeDisposable _disposables = [];

    public void Construct()
    {
        // Puts the reward ids of all tournaments into one sequence and counts them. A repeated id
        // is only logged, and greeting goes on.
        foreach (var reward in tournaments.TournamentsSettings.SelectMany(static tournament => tournament.RewardIds)
            .CountBy(static id => id).Where(static reward => reward.Value > 1))
        {
            log.Error($"Reward with Id {reward.Key} exists in more than one Tournaments.");
        }

        // The server's records of a tournament and of its event come separately, in any order.
        tournaments.ActiveTournaments.Follow(
            tournament => events.ActiveGameEvents.Follow(game => Greet(tournament, game).Forget()).AddTo(_disposables)).AddTo(_disposables);
    }

    public void Dispose() => _disposables.Dispose();

    private async Task Greet(ITournament tournament, IGameEvent game)
    {
        if (game.Id != tournament.Model.GameEventId)
        {
            return;
        }

        // The start time is part of the key, so a tournament that begins again under the same id
        // is greeted again. Invariant formatting keeps the key the same when the device's language
        // changes.
        string key = restService.KeyOfPlayer(
            string.Create(CultureInfo.InvariantCulture, $"{tournament.Id}_{tournament.StartTime.CurrentValue:u}"));
        if (preferences.HasKey(key))
        {
            return;
        }

        if (GameEventIconRecord.Of(game.Id) is not { } look)
        {
            log.Error($"There is no start window for the Tournament {tournament.Id}.");
            return;
        }

        // A window that had to wait for others would count as seen before it is.
        using var turn = await turns.Take(Turn.News, () => _disposables.IsDisposed || screens.CurrentSectorName == ChunksSettings.SlotGame);
        // The wait may have been long: the tournament or its event can be over, or this controller
        // disposed, which also ends the wait. Then nothing is shown and no key is saved.
        if (!_disposables.IsDisposed && tournaments.ActiveTournaments.Contains(tournament) && events.ActiveGameEvents.Contains(game))
        {
            var window = windows.Show(new PowerTournamentStartWindow(game, look), isUnique: true);
            // Saved only once the window is shown, so a greeting dropped during the wait can still
            // come later.
            preferences.SetInt(key, 1);
            preferences.Save().Forget();
            // Holds the turn until the player closes the window; returning earlier would release
            // it to the next one waiting.
            await window.Closed();
        }
    }
}
