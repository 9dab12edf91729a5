using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Drawing;

/// <summary>What is known of a picture without its pixels. Sizes are in picture pixels, y downward from the canvas' top left.</summary>
public sealed class Sprite
{
    private readonly Sprite[] _over;
    private readonly short[] _skyline;

    internal Sprite(string name, Vector2 size, Rectangle trim, Margins slice, SpritePage page, Vector4 uv, Sprite[] over, short[] skyline)
    {
        (Name, Size, Trim, Slice, Page, Uv) = (name, size, trim, slice, page, uv);
        (_over, _skyline) = (over, skyline);
    }

    public string Name { get; }

    /// <summary>The whole canvas.</summary>
    public Vector2 Size { get; }

    /// <summary>
    /// The part that has pixels: none for a mere joint of a figure, and the whole canvas for a picture with margins. A part that moves may
    /// reach beyond the canvas.
    /// </summary>
    public Rectangle Trim { get; }

    /// <summary>The part that has pixels in any of the picture's layers.</summary>
    public Rectangle Seen
    {
        get
        {
            var seen = Trim;
            foreach (var layer in _over)
            {
                seen = Rectangle.Union(seen, layer.Trim);
            }

            return seen;
        }
    }

    /// <summary>How far down each strip of the canvas is empty, from left to right. Only pictures whose outline matters have one.</summary>
    public ReadOnlySpan<short> Skyline => _skyline;

    /// <summary>Nine-slice margins, zero if there are none.</summary>
    public Margins Slice { get; }

    public SpritePage Page { get; }

    /// <summary>Left, top, right and bottom of <see cref="Trim"/> on its page, from 0 to 1.</summary>
    public Vector4 Uv { get; }

    /// <summary>
    /// The other layers of a picture whose parts can move, from back to front. To draw the picture as a whole,
    /// draw them over it, in the same rectangle. Nearly always none.
    /// </summary>
    public ReadOnlySpan<Sprite> Over => _over;
}
