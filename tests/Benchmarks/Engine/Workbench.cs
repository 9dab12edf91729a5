using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Benchmarks.Engine;

/// <summary>A graphics device with a picture half the size of the game's to draw on, and games that play on it.</summary>
internal sealed class Workbench : Microsoft.Xna.Framework.Game
{
    public const float PixelsPerUnit = 0.5f;

    private readonly List<IDisposable> _used = [];

    public Workbench()
    {
        _ = new GraphicsDeviceManager(this) { GraphicsProfile = GraphicsProfile.HiDef };
        RunOneFrame();
        Target = new RenderTarget2D(GraphicsDevice, 540, 960);
        GraphicsDevice.SetRenderTarget(Target);
    }

    public RenderTarget2D Target { get; }

    /// <summary>Starts a game with these nodes. The action plays one frame of it: a step of the loop, and the picture.</summary>
    public (HeadlessGame Game, Canvas Canvas, Action Frame) Play(params ReadOnlySpan<HoardQuest.Engine.Nodes.Node> nodes)
    {
        var game = new HeadlessGame(new Surroundings { Device = GraphicsDevice });
        var canvas = new Canvas(GraphicsDevice, game.Systems.Pictures);
        _used.AddRange([canvas, game]);
        foreach (var node in nodes)
        {
            game.Stage.Permanent.Add(node);
        }

        void Frame()
        {
            game.Step();
            canvas.Draw(game.Stage);
        }

        do
        {
            Frame();
        }
        while (game.Systems.Pictures.IsLoading);

        return (game, canvas, Frame);
    }

    public void Save(string file)
    {
        GraphicsDevice.SetRenderTarget(null);
        using (var stream = File.Create(file))
        {
            Target.SaveAsPng(stream, Target.Width, Target.Height);
        }

        GraphicsDevice.SetRenderTarget(Target);
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
        {
            GraphicsDevice.SetRenderTarget(null);
            _used.ForEach(used => used.Dispose());
            Target.Dispose();
        }

        base.Dispose(disposing);
    }
}
