/*
 * Follows the running events and keeps one icon in the given place for each event that has a look.
 * The map from event to icon lives only in this call and is shared by the two callbacks, so an
 * event that ends takes away just the icon that was added for it. The subscription ends with the
 * place's lifetime.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.LiveEvents.Icons;
using HoardQuest.Game.LiveEvents.Tournaments;
using R3;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>An icon for each running event in which chips are collected.</summary>
internal static class GameEventIcons
{
    private const int Rank = 1;

    public static void Fill(LiveIcons place, Container container)
    {
        Dictionary<IGameEvent, LiveIcon> icons = [];
        container.Resolve<IGameEventsManager>().ActiveGameEvents.Follow(Add, Remove).AddTo(place.Lifetime);

        void Add(IGameEvent game)
        {
            if (GameEventLook.Of(game.Id) is { } look)
            {
                // The window is passed as a function, so a tournament's rating is loaded when that
                // runs and not yet when the icon appears.
                icons[game] = game.IsTournament
                    ? new LiveIcon(look.Icon, () => CreateTournamentWindow(game, look), game.EventTimesLeft)
                    {
                        Children = [new TournamentEventIconProgress(game, look)],
                    }
                    : new LiveIcon(look.Icon, () => new GameEventWindow(game, look), game.EventTimesLeft) { Rank = Rank };
                place.AddEvent(icons[game]);
            }
        }

        PowerTournamentWindow CreateTournamentWindow(IGameEvent game, GameEventLook look) =>
            new(game, look, container.Create<TournamentRating>().Load(game.Id));

        void Remove(IGameEvent game)
        {
            // An event without a look got no icon, so there may be nothing to remove.
            if (icons.Remove(game, out var icon))
            {
                place.Remove(icon);
            }
        }
    }
}
