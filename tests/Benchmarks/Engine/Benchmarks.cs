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
        var (tree, calls, ratio, _) = Rounds.Compare(frame, bare.Frame);
        Console.WriteLine($"{Crowd.Coins} moving sprites and {Crowd.Labels} outlined labels: tree {tree:0.000} ms, bare calls {calls:0.000} ms, ratio {ratio:0.00} (at most 1.2)");
        Console.WriteLine($"bytes allocated in 3,000 frames: tree {Rounds.Allocated(frame)} (none), bare calls {Rounds.Allocated(bare.Frame)}; draw calls of the tree: {canvas.DrawCalls}");
        if (folder is null)
        {
            return;
        }

        Directory.CreateDirectory(folder);
        frame();
        bench.Save(Path.Combine(folder, "tree.png"));
        bare.Frame();
        bench.Save(Path.Combine(folder, "bare.png"));
    }

    public static void MeasureIdleNodes()
    {
        using var bench = new Workbench();
        var without = bench.Play(new Node { Children = [new Restless()] }).Frame;
        var apart = bench.Play(new Node { Children = [new Restless()] }, new Node { Children = [.. Idle()] }).Frame;
        var beside = bench.Play(new Node { Children = [new Restless(), .. Idle()] }).Frame;
        Console.WriteLine($"{IdleNodes} idle nodes add {Rounds.Compare(apart, without).Difference:0.0000} ms to a frame, "
            + $"{Rounds.Compare(beside, without).Difference:0.0000} ms where a neighbour moves (less than 0.1)");
    }

    /// <summary>Switched off, out of view, and empty ones in turns.</summary>
    private static IEnumerable<Node> Idle() => Enumerable.Range(0, IdleNodes).Select(i => (i % 3) switch
    {
        0 => new Picture(Pictures.IconCoin) { Enabled = false },
        1 => new Picture(Pictures.IconCoin) { X = 5000 + i },
        _ => new Node(),
    });

    private sealed class Restless() : Picture(Pictures.IconCoin)
    {
        protected override void Update() => X = (X + 1) % 100;
    }
}
