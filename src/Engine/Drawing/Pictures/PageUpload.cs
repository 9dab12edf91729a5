using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>A page on its way to the graphics card, a stripe at a time, so that no frame waits for all of it.</summary>
internal sealed class PageUpload(SpritePage page, PageTexels texels) : IDisposable
{
    private const int StripeTexels = 1 << 18;

    private Texture2D? _texture;
    private int _level;
    private int _row;

    public SpritePage Page => page;

    /// <returns>Whether the page is complete; only then does its texture take the place of an earlier one.</returns>
    public bool Continue(GraphicsDevice device)
    {
        _texture ??= new Texture2D(device, texels.Width, texels.Height, mipmap: true, SurfaceFormat.Color);
        int width = Math.Max(1, texels.Width >> _level), height = Math.Max(1, texels.Height >> _level);
        int rows = Math.Min(height - _row, Math.Max(1, StripeTexels / width));
        _texture.SetData(_level, new Rectangle(0, _row, width, rows), texels.Levels[_level], _row * width, rows * width);
        _row += rows;
        if (_row == height)
        {
            (_level, _row) = (_level + 1, 0);
        }

        if (_level < texels.Levels.Length)
        {
            return false;
        }

        page.Texture?.Dispose();
        (page.Texture, _texture) = (_texture, null);
        return true;
    }

    public void Dispose() => _texture?.Dispose();
}
