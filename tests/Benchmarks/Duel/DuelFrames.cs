using System.Globalization;
using HoardQuest.Benchmarks.Engine;
using HoardQuest.Engine.Drawing;
using HoardQuest.Game.Tests.Duel;

namespace HoardQuest.Benchmarks.Duel;

/// <summary>Whole duels against the server's player, from the first throw to the last.</summary>
internal static class DuelFrames
{
    // During the first duels, the runtime still recompiles hot methods.
    private const int WarmDuels = 2;
    private const int Duels = 3;

    // A duel takes minutes, and the renderer of a machine without a graphics card can't keep up with so many pictures.
    private const int FramesPerPicture = 10;

    public static void Measure()
    {
        Workbench? bench = null;
        PlayedGame.Play(
            game =>
            {
                using (bench)
                {
                    Measure(game, bench!);
                }
            },
            DuelGame.Prepare,
            around: surroundings => surroundings with { Device = (bench = new Workbench()).GraphicsDevice });
    }

    private static void Measure(PlayedGame game, Workbench bench)
    {
        using Canvas canvas = new(bench.GraphicsDevice, game.Game.Systems.Pictures);
        Recorder frames = new(game, canvas);
        DuelGame duel = new(game) { Frames = _ => frames.Play() };
        for (int i = 0; i < WarmDuels + Duels; i++)
        {
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            frames.IsCounting = i >= WarmDuels;
            duel.Play(() => frames.IsCounting &= DuelGame.ScreenOf(game) is { Arena: { Player1.HP: > 0, Player2.HP: > 0 } });
            frames.EndDuel();
            duel.Collect(game);
        }

        frames.Tell();
    }

    /// <summary>Plays frames and notes what each costs, and whether it talked with the server.</summary>
    private sealed class Recorder(PlayedGame game, Canvas canvas)
    {
        private readonly List<(double Time, long Bytes, bool IsDrawn, bool Talks, bool IsLate)> _frames = new(100_000);
        private int _played;
        private int _duel;

        public bool IsCounting { get; set; }

        public void Play()
        {
            int sent = game.Network.Sent.Count;
            bool talks = game.Game.Loop.IsOnErrand;
            double start = Rounds.ProcessorTime();
            long before = GC.GetAllocatedBytesForCurrentThread();
            game.Step();
            bool isDrawn = _played++ % FramesPerPicture == 0;
            if (isDrawn)
            {
                canvas.Draw(game.Stage);
            }

            long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            if (IsCounting)
            {
                _frames.Add((Rounds.ProcessorTime() - start, bytes, isDrawn, talks || game.Network.Sent.Count > sent, false));
            }
        }

        /// <summary>Marks the frames of the duel's second half, by which everything in its scene has been shown once.</summary>
        public void EndDuel()
        {
            IsCounting = false;
            for (int i = (_duel + _frames.Count) / 2; i < _frames.Count; i++)
            {
                _frames[i] = _frames[i] with { IsLate = true };
            }

            _duel = _frames.Count;
        }

        public void Tell()
        {
            var quiet = _frames.Where(static frame => !frame.Talks).ToArray();
            double[] times = [.. quiet.Where(static frame => frame.IsDrawn).Select(static frame => frame.Time).Order()];
            Write($"{Duels} duels: {times[times.Length / 2]:F2} ms of the processor a frame, 99 of 100 less than {times[times.Length * 99 / 100]:F2}, the longest {times[^1]:F2}");
            Write($"  {quiet.Count(static frame => frame.Bytes > 0)} of {quiet.Length} frames allocate; {_frames.Count - quiet.Length} more ask the server or read its answers");
            Write($"  second halves: {quiet.Count(static frame => frame is { IsLate: true, Bytes: > 0 })} of {quiet.Count(static frame => frame.IsLate)} frames allocate");
        }

        private static void Write(FormattableString line) => Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));
    }
}
