using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Motion;

/// <summary>Makes paths from points.</summary>
public static class Paths
{
    private const int BezierSamples = 40;

    /// <summary>Straight from point to point.</summary>
    public static MeasuredPath Line(params IReadOnlyList<Vector3> points)
    {
        var line = Copy(points);
        return new(t => OnLine(line, t), line.Length - 1);
    }

    /// <summary>A smooth curve through all the points; the resolution is the number of measurements between two of them.</summary>
    public static MeasuredPath CatmullRom(IReadOnlyList<Vector3> points, int resolution = 10)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(resolution, 1);
        return Through(Copy(points), resolution);
    }

    /// <summary>A smooth curve through points that may move. Call <see cref="MeasuredPath.Measure"/> when they have.</summary>
    public static MeasuredPath Through(Vector3[] points, int resolution = 10) =>
        new(t => OnCatmullRom(points, t), (points.Length - 1) * resolution);

    /// <summary>A curve that leaves the start towards one control point and comes to the end from the other.</summary>
    public static MeasuredPath Bezier(Vector3 start, Vector3 startControl, Vector3 endControl, Vector3 end) =>
        new(t => OnBezier(start, startControl, endControl, end, t), BezierSamples);

    /// <summary>Evenly timed points of a cubic Bézier curve, its ends among them.</summary>
    public static Vector3[] BezierPoints(Vector3 start, Vector3 startControl, Vector3 endControl, Vector3 end, int count)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(count, 2);
        return [.. Enumerable.Range(0, count).Select(i => OnBezier(start, startControl, endControl, end, i / (count - 1f)))];
    }

    private static Vector3[] Copy(IReadOnlyList<Vector3> points) =>
        points.Count > 0 ? [.. points] : throw new ArgumentException("A path needs at least one point.", nameof(points));

    private static Vector3 OnLine(Vector3[] points, float t)
    {
        (int i, float share) = Segment(points, t);
        return share == 0 ? points[i] : Vector3.Lerp(points[i], points[i + 1], share);
    }

    private static Vector3 OnCatmullRom(Vector3[] points, float t)
    {
        (int i, float share) = Segment(points, t);
        if (share == 0)
        {
            return points[i];
        }

        // Beyond its ends the line is thought to go straight on.
        var before = i > 0 ? points[i - 1] : 2 * points[0] - points[1];
        var after = i + 2 < points.Length ? points[i + 2] : 2 * points[^1] - points[^2];
        return Vector3.CatmullRom(before, points[i], points[i + 1], after, share);
    }

    private static (int Index, float Share) Segment(Vector3[] points, float t)
    {
        float place = t * (points.Length - 1);
        int index = (int)place;
        return (index, place - index);
    }

    private static Vector3 OnBezier(Vector3 start, Vector3 startControl, Vector3 endControl, Vector3 end, float t)
    {
        float rest = 1 - t;
        return rest * rest * rest * start + 3 * rest * rest * t * startControl + 3 * rest * t * t * endControl + t * t * t * end;
    }
}
