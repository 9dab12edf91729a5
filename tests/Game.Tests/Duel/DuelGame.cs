using HoardQuest.Backend.Players;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Windows;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.Duel;

/// <summary>Plays duels as a player does, in one game or in several at once. The server's clock goes with the games'.</summary>
internal sealed class DuelGame(params PlayedGame[] games)
{
    private const double Frame = 1.0 / 60;
    private const double LongestDuel = 400;

    /// <summary>Far enough to duel, and rich enough to repair.</summary>
    public static void Prepare(ServerPlayer player)
    {
        player.State.Village = VillageState.Empty(3);
        player.AddCoins(500_000_000);
        player.AddDuelTokens(20);
    }

    public static DuelScreen? ScreenOf(PlayedGame game) => game.See<DuelScreen>();

    /// <summary>One frame in each game.</summary>
    public void Step()
    {
        games[0].ServerTime.Advance(TimeSpan.FromSeconds(Frame));
        foreach (var game in games)
        {
            game.Step();
        }
    }

    public void Until(Func<bool> condition, double seconds, string what)
    {
        for (double left = seconds; !condition(); left -= Frame)
        {
            if (left < 0)
            {
                throw new TimeoutException($"After {seconds} seconds still not: {what}.");
            }

            Step();
        }
    }

    /// <summary>Opens the duel's window and looks for a rival.</summary>
    public void Search(PlayedGame game)
    {
        var button = game.Stage.Find<DuelButtonController>()!;
        Until(() => button.Enabled, 10, "the way to a duel is open");
        In(game, button.OnTokenClick);
        Until(() => game.See<DuelWindow>() is { FindButton.Interactable: true }, 10, "a rival can be looked for");
        In(game, game.See<DuelWindow>()!.FindButton.Click);
        Until(() => game.See<DuelFindingWindow>() is not null, 10, "the search is on");
    }

    /// <summary>Throws and repairs until all are home again.</summary>
    public void Play()
    {
        Until(() => games.Any(game => ScreenOf(game) is not null), 30, "the duel begins");
        Until(
            () =>
            {
                foreach (var game in games)
                {
                    Move(game);
                }

                return games.All(game => game.See<DuelResultWindow>() is { ActivatableState: ActivatableState.Active });
            },
            LongestDuel,
            "everybody knows how it has ended");
    }

    // The thread belongs to the game that moved last.
    private static void In(PlayedGame game, Action action)
    {
        game.Step();
        action();
    }

    private static void Move(PlayedGame game)
    {
        if (ScreenOf(game) is not { } screen)
        {
            return;
        }

        if (screen is { HealButton.Interactable: true, Arena.Player1.HP: < 40 })
        {
            In(game, screen.HealButton.Click);
        }
        else if (screen.DiceButton.Interactable)
        {
            In(game, screen.DiceButton.Click);
        }
    }
}
