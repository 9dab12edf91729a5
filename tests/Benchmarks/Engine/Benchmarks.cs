/*
 * Runs three comparisons on a Workbench and prints their results: the tree against bare calls, a
 * tree with and without idle nodes, and a moving row of screens against a still one. Each method
 * builds its scenes with Play, which returns an action for one frame, and hands pairs of these
 * actions to Rounds. Play has already run frames until the pictures were loaded, so loading isn't
 * measured.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;

namespace HoardQuest.Benchmarks.Engine;

/// <summary>What the node tree costs against the plain way of drawing, and what it costs where nothing happens.</summary>
internal static class Benchmarks
{
    private const int IdleNodes = 10_000;

    /// <param name="folder">Where to save the pictures of both sides, to see that they are the same.</param>
    public static void CompareDrawing(string? folder)
    {
        using var bench = new Workbench();
        var (game, canvas, frame) = bench.Play(new Crowd());
        using var bare = new BareCrowd(bench.GraphicsDevice, game.Systems.Pictures);
        // A frame of the tree includes the step of the game as well as its drawing. The ratio is
        // the median of the ratios of single rounds, so it may differ from the quotient of the two
        // printed times.
        var (tree, calls, ratio, _) = Rounds.Compare(frame, bare.Frame);
        Console.WriteLine($"{Crowd.Coins} moving sprites and {Crowd.Labels} outlined labels: tree {tree:0.000} ms, bare calls {calls:0.000} ms, ratio {ratio:0.00} (at most 1.2)");
        Console.WriteLine($"bytes allocated in 3,000 frames: tree {Rounds.Allocated(frame)} (none), bare calls {Rounds.Allocated(bare.Frame)}; draw calls of the tree: {canvas.DrawCalls}");
        var faded = bench.Play(new Node { Anchor = Anchor.Stretch, Alpha = 0.5f, FadesAsOne = true, Children = [new Crowd()] });
        Console.WriteLine($"the same faded as one picture: {Rounds.Allocated(faded.Frame)} bytes allocated in 3,000 frames (none), {faded.Canvas.DrawCalls} draw calls");
        if (folder is null)
        {
            return;
        }

        Directory.CreateDirectory(folder);
        // The faded scene was the last to draw on the shared target, so each side plays a fresh
        // frame right before it is saved.
        frame();
        bench.Save(Path.Combine(folder, "tree.png"));
        bare.Frame();
        bench.Save(Path.Combine(folder, "bare.png"));
    }

    public static void MeasureIdleNodes()
    {
        using var bench = new Workbench();
        var without = bench.Play(new Node { Children = [new Restless()] }).Frame;
        // Here the idle nodes have a parent of their own, away from the moving node. Below they
        // are its siblings, which shows whether movement next to them makes them dearer.
        var apart = bench.Play(new Node { Children = [new Restless()] }, new Node { Children = [.. Idle()] }).Frame;
        var beside = bench.Play(new Node { Children = [new Restless(), .. Idle()] }).Frame;
        Console.WriteLine($"{IdleNodes} idle nodes add {Rounds.Compare(apart, without).Difference:0.0000} ms to a frame, "
            + $"{Rounds.Compare(beside, without).Difference:0.0000} ms where a neighbour moves (less than 0.1)");
    }

    /// <summary>Six screens side by side, of which the window shows one, moved all together.</summary>
    public static void MeasurePanning()
    {
        using var bench = new Workbench();
        // Speed stays 0 here, so Update still runs but X remains 0; the difference to the next
        // scene is the cost of movement alone.
        var still = bench.Play(new Screens()).Frame;
        var moved = bench.Play(new Screens { Speed = 1 });
        var alone = bench.Play(new Screens { Count = 1, Speed = 1 });
        Console.WriteLine($"panning {Screens.NodesOnEach * 6} nodes on six screens adds {Rounds.Compare(moved.Frame, still).Difference:0.000} ms to a frame, "
            + $"{Rounds.Compare(moved.Frame, alone.Frame).Difference:0.000} ms of them for the five out of view; {moved.Canvas.DrawCalls} draw calls, {alone.Canvas.DrawCalls} without those");
    }

    /// <summary>Switched off, out of view, and empty ones in turns.</summary>
    private static IEnumerable<Node> Idle() => Enumerable.Range(0, IdleNodes).Select(i => (i % 3) switch
    {
        0 => new Picture(Pictures.IconCoin) { Enabled = false },
        1 => new Picture(Pictures.IconCoin) { X = 5000 + i },
        _ => new Node(),
    });

    private sealed class Screens : Node
    {
        public const int NodesOnEach = 300;

        private int _frame;

        public int Count { get; init; } = 6;

        public float Speed { get; init; }

        /// <summary>
        /// Count is read only here, so it has to be set in the initializer.
        /// </summary>
        protected override void Created() => Children = [.. Enumerable.Range(0, Count).Select(Screen)];

        /// <summary>
        /// Runs through 1 to 99 times Speed, then jumps back to 0, so the row never drifts away
        /// however many frames are played.
        /// </summary>
        protected override void Update() => X = Speed * (++_frame % 100);

        /// <summary>
        /// Screens stand two stage widths apart, which keeps all but the first out of view. Coins
        /// fill rows of 20: number 47 is at X = 7 * 40 - 400 = -120 and Y = 2 * 40 - 400 = -320.
        /// </summary>
        private static Node Screen(int number) => new()
        {
            X = number * Stage.Width * 2,
            Children =
            [
                .. Enumerable.Range(0, NodesOnEach).Select(i =>
                    new Picture(Pictures.IconCoin) { X = i % 20 * 40 - 400, Y = i / 20 * 40 - 400 }),
            ],
        };
    }

    /// <summary>
    /// Changes its position in every frame, so the scene around it is never at rest.
    /// </summary>
    private sealed class Restless() : Picture(Pictures.IconCoin)
    {
        protected override void Update() => X = (X + 1) % 100;
    }
}
