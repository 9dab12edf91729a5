using HoardQuest.Benchmarks.Engine;
using HoardQuest.Game.App;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Benchmarks.Duel;

/// <summary>The most that moves in a duel at once: both castles burn while a boulder strikes and coins fly, and then dice roll.</summary>
internal static class DuelFrames
{
    public static void Measure()
    {
        using Workbench bench = new();
        var (game, canvas, frame) = bench.Play();
        GameInstaller.InstallLook(game.Systems, Path.Combine(AppContext.BaseDirectory, "content"));
        GameInstaller.InstallServices(game.Container, ServerSettings.At("http://127.0.0.1:1"));
        var screen = game.Stage.Permanent.Add(new DuelScreen(new Random(1)));
        DuelPlayer burning = new() { playerName = "Marina", avatarUrl = "0", hp = 20, coins = 1_000_000 };
        screen.Show(burning, burning with { playerName = "Mirabel" });
        bool rolls = false;
        string times = FrameTimes.Measure(frame, () =>
        {
            rolls = !rolls;
            if (rolls)
            {
                screen.Arena.Dice.Play(DiceResult.Rider, isRivals: false).Forget();
                return;
            }

            screen.Arena.Player1.TakeHit(DiceResult.Catapults, 20);
            screen.BringCoins(isRivals: true, 100, 200, isTreasure: true).Forget();
        });
        Console.WriteLine($"a duel in full motion: {times} (something begins before each sixty); {canvas.DrawCalls} draw calls");
    }
}
