using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>
/// Draws the stage on the screen. Where the window has other proportions, the picture's edges go on beside it: blurred, darker, and slow
/// to follow.
/// </summary>
internal sealed class WideWindow(GraphicsDevice device) : IDisposable
{
    /// <summary>How often the picture is halved, and how often that is undone to make it soft.</summary>
    private const int Halvings = 7;
    private const int Doublings = 4;

    /// <summary>
    /// How much of the picture is shown again beside it, from its edge inwards. A rim as narrow as this shows the scenery, not the windows
    /// that lie over it.
    /// </summary>
    private const float Rim = 0.07f;

    private const float FollowShare = 0.06f;

    // The colour of dusk. Without it, sand and wood would show as brown stripes.
    private static readonly Color Dark = new(0.34f, 0.28f, 0.58f);

    private readonly SpriteBatch _batch = new(device);
    private readonly List<RenderTarget2D> _sizes = [];
    private RenderTarget2D? _surroundings;

    public void Draw(Canvas canvas, Stage stage)
    {
        var screen = device.PresentationParameters;
        var view = Letterbox.Fit(screen.BackBufferWidth, screen.BackBufferHeight);
        if (view.Width >= screen.BackBufferWidth - 1 && view.Height >= screen.BackBufferHeight - 1)
        {
            Release();
            canvas.Draw(stage);
            return;
        }

        bool isNew = Fit(view.Width, view.Height);
        device.SetRenderTarget(_sizes[0]);
        canvas.Draw(stage);
        Soften(isNew ? 1 : FollowShare);
        device.SetRenderTarget(null);
        device.Clear(Color.Black);
        _batch.Begin(SpriteSortMode.Deferred, BlendState.Opaque, SamplerState.LinearClamp);
        GoOnBeside(view.Bounds, screen.BackBufferWidth, screen.BackBufferHeight);
        _batch.Draw(_sizes[0], view.Bounds, Color.White);
        _batch.End();
    }

    public void Dispose()
    {
        Release();
        _batch.Dispose();
    }

    // Makes ever smaller copies of the picture, and enlarges the last one part of the way back. The picture itself stays as it is.
    private void Soften(float share)
    {
        for (int i = 1; i <= Halvings; i++)
        {
            Copy(_sizes[i - 1], _sizes[i], 1);
        }

        for (int i = Halvings; i > Halvings - Doublings; i--)
        {
            Copy(_sizes[i], _sizes[i - 1], 1);
        }

        Copy(_sizes[Halvings - Doublings], _surroundings!, share);
    }

    // Mirrored at the game's edges, so that sky meets sky and ground meets ground.
    private void GoOnBeside(Rectangle game, int width, int height)
    {
        int across = (int)(_surroundings!.Width * Rim), upright = (int)(_surroundings.Height * Rim);
        Mirror(new(0, 0, across, _surroundings.Height), new(0, game.Y, game.X, game.Height), SpriteEffects.FlipHorizontally);
        Mirror(
            new(_surroundings.Width - across, 0, across, _surroundings.Height),
            new(game.Right, game.Y, width - game.Right, game.Height),
            SpriteEffects.FlipHorizontally);
        Mirror(new(0, 0, _surroundings.Width, upright), new(game.X, 0, game.Width, game.Y), SpriteEffects.FlipVertically);
        Mirror(
            new(0, _surroundings.Height - upright, _surroundings.Width, upright),
            new(game.X, game.Bottom, game.Width, height - game.Bottom),
            SpriteEffects.FlipVertically);
    }

    private void Mirror(Rectangle rim, Rectangle beside, SpriteEffects flip) =>
        _batch.Draw(_surroundings, beside, rim, Dark, 0, default, flip, 0);

    private bool Fit(int width, int height)
    {
        if (_sizes.Count > 0 && _sizes[0].Width == width && _sizes[0].Height == height)
        {
            return false;
        }

        Release();
        for (int i = 0; i <= Halvings; i++)
        {
            _sizes.Add(new RenderTarget2D(device, Math.Max(1, width >> i), Math.Max(1, height >> i)));
        }

        try
        {
            // With 8 bits a channel, colours that follow so slowly would stop short of their goal, and stripes would stay.
            _surroundings = Surroundings(SurfaceFormat.HalfVector4);
        }
        catch (NotSupportedException)
        {
            _surroundings = Surroundings(SurfaceFormat.Color);
        }

        return true;
    }

    private RenderTarget2D Surroundings(SurfaceFormat format)
    {
        var soft = _sizes[Halvings - Doublings];
        return new(device, soft.Width, soft.Height, false, format, DepthFormat.None, 0, RenderTargetUsage.PreserveContents);
    }

    private void Copy(Texture2D from, RenderTarget2D to, float share)
    {
        device.SetRenderTarget(to);
        _batch.Begin(SpriteSortMode.Deferred, BlendState.AlphaBlend, SamplerState.LinearClamp);
        _batch.Draw(from, to.Bounds, Color.White * share);
        _batch.End();
    }

    private void Release()
    {
        _sizes.ForEach(static size => size.Dispose());
        _sizes.Clear();
        _surroundings?.Dispose();
        _surroundings = null;
    }
}
