using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>Draws the stage on the screen. Where the window is wider than the game, the game's surroundings go on beside it: far out of focus, dark, and slow to follow.</summary>
internal sealed class WideWindow(GraphicsDevice device) : IDisposable
{
    /// <summary>How often the picture is halved; what is left of it has no edges any more.</summary>
    private const int Halvings = 7;

    private const float FollowShare = 0.06f;

    private static readonly Color Dark = new(0.34f, 0.29f, 0.5f);

    private readonly SpriteBatch _batch = new(device);
    private readonly List<RenderTarget2D> _sizes = [];
    private RenderTarget2D? _glow;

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
        for (int i = 1; i < _sizes.Count; i++)
        {
            Copy(_sizes[i - 1], _sizes[i], Color.White);
        }

        Copy(_sizes[^1], _glow!, isNew ? Color.White : Color.White * FollowShare);
        device.SetRenderTarget(null);
        device.Clear(Color.Black);
        _batch.Begin(SpriteSortMode.Deferred, BlendState.Opaque, SamplerState.LinearClamp);
        _batch.Draw(_glow, Cover(screen.BackBufferWidth, screen.BackBufferHeight), Dark);
        _batch.Draw(_sizes[0], view.Bounds, Color.White);
        _batch.End();
    }

    public void Dispose()
    {
        Release();
        _batch.Dispose();
    }

    // As large as it must be to leave no gap, round the middle of the window.
    private static Rectangle Cover(int width, int height)
    {
        float scale = Math.Max(width / Stage.Width, height / Stage.Height);
        int w = (int)MathF.Ceiling(Stage.Width * scale), h = (int)MathF.Ceiling(Stage.Height * scale);
        return new Rectangle((width - w) / 2, (height - h) / 2, w, h);
    }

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

        // Larger than the last of them, so that the light has no corners when it is stretched.
        _glow = new RenderTarget2D(device, _sizes[^2].Width, _sizes[^2].Height, false, SurfaceFormat.Color, DepthFormat.None, 0, RenderTargetUsage.PreserveContents);
        return true;
    }

    private void Copy(Texture2D from, RenderTarget2D to, Color color)
    {
        device.SetRenderTarget(to);
        _batch.Begin(SpriteSortMode.Deferred, BlendState.AlphaBlend, SamplerState.LinearClamp);
        _batch.Draw(from, to.Bounds, color);
        _batch.End();
    }

    private void Release()
    {
        _sizes.ForEach(static size => size.Dispose());
        _sizes.Clear();
        _glow?.Dispose();
        _glow = null;
    }
}
