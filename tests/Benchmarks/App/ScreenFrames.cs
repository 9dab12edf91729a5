/*
 * Steps the game without a window, draws each frame and prints what the frames cost in processor
 * time, memory and draw calls. The public Measure supplies the graphics device and the private one
 * sets the order: first seconds, first round, warming up, rest, then the ways between screens.
 * Recorder collects the frames, and its Tell prints and empties the list, so a report covers only
 * what ran since the last one. The first two reports need a game that hasn't been warmed up, so
 * they must stay in front.
 */
using System.Globalization;
using HoardQuest.Benchmarks.Engine;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App;
using HoardQuest.Game.Screens;

namespace HoardQuest.Benchmarks.App;

/// <summary>The whole game as a new player sees it: at rest on the slot machine, and on the way between the screens.</summary>
internal static class ScreenFrames
{
    /// <summary>
    /// Frames for each move: a round of four screens takes 520, the five measured rounds 2600.
    /// </summary>
    private const int WayFrames = 130;
    private const int RestFrames = 1200;
    private const int WarmTours = 8;
    private const int Tours = 5;

    private static readonly string[] Tour =
        [ChunksSettings.PlayerVillage, ChunksSettings.SlotGame, ChunksSettings.Collection, ChunksSettings.SlotGame];

    /// <param name="tellsFrames">Whether to list the slowest frames, too.</param>
    public static void Measure(bool tellsFrames)
    {
        // Filled in by the function given as "around", which has to run before the game is handed
        // to the callback that uses and disposes it.
        Workbench? bench = null;
        PlayedGame.Play(
            game =>
            {
                using (bench)
                {
                    Measure(game.Game, bench!, tellsFrames);
                }
            },
            around: surroundings => surroundings with { Device = (bench = new Workbench()).GraphicsDevice });
    }

    private static void Measure(HeadlessGame game, Workbench bench, bool tellsFrames)
    {
        using Canvas canvas = new(bench.GraphicsDevice, game.Systems.Pictures);
        Recorder frames = new(game, canvas);
        frames.Run(180);
        frames.Tell("at rest, first seconds", tellsFrames);
        GoRound(game, frames);
        frames.Tell("first way round all screens", tellsFrames);
        for (int tour = 0; tour < WarmTours; tour++)
        {
            GoRound(game, frames);
        }

        // Lets the game settle after the last move. Forget then drops these frames together with
        // those of the warming rounds.
        frames.Run(RestFrames);
        frames.Forget();
        frames.Run(RestFrames);
        frames.Tell("at rest");
        for (int tour = 0; tour < Tours; tour++)
        {
            GoRound(game, frames);
        }

        frames.Tell("on the way between screens", tellsFrames);
    }

    private static void GoRound(HeadlessGame game, Recorder frames)
    {
        foreach (string name in Tour)
        {
            ((MainScene)game.Stage.Scene!).Switcher.MoveToSectorByName(name);
            frames.Run(WayFrames);
        }
    }

    /// <summary>Plays frames and notes what each costs.</summary>
    private sealed class Recorder(HeadlessGame game, Canvas canvas)
    {
        private readonly List<(double Time, long Bytes, int Calls, bool IsLoading)> _frames = [];

        public void Run(int count)
        {
            for (int i = 0; i < count; i++)
            {
                // The game in the window doesn't wait for its server, this one does.
                game.FinishErrands();
                double start = Rounds.ProcessorTime();
                // Counts this thread only, so what other threads allocate while reading pictures
                // isn't included.
                long before = GC.GetAllocatedBytesForCurrentThread();
                game.Step();
                canvas.Draw(game.Stage);
                long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
                if (game.Systems.Pictures.IsLoading)
                {
                    // In a window other threads have the rest of the frame to read them.
                    Thread.Sleep(15);
                }

                // Noted after the bytes were read, so growth of this list isn't counted as the
                // game's. Loading is asked again here: a frame whose pictures arrived during the
                // sleep counts as finished.
                _frames.Add((Rounds.ProcessorTime() - start, bytes, canvas.DrawCalls, game.Systems.Pictures.IsLoading));
            }
        }

        public void Forget() => _frames.Clear();

        public void Tell(string what, bool tellsFrames = false)
        {
            // Sorted, so that positions give the shares: of 1200 frames, index 600 is the median
            // and index 1188 has 12 frames from it to the end. At least one frame must have been
            // recorded.
            double[] times = [.. _frames.Select(static frame => frame.Time).Order()];
            int allocating = _frames.Count(static frame => frame.Bytes > 0);
            Write($"{what}: {times[times.Length / 2]:F2} ms of the processor a frame");
            Write($"  99 of 100 less than {times[times.Length * 99 / 100]:F2}, the longest {times[^1]:F2} (less than 2)");
            Write($"  {allocating} of {times.Length} frames allocate, {_frames.Sum(static frame => frame.Bytes)} bytes together (none)");
            Write($"  {_frames.Max(static frame => frame.Calls)} draw calls at most (fewer than 60)");
            Write($"  pictures are on their way in {_frames.Count(static frame => frame.IsLoading)} frames (none but the first time)");
            if (tellsFrames)
            {
                // Numbers count from 0 at the last emptying of the list, so the listing has to
                // come before Forget.
                foreach ((int number, var frame) in _frames.Index().OrderByDescending(static frame => frame.Item.Time).Take(12))
                {
                    Write($"  frame {number}: {frame.Time:F2} ms, {frame.Bytes} bytes");
                }
            }

            Forget();
        }

        private static void Write(FormattableString line) => Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));
    }
}
