using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Drawing;

/// <summary>Cuts shapes to a rectangle on the processor, so that lists and masks cost no draw call of their own.</summary>
internal static class Clipping
{
    /// <summary>
    /// Writes the corners that are left to <paramref name="cut"/>, which needs room for four more than the shape has, and counts them.
    /// </summary>
    public static int Cut(ReadOnlySpan<Vertex> shape, in Bounds clip, Span<Vertex> cut)
    {
        Span<Vertex> other = stackalloc Vertex[cut.Length];
        int count = CutSide(shape, cut, new Vector2(1, 0), clip.Left);
        count = CutSide(cut[..count], other, new Vector2(-1, 0), -clip.Right);
        count = CutSide(other[..count], cut, new Vector2(0, 1), clip.Bottom);
        count = CutSide(cut[..count], other, new Vector2(0, -1), -clip.Top);
        other[..count].CopyTo(cut);
        return count;
    }

    /// <summary>
    /// Moves what lies beyond the height <paramref name="from"/> out of a shape into <paramref name="edge"/>, and fades it there towards
    /// the height <paramref name="end"/>. Returns how many corners the edge has.
    /// </summary>
    /// <param name="outward">
    /// 1 at an upper edge, -1 at a lower one. The two heights don't tell which: where both should be the same, rounding can make either
    /// the higher one.
    /// </param>
    public static int TakeEdge(Span<Vertex> shape, ref int corners, float outward, float from, float end, Span<Vertex> edge)
    {
        if (outward * (end - from) <= 0)
        {
            return 0;
        }

        Span<Vertex> rest = stackalloc Vertex[shape.Length];
        int count = CutSide(shape[..corners], edge, new Vector2(0, outward), outward * from);
        corners = CutSide(shape[..corners], rest, new Vector2(0, -outward), -outward * from);
        rest[..corners].CopyTo(shape);
        foreach (ref var corner in edge[..count])
        {
            corner.Color *= (end - corner.Position.Y) / (end - from);
        }

        return count;
    }

    private static int CutSide(ReadOnlySpan<Vertex> shape, Span<Vertex> kept, Vector2 inward, float edge)
    {
        int count = 0;
        for (int i = 0; i < shape.Length; i++)
        {
            ref readonly var here = ref shape[i];
            ref readonly var next = ref shape[i + 1 < shape.Length ? i + 1 : 0];
            float inside = Vector2.Dot(here.Position, inward) - edge, nextInside = Vector2.Dot(next.Position, inward) - edge;
            if (inside >= 0)
            {
                kept[count++] = here;
            }

            if (inside >= 0 != nextInside >= 0)
            {
                kept[count++] = Between(here, next, inside / (inside - nextInside));
            }
        }

        return count;
    }

    private static Vertex Between(in Vertex a, in Vertex b, float share) => new()
    {
        Position = Vector2.Lerp(a.Position, b.Position, share),
        Color = Color.Lerp(a.Color, b.Color, share),
        Uv = Vector2.Lerp(a.Uv, b.Uv, share),
    };
}
