using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Windows;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.LiveEvents;

/// <summary>Brings a player to the moments at which something is on.</summary>
internal static class EventTimes
{
    /// <summary>Puts the player in the first village in which there are events.</summary>
    public static void InSixthVillage(ServerPlayer player) => player.State.Village = VillageState.Empty(5);

    /// <summary>Lets time pass until the trigger of an event is active; not at all if it is now.</summary>
    public static void PassUntil(this PlayedGame game, string trigger)
    {
        var wait = TimeSpan.Zero;
        game.Change(player =>
        {
            var phase = EventSchedule.PhaseOf(player.Call, trigger);
            wait = phase.IsActive ? TimeSpan.Zero : phase.End - player.Call.Now + TimeSpan.FromMinutes(1);
        });
        game.Pass(wait);
        game.Change(static _ => { });
    }

    /// <summary>Waits for a window, and closes the news and offers that come before it.</summary>
    public static T SeeAtLast<T>(this PlayedGame game)
        where T : Node, IWindow
    {
        game.Until(
            () =>
            {
                game.Run(0.2);
                foreach (var other in game.Container.Resolve<IWindowManager>().GetWindows()
                    .Where(static window => window is { IsActive: true } and not T))
                {
                    other.Close();
                }

                return game.See<T>() is { IsActive: true };
            },
            what: $"{typeof(T).Name} is there");
        return game.See<T>()!;
    }

    /// <summary>Starts the game again, closes the windows that greet the player, and returns the names of all that have opened.</summary>
    public static IReadOnlyList<string> StartAgainAndWatch(this PlayedGame game)
    {
        List<string> opened = [];
        game.StartAgain();
        game.Container.Resolve<IWindowManager>().WindowOpenedEvent += window => opened.Add(window.GetType().Name);
        game.Enter();
        game.Run(3);
        return opened;
    }
}
