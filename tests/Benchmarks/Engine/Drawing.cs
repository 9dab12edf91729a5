/*
 * Compares the node tree with bare drawing calls in a single run, then measures what idle nodes
 * add. Compare creates the device with one frame of the game and calls Measure, which draws on an
 * off-screen target. Tree and BareCalls.Draw are the two sides; both take positions from
 * PositionOf and advance the same _time. Time gives the mean of many frames and Median picks the
 * middle of several such means.
 */
using System.Diagnostics;
using FontStashSharp;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using FontStyle = HoardQuest.Engine.Text.FontStyle;

namespace HoardQuest.Benchmarks.Engine;

/// <summary>1,000 moving sprites and 50 outlined labels, through the node tree and through bare calls; then nodes that do nothing.</summary>
internal sealed class Drawing : Microsoft.Xna.Framework.Game
{
    private const int Sprites = 1000;
    private const int Labels = 50;
    private const int Frames = 300;
    private const int Rounds = 9;
    private const int IdleNodes = 10_000;

    /// <summary>
    /// Kept apart from the tree that shows them, since Tree sets their positions directly in each
    /// frame.
    /// </summary>
    private readonly Picture[] _pictures = [.. Enumerable.Range(0, Sprites).Select(_ => new Picture(Pictures.IconCoin) { Width = 48, Height = 48 })];
    private double _time;

    /// <summary>
    /// The manager registers itself with the game as it is constructed, so nothing has to hold on
    /// to it.
    /// </summary>
    private Drawing() => _ = new GraphicsDeviceManager(this) { GraphicsProfile = GraphicsProfile.HiDef };

    public static void Compare()
    {
        using var drawing = new Drawing();
        // The device exists only after the game has been initialized, which this does without
        // entering the endless loop of Run.
        drawing.RunOneFrame();
        drawing.Measure();
    }

    private void Measure()
    {
        using var target = new RenderTarget2D(GraphicsDevice, 540, 960);
        GraphicsDevice.SetRenderTarget(target);
        using var game = new HeadlessGame(new Surroundings { Device = GraphicsDevice });
        using var canvas = new Canvas(GraphicsDevice, game.Systems.Pictures);
        game.Stage.Permanent.Add(new Node { Anchor = Anchor.Stretch, Children = _pictures });
        game.Stage.Permanent.Add(new Node
        {
            Anchor = Anchor.Stretch,
            Children = [.. Enumerable.Range(0, Labels).Select(i => new Label($"Label {i:00}") { Font = new FontStyle { Size = 44 }, Place = PlaceOf(i) })],
        });
        // Has to come before any timing, or the loading of pictures would be measured, too.
        Warm(game, canvas);

        using var bare = new BareCalls(GraphicsDevice, game.Systems.Pictures);
        // Both sides move the clock on by 0.016 for each frame, so the coins move in both.
        Action[] sides = [() => Tree(canvas, game.Stage), () => bare.Draw(_time += 0.016)];
        // One unrecorded turn for each side, so that first calls don't count.
        Array.ForEach(sides, side => Time(side));
        // The sides alternate within a round, so a slow moment of the machine tends to hit both.
        // ToArray plays the rounds now; without it, each Median below would play them all again.
        var rounds = Enumerable.Range(0, Rounds).Select(_ => (Tree: Time(sides[0]), Bare: Time(sides[1]))).ToArray();
        long before = GC.GetAllocatedBytesForCurrentThread();
        // Ten turns of 300 frames, hence the division by 10 and by Frames below.
        for (int i = 0; i < 10; i++)
            Time(sides[0]);

        Console.WriteLine($"tree {Median(rounds.Select(r => r.Tree)):0.000} ms, bare calls {Median(rounds.Select(r => r.Bare)):0.000} ms, "
            + $"ratio {Median(rounds.Select(r => r.Tree / r.Bare)):0.00} (at most 1.2)");
        Console.WriteLine($"allocated per frame: {(GC.GetAllocatedBytesForCurrentThread() - before) / 10.0 / Frames:0.0} bytes; draw calls: {canvas.DrawCalls}");

        // Three kinds that have nothing to show: switched off, far out of view, and empty. Integer
        // division makes 3,333 of each.
        var idle = new Node
        {
            Children =
            [
                .. Enumerable.Range(0, IdleNodes / 3).Select(_ => new Picture(Pictures.IconCoin) { Enabled = false }),
                .. Enumerable.Range(0, IdleNodes / 3).Select(i => new Picture(Pictures.IconCoin) { X = 5000 + i }),
                .. Enumerable.Range(0, IdleNodes / 3).Select(_ => new Node()),
            ],
        };
        // Nothing is measured yet: the query runs when Median reads it, after the nodes have
        // joined the stage and one turn has passed. Each round times the same stage with the nodes
        // off and then on, and keeps the difference.
        var added = Enumerable.Range(0, Rounds).Select(_ =>
        {
            idle.Enabled = false;
            double without = Time(sides[0]);
            idle.Enabled = true;
            return Time(sides[0]) - without;
        });
        game.Stage.Permanent.Add(idle);
        Time(sides[0]);
        Console.WriteLine($"{IdleNodes} idle nodes add {Median(added):0.000} ms (less than 0.1)");
        // The target is disposed of when the method ends, so the device lets go of it first.
        GraphicsDevice.SetRenderTarget(null);
    }

    /// <summary>
    /// Draws at least once before it asks whether pictures are still loading, and steps the game
    /// until none is.
    /// </summary>
    private static void Warm(HeadlessGame game, Canvas canvas)
    {
        do
        {
            canvas.Draw(game.Stage);
            game.Step();
        }
        while (game.Systems.Pictures.IsLoading);
    }

    private static Place PlaceOf(int i) => (20 + i % 5 * 205, 20 + i / 5 * 180, 200, 60);

    /// <summary>
    /// Expects exactly as many values as there are rounds: of nine sorted values, index 9 / 2 = 4
    /// is the middle one.
    /// </summary>
    private static double Median(IEnumerable<double> values) => values.Order().ElementAt(Rounds / 2);

    /// <summary>
    /// Milliseconds of real time for one frame, averaged over 300, so work of other processes
    /// counts as well.
    /// </summary>
    private static double Time(Action frame)
    {
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Frames; i++)
            frame();

        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames;
    }

    /// <summary>
    /// Sets the positions by hand and draws; the game isn't stepped, so its step is no part of the
    /// measured time.
    /// </summary>
    private void Tree(Canvas canvas, Stage stage)
    {
        _time += 0.016;
        for (int i = 0; i < _pictures.Length; i++)
            _pictures[i].Position = PositionOf(i, _time);

        canvas.Draw(stage);
    }

    private static Vector2 PositionOf(int i, double time)
    {
        var (sin, cos) = MathF.SinCos((float)time + i);
        return new Vector2(cos * (i % 500), sin * (i % 900));
    }

    /// <summary>
    /// Owns its batch and font systems, while the coin's texture belongs to the picture store and
    /// isn't disposed of here.
    /// </summary>
    private sealed class BareCalls : IDisposable
    {
        private readonly SpriteBatch _batch;
        private readonly Sprite _sprite;
        private readonly Texture2D _texture;
        private readonly FontSystem _plain = new();
        private readonly FontSystem _outline;
        /// <summary>
        /// Built once, so that drawing doesn't format strings.
        /// </summary>
        private readonly string[] _texts = [.. Enumerable.Range(0, Labels).Select(i => $"Label {i:00}")];

        public BareCalls(GraphicsDevice device, PictureStore pictures)
        {
            _batch = new SpriteBatch(device);
            _sprite = pictures.Get(Pictures.IconCoin);
            _texture = pictures.TextureFor(_sprite)!;
            _outline = new FontSystem(new FontSystemSettings());
            byte[] font = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "content/fonts/OpenSans_SemiCondensed-ExtraBold.ttf"));
            _plain.AddFont(font);
            _outline.AddFont(font);
        }

        public void Draw(double time)
        {
            _batch.GraphicsDevice.Clear(Color.Black);
            // Halves all coordinates: 1080 by 1920 units fill the target of 540 by 960 pixels, and
            // (540, 960) below is their middle.
            _batch.Begin(transformMatrix: Matrix.CreateScale(0.5f));
            float scale = 48 / _sprite.Size.X;
            for (int i = 0; i < Sprites; i++)
                _batch.Draw(_texture, PositionOf(i, time) + new Vector2(540, 960), _sprite.Trim with { X = 0, Y = 0 }, Color.White, 0, _sprite.Size / 2, scale, SpriteEffects.None, 0);

            var (outline, plain) = (_outline.GetFont(60), _plain.GetFont(60));
            for (int i = 0; i < Labels; i++)
            {
                var place = PlaceOf(i);
                var at = new Vector2(place.X, place.Y);
                // The order matters, as later calls cover earlier ones: dark text 3 units lower,
                // dark text in place, and white on top.
                outline.DrawText(_batch, _texts[i], at + new Vector2(0, 3), FontStyle.DefaultInk);
                outline.DrawText(_batch, _texts[i], at, FontStyle.DefaultInk);
                plain.DrawText(_batch, _texts[i], at, Color.White);
            }

            _batch.End();
        }

        public void Dispose()
        {
            _batch.Dispose();
            _plain.Dispose();
            _outline.Dispose();
        }
    }
}
