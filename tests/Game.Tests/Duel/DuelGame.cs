using HoardQuest.Backend.Duel;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Protocol.Duel;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.Duel;

/// <summary>Plays duels as a player does, in one game or in several at once. The server's clock goes with the games'.</summary>
internal sealed class DuelGame(params PlayedGame[] games)
{
    private const double Frame = 1.0 / 60;
    private const double LongestDuel = 400;

    /// <summary>Plays one frame of a game.</summary>
    public Action<PlayedGame> Frames { get; init; } = static game => game.Step();

    /// <summary>Far enough to duel, and rich enough to repair.</summary>
    public static void Prepare(ServerPlayer player)
    {
        player.State.Village = VillageState.Empty(3);
        player.AddCoins(500_000_000);
        player.AddDuelTokens(20);
    }

    /// <summary>Also without a duel so far, so that the first one is explained.</summary>
    public static void PrepareFirst(ServerPlayer player)
    {
        Prepare(player);
        player.State.TutorialPages = [.. KnownPages.All.Where(static page => page.PageId != "duel")];
    }

    /// <summary>Ends the duel as if the player had won it.</summary>
    public static void Win(ServerPlayer player, DuelReward prize)
    {
        var table = DuelTable.Find(player)!;
        table.Room = table.Room with { duelGameRewards = [prize] };
        DuelEnd.End(table, table.Self);
        table.Save();
    }

    /// <summary>Looks for a rival, and goes on to the first throw.</summary>
    public static DuelGame Begin(PlayedGame game)
    {
        DuelGame duel = new(game);
        duel.Search(game);
        duel.Until(() => ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
        return duel;
    }

    public static DuelScreen? ScreenOf(PlayedGame game) => game.See<DuelScreen>();

    /// <summary>One frame in each game.</summary>
    public void Step()
    {
        games[0].ServerTime.Advance(TimeSpan.FromSeconds(Frame));
        foreach (var game in games)
        {
            Frames(game);
        }
    }

    public void Until(Func<bool> condition, double seconds, string what)
    {
        for (double left = seconds; !condition(); left -= Frame)
        {
            if (left < 0)
            {
                var open = games.SelectMany(static game => game.Container.Resolve<IWindowManager>().GetWindows())
                    .Select(static window => window.WindowId);
                throw new TimeoutException($"After {seconds} seconds still not: {what}. Open: {string.Join(", ", open)}.");
            }

            Step();
        }
    }

    /// <summary>Opens the duel's window and looks for a rival.</summary>
    public void Search(PlayedGame game)
    {
        var button = game.Stage.Find<DuelButtonController>()!;
        Until(() => button is { Enabled: true, Opened: true }, 10, "the way to a duel is open");
        In(game, button.OnTokenClick);
        Until(() => game.See<DuelWindow>() is { FindButton.Interactable: true }, 10, "a rival can be looked for");
        In(game, game.See<DuelWindow>()!.FindButton.Click);
        Until(() => game.See<DuelFindingWindow>() is not null, 10, "the search is on");
    }

    /// <summary>Accepts the invitation to the first duel, and goes to the arena.</summary>
    public void GoToFirst(PlayedGame game)
    {
        In(game, game.Stage.Find<DuelButtonController>()!.OnTokenClick);
        Until(() => game.See<DuelFirstWindow>() is not null, 10, "he is invited");
        In(game, () => game.Press(Texts.DuelFirstPlay));
        Until(() => game.See<DuelWindow>() is { FindButton.Interactable: true }, 10, "a rival can be looked for");
        In(game, game.See<DuelWindow>()!.FindButton.Click);
        Until(() => ScreenOf(game) is not null, 60, "he is in the arena");
    }

    /// <summary>Throws and repairs until all are home again.</summary>
    /// <param name="each">Happens in every frame.</param>
    public void Play(Action? each = null)
    {
        Until(() => games.Any(game => ScreenOf(game) is not null), 30, "the duel begins");
        Until(
            () =>
            {
                each?.Invoke();
                foreach (var game in games)
                {
                    Move(game);
                }

                return games.All(game => game.See<DuelResultWindow>() is { ActivatableState: ActivatableState.Active });
            },
            LongestDuel,
            "everybody knows how it has ended");
    }

    public void Leave(PlayedGame game)
    {
        In(game, ScreenOf(game)!.ExitButton.Click);
        Until(() => game.See<DuelExitWindow>() is not null, 1, "he is asked");
        In(game, () => game.Press(Texts.CommonYes));
    }

    /// <summary>Closes the result, and opens the chest if there is one.</summary>
    public void Collect(PlayedGame game)
    {
        var windows = game.Container.Resolve<IWindowManager>();
        double quiet = 0;
        Until(
            () =>
            {
                var open = windows.GetWindows();
                In(game, () => open.FirstOrDefault(static window => window.IsActive)?.Close());
                return (quiet = open.Length == 0 ? quiet + Frame : 0) > 1;
            },
            60,
            "the player has taken what he has won");
    }

    /// <summary>Closes an open window. Always returns false, so that a condition for <see cref="Until"/> can end with it.</summary>
    public bool CloseWindow(PlayedGame game)
    {
        // One that opens in the next step stays, for the test to see it.
        var window = game.Container.Resolve<IWindowManager>().GetWindows().FirstOrDefault(static window => window.IsActive);
        In(game, () => window?.Close());
        return false;
    }

    /// <summary>Does something in one of the games. That game steps first, since the thread belongs to the one that stepped last.</summary>
    public void In(PlayedGame game, Action action)
    {
        game.Step();
        action();
    }

    private void Move(PlayedGame game)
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
