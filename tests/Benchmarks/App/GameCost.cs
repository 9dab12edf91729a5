/*
 * Plays the game in its real window without a player and prints a name and a number for each
 * measurement. Measure runs the window, whose callback Start shows the game, adds a GameCost to
 * the loop and sets PlayAndLeave going beside it. ReadInput then keeps the maxima of the frames'
 * costs, while Play goes from login to campaign, printing these maxima and resetting them between
 * stages. Quitting ends the run, and Measure cleans up the server and its folder.
 */
using System.Diagnostics;
using System.Globalization;
using System.Runtime;
using System.Runtime.InteropServices;
using HoardQuest.Backend;
using HoardQuest.Benchmarks.Engine;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;

namespace HoardQuest.Benchmarks.App;

/// <summary>
/// What the game in its real window costs a player's machine. It plays by itself: signs in, goes round all screens and to the campaign, is
/// minimised and loses the focus. It asks little of the game's code, so that cost.sh can run it on other builds, too.
/// </summary>
internal sealed class GameCost(GameWindow window, GameSystems systems) : IFrameTask
{
    private const double SecondsOfIdling = 6;

    private static readonly string[] Tour =
    [
        ChunksSettings.PlayerVillage, ChunksSettings.SlotGame, ChunksSettings.Wheel,
        ChunksSettings.SlotGame, ChunksSettings.Collection, ChunksSettings.SlotGame,
    ];

    /// <summary>
    /// Both starting points are taken when the object is made, so the first call of ReadInput
    /// already measures an interval.
    /// </summary>
    private double _frameBegan = Rounds.ProcessorTime();
    private long _frameBeganAt = Stopwatch.GetTimestamp();
    /// <summary>
    /// The worst frame is processor time, the longest one is time on the clock, which includes
    /// waiting.
    /// </summary>
    private double _worstFrame;
    private double _longestFrame;

    public static int Measure()
    {
        string folder = Directory.CreateTempSubdirectory("hoardquest-cost-").FullName;
        Task<GameServer>? server = null;
        // Has a value before the callback captures it. The callback reads the variable only when
        // it runs, so that must be after the constructor has returned.
        GameWindow? window = null;
        using (window = new GameWindow("Hoard Quest", folder, systems => Start(window!, systems, StartServer), "login", "company", "light"))
        {
            window.TryRun();
        }

        // Stays null if the game never asked for a server. It has to stop before its data folder
        // is deleted.
        server?.GetAwaiter().GetResult().DisposeAsync().AsTask().Wait();
        Directory.Delete(folder, recursive: true);
        return 0;

        // Later calls get the task of the first, so there is one server for the whole run.
        Task<GameServer> StartServer() => server ??= GameServer.Start(new ServerOptions { DataFolder = folder });
    }

    void IFrameTask.ReadInput()
    {
        // From one call to the next lies a whole frame, not just its input.
        double now = Rounds.ProcessorTime();
        _worstFrame = Math.Max(_worstFrame, now - _frameBegan);
        _frameBegan = now;
        _longestFrame = Math.Max(_longestFrame, Stopwatch.GetElapsedTime(_frameBeganAt).TotalMilliseconds);
        _frameBeganAt = Stopwatch.GetTimestamp();
    }

    private static void Start(GameWindow window, GameSystems systems, Func<Task<GameServer>> startServer)
    {
        GameStart.Show(systems, async () =>
        {
            await systems.Loop.Frames.Pass(2);
            return ServerSettings.At((await startServer()).Address.ToString());
        });
        var cost = new GameCost(window, systems);
        systems.Loop.Add(cost);
        // Not awaited, because it waits for frames of the loop itself. Exceptions of Play are
        // therefore written out inside.
        _ = cost.PlayAndLeave();
    }

    private async Task PlayAndLeave()
    {
        try
        {
            await Play();
        }
        catch (Exception problem)
        {
            await Console.Error.WriteLineAsync(problem.ToString());
        }

        // Reached after a failure, too, so that the window doesn't stay open and Measure can go
        // on.
        systems.Container.Resolve<IQuit>().Quit();
    }

    private async Task Play()
    {
        // Full scale means that the button has finished growing before it is clicked.
        await Until(() => systems.Stage.Permanent.Find<LoginScreen>() is { Guest: { IsOn: true, Scale: 1 } });
        Tell("worst-frame-logo", _worstFrame);
        await Wait(1);
        // Status takes the last but one word of the line, a number of kilobytes: "VmRSS: 204800
        // kB" gives 200.0.
        Tell("memory-login", Status("VmRSS"));
        // From here both maxima count anew. The worst frame is told once the main scene is ready,
        // the longest only after the slot machine is reached.
        _worstFrame = _longestFrame = 0;
        await Click(systems.Stage.Permanent.Find<LoginScreen>()!.Guest);
        await Until(() => systems.Stage.Scene is MainScene { Ready.CurrentValue: true });
        await Wait(1);
        Tell("worst-frame-loading", _worstFrame);
        // Closing a window can make way for another, so this repeats for at least 20 × 0.3 = 6
        // seconds.
        for (int i = 0; i < 20; i++)
        {
            await CloseWindows();
        }

        await Go(ChunksSettings.SlotGame);
        Tell("longest-frame", _longestFrame);
        await Wait(10);
        Tell("memory-slot-machine", Status("VmRSS"));
        Tell("methods-compiled", JitInfo.GetCompiledMethodCount());
        await MeasureIdling();
        foreach (string screen in Tour)
        {
            await Go(screen);
        }

        // Leaves the frames of the tour out of the campaign's figure.
        _worstFrame = 0;
        systems.Container.Resolve<CampaignStateHolder>().EnterPoint.Value = EnterPoint.UserEnter;
        systems.Container.Resolve<SceneLoader>().Load(CampaignSceneController.SceneName);
        await Until(() => systems.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true });
        await Wait(2);
        Tell("worst-frame-campaign", _worstFrame);
        // The system keeps this peak for the whole life of the process, so it covers login and
        // tour as well.
        Tell("memory-peak", Status("VmHWM"));
    }

    /// <summary>
    /// Each change of the window gets a second to take effect before the next sample. At the end
    /// the window is restored and raised again, as the tour follows.
    /// </summary>
    private async Task MeasureIdling()
    {
        Tell("processor-playing", await ProcessorShare());
        Sdl.MinimizeWindow(window.Window.Handle);
        await Wait(1);
        Tell("processor-minimised", await ProcessorShare());
        Sdl.RestoreWindow(window.Window.Handle);
        await Wait(1);
        nint other = Sdl.CreateWindow("another window", 0, 0, 200, 200, 0);
        Sdl.RaiseWindow(other);
        await Wait(1);
        // If the other window didn't get the focus, NaN is told instead of a figure for the wrong
        // state.
        Tell("processor-without-focus", window.IsActive ? double.NaN : await ProcessorShare());
        Sdl.DestroyWindow(other);
        Sdl.RaiseWindow(window.Window.Handle);
        await Wait(1);
    }

    /// <summary>
    /// Percent of one processor core: 0.3 seconds of work in 6 seconds give 5. Several busy threads
    /// can bring it above 100.
    /// </summary>
    private async Task<double> ProcessorShare()
    {
        using var process = Process.GetCurrentProcess();
        var before = process.TotalProcessorTime;
        long start = Stopwatch.GetTimestamp();
        await Wait(SecondsOfIdling);
        // Drops what the object has cached, so that the second reading is a current one.
        process.Refresh();
        return 100 * (process.TotalProcessorTime - before) / Stopwatch.GetElapsedTime(start);
    }

    /// <summary>
    /// Needs the main scene on the stage, otherwise the cast throws.
    /// </summary>
    private async Task Go(string screen)
    {
        await CloseWindows();
        ((MainScene)systems.Stage.Scene!).Switcher.MoveToSectorByName(screen);
        await Wait(3);
    }

    private async Task CloseWindows()
    {
        foreach (var window in systems.Container.Resolve<IWindowManager>().GetWindows().Where(static window => window.IsActive))
        {
            // This window is left through its button, with a press and release like a player's.
            if (window is StartAwardWindow gift)
            {
                await Click(gift.Find<Button>()!);
            }
            else
            {
                window.Close();
            }
        }

        await Wait(0.3);
    }

    /// <summary>
    /// The place is worked out once, so the release lands where the press did even if the node
    /// moves. The frames between let the game see both separately.
    /// </summary>
    private async Task Click(Node node)
    {
        var place = node.ToWindow(node.Rectangle.Center);
        systems.Stage.Touches.Press(place);
        await systems.Loop.Frames.Pass(2);
        systems.Stage.Touches.Release(place);
        await systems.Loop.Frames.Pass(2);
    }

    /// <summary>
    /// Checks before it waits, so a condition that already holds costs no frame.
    /// </summary>
    private async Task Until(Func<bool> condition)
    {
        while (!condition())
        {
            await systems.Loop.Frames.Pass(1);
        }
    }

    private Task Wait(double seconds) => Task.Delay(TimeSpan.FromSeconds(seconds), systems.Loop.RealTime);

    private static void Tell(string what, double value) =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what} {value:F1}"));

    /// <summary>Megabytes, as the system counts them.</summary>
    private static double Status(string field) => double.Parse(
        File.ReadLines("/proc/self/status").First(line => line.StartsWith(field, StringComparison.Ordinal))
            .Split(' ', StringSplitOptions.RemoveEmptyEntries)[^2],
        CultureInfo.InvariantCulture) / 1024;

    private static class Sdl
    {
        private const string Library = "libSDL2-2.0.so.0";

        [DllImport(Library, EntryPoint = "SDL_MinimizeWindow")]
        public static extern void MinimizeWindow(nint window);

        [DllImport(Library, EntryPoint = "SDL_RestoreWindow")]
        public static extern void RestoreWindow(nint window);

        [DllImport(Library, EntryPoint = "SDL_RaiseWindow")]
        public static extern void RaiseWindow(nint window);

        [DllImport(Library, EntryPoint = "SDL_CreateWindow")]
        public static extern nint CreateWindow(
            [MarshalAs(UnmanagedType.LPUTF8Str)] string title, int x, int y, int width, int height, uint flags);

        [DllImport(Library, EntryPoint = "SDL_DestroyWindow")]
        public static extern void DestroyWindow(nint window);
    }
}
