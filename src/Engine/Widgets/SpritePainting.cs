using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Widgets;

/// <summary>Paints sprites into rectangles: whole, stretched between their margins, or only in part.</summary>
public static class SpritePainting
{
    /// <summary>Paints the sprite so that its canvas fills the area. Only what lies within the cut is seen.</summary>
    public static void Sprite(
        this Canvas canvas, Sprite sprite, in Bounds area, in Bounds cut, Color color, float light = 0, bool flipped = false)
    {
        if (!sprite.Trim.IsEmpty && canvas.Pictures.TextureFor(sprite) is { } texture)
        {
            var (place, uv) = sprite.PlaceIn(area, flipped);
            if (!cut.Contains(place))
            {
                Cut(ref place, ref uv, cut);
            }

            if (!place.IsEmpty)
            {
                canvas.Quad(texture, place, uv, color, light);
            }
        }

        foreach (var layer in sprite.Over)
        {
            canvas.Sprite(layer, area, cut, color, light, flipped);
        }
    }

    /// <summary>
    /// Paints a sprite whose margins keep their size, times the unit, while its middle stretches. A middle that has less room than it was
    /// drawn with is cut, not pressed together: the graphics card would blur it with what lies beside it.
    /// </summary>
    public static void Slices(this Canvas canvas, Sprite sprite, in Bounds area, in Bounds cut, float unit, Color color, float light = 0)
    {
        if (canvas.Pictures.TextureFor(sprite) is not { } texture)
        {
            return;
        }

        var slice = sprite.Slice;
        unit = Math.Min(
            unit,
            Math.Min(area.Width / Math.Max(1, slice.Left + slice.Right), area.Height / Math.Max(1, slice.Top + slice.Bottom)));
        ReadOnlySpan<float> xs = [area.Left, area.Left + slice.Left * unit, area.Right - slice.Right * unit, area.Right];
        ReadOnlySpan<float> ys = [area.Top, area.Top - slice.Top * unit, area.Bottom + slice.Bottom * unit, area.Bottom];
        var uv = sprite.Uv;
        float u = (uv.Z - uv.X) / sprite.Size.X, v = (uv.W - uv.Y) / sprite.Size.Y;
        float left = uv.X + slice.Left * u, right = uv.Z - slice.Right * u, top = uv.Y + slice.Top * v, bottom = uv.W - slice.Bottom * v;
        float cutX = Math.Max(0, sprite.Size.X - area.Width / unit) / 2 * u, cutY = Math.Max(0, sprite.Size.Y - area.Height / unit) / 2 * v;
        ReadOnlySpan<(float From, float To)> us = [(uv.X, left), (left + cutX, right - cutX), (right, uv.Z)];
        ReadOnlySpan<(float From, float To)> vs = [(uv.Y, top), (top + cutY, bottom - cutY), (bottom, uv.W)];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                var place = new Bounds(xs[column], ys[row + 1], xs[column + 1], ys[row]);
                var part = new Vector4(us[column].From, vs[row].From, us[column].To, vs[row].To);
                if (!cut.Contains(place))
                {
                    Cut(ref place, ref part, cut);
                }

                if (!place.IsEmpty)
                {
                    canvas.Quad(texture, place, part, color, light);
                }
            }
        }
    }

    /// <summary>Where the pixels of a sprite lie when its whole canvas fills the area, and where they lie on their page.</summary>
    internal static (Bounds Place, Vector4 Uv) PlaceIn(this Sprite sprite, in Bounds area, bool flipped)
    {
        var (trim, uv) = (sprite.Trim, sprite.Uv);
        float x = area.Width / sprite.Size.X, y = area.Height / sprite.Size.Y;
        float left = trim.Left * x, right = trim.Right * x, bottom = area.Top - trim.Bottom * y, top = area.Top - trim.Top * y;
        return flipped
            ? (new Bounds(area.Right - right, bottom, area.Right - left, top), new Vector4(uv.Z, uv.Y, uv.X, uv.W))
            : (new Bounds(area.Left + left, bottom, area.Left + right, top), uv);
    }

    private static void Cut(ref Bounds place, ref Vector4 uv, in Bounds cut)
    {
        var left = place.Within(cut);
        float u = (uv.Z - uv.X) / place.Width, v = (uv.W - uv.Y) / place.Height;
        uv = new Vector4(
            uv.X + (left.Left - place.Left) * u,
            uv.Y + (place.Top - left.Top) * v,
            uv.Z - (place.Right - left.Right) * u,
            uv.W - (left.Bottom - place.Bottom) * v);
        place = left;
    }
}
