using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Widgets;

/// <summary>Paints the part of a sprite that a clock's hand has passed, for countdowns and counters.</summary>
internal static class SectorPainting
{
    /// <param name="share">How far the hand has come since twelve, from 0 to 1.</param>
    public static void Sector(this Canvas canvas, Sprite sprite, in Bounds area, float share, Color color, float light, bool flipped)
    {
        var (sin, cos) = MathF.SinCos(share * MathF.Tau);
        var hand = new Vector2(sin, cos);
        var (place, uv) = sprite.PlaceIn(area, flipped);
        if (!sprite.Trim.IsEmpty && canvas.Pictures.TextureFor(sprite) is { } texture)
        {
            // Each half of the clock is cut by one straight line at most, so it stays convex.
            Span<Vector2> corners = stackalloc Vector2[5], uvs = stackalloc Vector2[5];
            for (int half = 0; half <= 1; half++)
            {
                int count = Passed(area.Center, hand, share * 2 - half, HalfOf(area, half).Within(place), corners);
                for (int i = 0; i < count; i++)
                {
                    float x = (corners[i].X - place.Left) / place.Width, y = (place.Top - corners[i].Y) / place.Height;
                    uvs[i] = new Vector2(MathHelper.Lerp(uv.X, uv.Z, x), MathHelper.Lerp(uv.Y, uv.W, y));
                }

                if (count >= 3)
                {
                    canvas.Shape(texture, corners[..count], uvs[..count], color, light);
                }
            }
        }

        foreach (var layer in sprite.Over)
        {
            canvas.Sector(layer, area, share, color, light, flipped);
        }
    }

    private static Bounds HalfOf(in Bounds area, int half) =>
        half == 0 ? area with { Left = area.Center.X } : area with { Right = area.Center.X };

    /// <summary>Writes the corners of the part of a half that the hand has passed, and counts them.</summary>
    private static int Passed(Vector2 center, Vector2 hand, float share, in Bounds half, Span<Vector2> corners)
    {
        if (half.IsEmpty || share <= 0)
        {
            return 0;
        }

        ReadOnlySpan<Vector2> whole =
            [new(half.Left, half.Top), new(half.Right, half.Top), new(half.Right, half.Bottom), new(half.Left, half.Bottom)];
        int count = 0;
        for (int i = 0; i < whole.Length; i++)
        {
            Vector2 here = whole[i], next = whole[(i + 1) % whole.Length];
            float behind = share >= 1 ? 1 : Behind(here - center, hand), nextBehind = share >= 1 ? 1 : Behind(next - center, hand);
            if (behind >= 0)
            {
                corners[count++] = here;
            }

            if (behind >= 0 != nextBehind >= 0)
            {
                corners[count++] = Vector2.Lerp(here, next, behind / (behind - nextBehind));
            }
        }

        return count;
    }

    private static float Behind(Vector2 point, Vector2 hand) => hand.X * point.Y - hand.Y * point.X;
}
