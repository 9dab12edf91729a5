using HoardQuest.Engine.Drawing;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Dice;

/// <summary>
/// Paints a die in any pose, seen from above and in front of the table: rounded ivory, the pictures of up to three faces, and one
/// outline round it all.
/// </summary>
internal sealed class CubeView
{
    /// <summary>Units for half the width of a die.</summary>
    public const float Unit = 122;

    private const float Tilt = 52 * (MathF.PI / 180);
    private const float Roundness = 0.17f;
    private const float FaceSize = 0.88f;
    private const float OutlineWidth = 14;
    private const float RimWidth = 22;

    // Sides are painted with cut corners to stay within the rounded outline. These are half the width of a side, and half the length of
    // its edges between the cuts.
    private const float SideSize = 0.94f;
    private const float SideBetweenCorners = 0.84f;

    // No edge is painted beside a face that is seen at so flat an angle.
    private const float Grazing = 0.05f;

    // From here on an edge has its whole width.
    private const float FullRim = 0.3f;
    private const int CornersOfHull = 8;
    private const int PointsOfArc = 4;

    // What is near the player looks larger.
    private const float Nearness = 0.022f;

    private static readonly Vector3 View = new(0, -MathF.Cos(Tilt), MathF.Sin(Tilt));
    private static readonly Vector3 Light = Vector3.Normalize(new Vector3(-0.4f, -0.35f, 1));
    private const float InTheShade = 0.45f;
    private const float InTheLight = 0.85f;
    private static readonly Color Shade = new(0xD0, 0xB2, 0xB2);
    private static readonly Color Ivory = new(0xF3, 0xDD, 0xB8);
    private static readonly Color Gleam = new(0xFD, 0xF7, 0xED);

    /// <summary>The pose without the correction of the faces.</summary>
    public CubePose Pose { get; set; }

    /// <summary>Turns the faces, so that the right one ends on top.</summary>
    public Quaternion Faces { get; set; } = Quaternion.Identity;

    public float Alpha { get; set; } = 1;

    public float Scale { get; set; } = 1;

    /// <summary>The place of a point over the table, in units from its middle.</summary>
    public static Vector2 Project(Vector3 point, float unit = Unit) =>
        new Vector2(point.X, (point.Y * MathF.Sin(Tilt)) + (point.Z * MathF.Cos(Tilt))) * unit;

    public void PaintShadow(Canvas canvas, Sprite shadow)
    {
        float height = Math.Max(0, Pose.Place.Z - 1);
        float width = 3.6f * Unit * Scale / (1 + (height * 0.12f));
        canvas.Turned(
            shadow,
            Project(Pose.Place with { Z = 0 }) + new Vector2(Unit * 0.16f, -Unit * 0.1f),
            width,
            0,
            new Color(Color.White, Alpha / (1 + (height * 0.5f))));
    }

    public void Paint(Canvas canvas, Sprite edge)
    {
        float size = Unit * Scale * (1 - (Pose.Place.Y * Nearness) + ((Pose.Place.Z - 1) * Nearness));
        var turn = Quaternion.Normalize(Pose.Turn * Faces);
        Span<Vector2> hull = stackalloc Vector2[CornersOfHull * PointsOfArc];
        hull = hull[..Outline(turn, size, hull)];
        canvas.Shape(canvas.White, hull, hull, new Color(Ivory, Alpha));
        for (var side = CubeSide.One; side <= CubeSide.Six; side++)
        {
            PaintFace(canvas, side, turn, size);
        }

        PaintRims(canvas, edge, turn, size, hull);
        PaintOutline(canvas, edge, hull);
    }

    private void PaintFace(Canvas canvas, CubeSide side, Quaternion turn, float size)
    {
        var normal = Vector3.Transform(side.Normal(), turn);
        if (Vector3.Dot(normal, View) <= 0.02f || canvas.Pictures.TextureFor(canvas.Pictures.Get(side.Picture())) is not { } texture)
        {
            return;
        }

        var up = Vector3.Transform(side.Top(), turn);
        var right = Vector3.Cross(up, normal);
        // The face that counts looks up into the light. The others are in the shade, so that nobody takes them for it.
        var light = new Color(Color.Lerp(Shade, Color.White, (Vector3.Dot(normal, Light) - InTheShade) / (InTheLight - InTheShade)), Alpha);
        PaintSide(canvas, normal, up, right, size, light);
        (up, right) = (up * FaceSize, right * FaceSize);
        canvas.Part(
            texture,
            [At(normal + up - right, size), At(normal + up + right, size), At(normal - up + right, size), At(normal - up - right, size)],
            canvas.Pictures.Get(side.Picture()).Uv,
            light);
    }

    /// <summary>
    /// Paints the ivory round a picture as light as the picture. The hard edges of this shape lie hidden below the smooth rims and outline.
    /// </summary>
    private void PaintSide(Canvas canvas, Vector3 normal, Vector3 up, Vector3 right, float size, Color light)
    {
        Span<Vector2> corners = stackalloc Vector2[8];
        for (int i = 0; i < 4; i++)
        {
            corners[2 * i] = At(normal + (up * SideSize) - (right * SideBetweenCorners), size);
            corners[(2 * i) + 1] = At(normal + (up * SideSize) + (right * SideBetweenCorners), size);
            (up, right) = (right, -up);
        }

        canvas.Shape(
            canvas.White,
            corners,
            corners,
            new Color(Ivory.R * light.R / 255, Ivory.G * light.G / 255, Ivory.B * light.B / 255, light.A));
    }

    /// <summary>Light catches the edges between the faces that are seen.</summary>
    private void PaintRims(Canvas canvas, Sprite edge, Quaternion turn, float size, ReadOnlySpan<Vector2> hull)
    {
        if (canvas.Pictures.TextureFor(edge) is not { } texture)
        {
            return;
        }

        // Opaque, so that nothing shows where three of them meet.
        var light = new Color(Gleam, Alpha);
        for (var side = CubeSide.One; side <= CubeSide.Six; side++)
        {
            for (var other = side + 1; other <= CubeSide.Six; other++)
            {
                Vector3 one = Vector3.Transform(side.Normal(), turn), two = Vector3.Transform(other.Normal(), turn);
                var along = Vector3.Cross(one, two);
                float seen = Math.Min(Vector3.Dot(one, View), Vector3.Dot(two, View));
                if (along == Vector3.Zero || seen <= Grazing)
                {
                    continue;
                }

                // The edges meet at the corner nearest to the viewer, and end below the outline.
                Vector2 middle = At(one + two, size), half = At(one + two + along, size) - middle;
                var across = Vector2.Normalize(new Vector2(-half.Y, half.X)) * (RimWidth / 2 * Math.Min(1, seen / FullRim));
                canvas.Part(
                    texture,
                    [
                        Within(hull, middle + across, -half), Within(hull, middle + across, half),
                        Within(hull, middle - across, half), Within(hull, middle - across, -half),
                    ],
                    Across(edge),
                    light);
            }
        }
    }

    /// <summary>The end of a line that starts inside the outline, or the point where the line crosses the outline.</summary>
    private static Vector2 Within(ReadOnlySpan<Vector2> outline, Vector2 from, Vector2 way)
    {
        float share = 1;
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 side = outline[(i + 1) % outline.Length] - outline[i], there = outline[i] - from;
            float room = (there.X * side.Y) - (there.Y * side.X), speed = (way.X * side.Y) - (way.Y * side.X);
            share = room > 0 && speed > 0 ? Math.Min(share, room / speed) : share;
        }

        return from + (way * share);
    }

    private Vector2 At(Vector3 point, float size) => Project(Pose.Place) + Project(point, size);

    /// <summary>Writes the silhouette anticlockwise: that of the inner corners, each with an arc round it.</summary>
    private int Outline(Quaternion turn, float size, Span<Vector2> outline)
    {
        Span<Vector2> corners = stackalloc Vector2[CornersOfHull];
        for (int i = 0; i < corners.Length; i++)
        {
            Vector3 corner = new((i & 1) == 0 ? -1 : 1, (i & 2) == 0 ? -1 : 1, (i & 4) == 0 ? -1 : 1);
            corners[i] = At(Vector3.Transform(corner * (1 - Roundness), turn), size);
        }

        Span<Vector2> hull = stackalloc Vector2[CornersOfHull];
        int count = Wrap(corners, hull);
        int points = 0;
        for (int i = 0; i < count; i++)
        {
            var (before, here, after) = (hull[(i + count - 1) % count], hull[i], hull[(i + 1) % count]);
            float from = Outward(before, here), to = Outward(here, after);
            float way = MathHelper.WrapAngle(to - from);
            for (int j = 0; j < PointsOfArc; j++)
            {
                var (sin, cos) = MathF.SinCos(from + (way * j / (PointsOfArc - 1)));
                outline[points++] = here + (new Vector2(cos, sin) * Roundness * size);
            }
        }

        return points;
    }

    private static float Outward(Vector2 from, Vector2 to) => MathF.Atan2(from.X - to.X, to.Y - from.Y);

    // From the lowest point on, always to the one that leaves all others on the left.
    private static int Wrap(ReadOnlySpan<Vector2> points, Span<Vector2> hull)
    {
        int first = 0;
        for (int i = 1; i < points.Length; i++)
        {
            first = points[i].Y < points[first].Y ? i : first;
        }

        int count = 0, at = first;
        do
        {
            hull[count++] = points[at];
            int next = (at + 1) % points.Length;
            for (int i = 0; i < points.Length; i++)
            {
                Vector2 way = points[next] - points[at], other = points[i] - points[at];
                next = (way.X * other.Y) - (way.Y * other.X) < 0 ? i : next;
            }

            at = next;
        }
        while (at != first && count < hull.Length);
        return count;
    }

    private void PaintOutline(Canvas canvas, Sprite edge, ReadOnlySpan<Vector2> hull)
    {
        if (canvas.Pictures.TextureFor(edge) is not { } texture)
        {
            return;
        }

        var ink = new Color(Inks.Ink, Alpha);
        for (int i = 0; i < hull.Length; i++)
        {
            var (from, to) = (hull[i], hull[(i + 1) % hull.Length]);
            if (Vector2.DistanceSquared(from, to) < 0.01f)
            {
                continue;
            }

            Vector2 start = Across(hull, i), end = Across(hull, i + 1);
            canvas.Part(texture, [from + start, to + end, to - end, from - start], Across(edge), ink);
        }
    }

    /// <summary>A single column of the stroke: the whole width pressed into a short piece would be blurred away.</summary>
    private static Vector4 Across(Sprite edge)
    {
        float middle = (edge.Uv.X + edge.Uv.Z) / 2;
        return edge.Uv with { X = middle, Z = middle };
    }

    /// <summary>A vector of half the outline's width, at right angles to the outline at one of its points.</summary>
    private static Vector2 Across(ReadOnlySpan<Vector2> hull, int index)
    {
        var (before, after) = (hull[(index + hull.Length - 1) % hull.Length], hull[(index + 1) % hull.Length]);
        var way = after - before;
        return way == Vector2.Zero ? way : Vector2.Normalize(new Vector2(way.Y, -way.X)) * (OutlineWidth / 2);
    }
}
