/*
 * Measures what a frame costs the processor, and how much it allocates, in a headless game whose
 * reels roll while a coin win plays. Open installs the services and puts the slot view and the
 * player panel on the stage, and Measure sets the reels rolling once. After a warm-up, each round
 * starts a win, skips the ramp, measures a block of frames and lets further frames pass. The frame
 * action from the workbench is the only thing that moves the game on.
 */
using System.Globalization;
using HoardQuest.Benchmarks.Engine;
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Benchmarks.Slot;

/// <summary>What a frame of the slot machine costs while all reels turn and a win is paid.</summary>
internal static class ReelFrames
{
    private const int Wins = 20;
    private const int HighestBet = 100;

    // The frames between the start of a win and those that are measured.
    private const int Ramp = 30;
    private const int Frames = 60;
    private const int WarmUp = 3000;

    public static void Measure()
    {
        using Workbench bench = new();
        var (game, canvas, frame) = bench.Play();
        var view = Open(game);
        foreach (var reel in view.ContainerController.ListContainerControllers)
        {
            reel.ResetAndSetFinishCallback(static () => { });
            reel.Roll();
        }

        // Meanwhile pictures load, and the runtime recompiles hot methods.
        Win(view);
        Run(WarmUp, frame);
        List<double> times = [];
        long allocated = 0;
        for (int win = 0; win < Wins; win++)
        {
            Win(view);
            Run(Ramp, frame);
            double start = Rounds.ProcessorTime();
            long before = GC.GetAllocatedBytesForCurrentThread();
            Run(Frames, frame);
            // Each win overwrites the count, so the printed number is that of the last win, for
            // this thread alone.
            allocated = GC.GetAllocatedBytesForCurrentThread() - before;
            // This is the mean of a block, so a single frame that takes 60 ms longer raises it by
            // only 1 ms.
            times.Add((Rounds.ProcessorTime() - start) / Frames);
            Run(200, frame);
        }

        // Once sorted, index 10 of the 20 means is the upper median and the last one is the
        // slowest win.
        times.Sort();
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"three reels and 200 coins: {times[Wins / 2]:F2} ms of the processor a frame, at most {times[^1]:F2} ms in one of {Wins} wins "
            + $"(less than 3); {allocated} bytes allocated in {Frames} frames (some for each hop of the counter); "
            + $"{canvas.DrawCalls} draw calls"));
    }

    private static void Win(SlotGameView view)
    {
        var result = SlotGameController.ToSlotValueResult(
            new() { leftTarget = SlotType.Attack, middleTarget = SlotType.Coins, rightTarget = SlotType.Raid });
        view.Effects.CoinWinEffect.Play(result, 1_000_000, HighestBet * 10);
    }

    private static void Run(int frames, Action frame)
    {
        for (int i = 0; i < frames; i++)
        {
            frame();
        }
    }

    private static SlotGameView Open(HeadlessGame game)
    {
        var container = game.Container;
        GameInstaller.InstallLook(game.Systems);
        // The services need an address, but no server is started here, so nothing may depend on an
        // answer.
        GameInstaller.InstallServices(container, ServerSettings.At("http://127.0.0.1:1"));
        container.Bind<PlayerModel>().WithInterfaces();
        container.Bind<PlayerController>().WithInterfaces();
        container.Bind<SlotGameModel>().WithInterfaces();
        var view = game.Stage.Permanent.Add(new SlotGameView());
        game.Stage.Permanent.Add(new PlayerPanel());
        return view;
    }
}
