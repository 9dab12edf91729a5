using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>A line to travel on, measured along the way.</summary>
public sealed class RoadLine
{
    private readonly IReadOnlyList<Vector2> _points;
    private readonly float[] _ways;

    public RoadLine(IReadOnlyList<Vector2> points)
    {
        _points = points;
        _ways = new float[points.Count];
        for (int i = 1; i < points.Count; i++)
        {
            _ways[i] = _ways[i - 1] + Vector2.Distance(points[i - 1], points[i]);
        }
    }

    public IReadOnlyList<Vector2> Points => _points;

    public float Length => _ways[^1];

    /// <summary>The line of a road. Each bend has more points near its beginning.</summary>
    public static RoadLine Along(MapRoad road)
    {
        List<Vector2> points = [road.Position];
        foreach (var (end, bend, quality) in road.Keypoints)
        {
            var start = points[^1];
            for (float share = 0.5f / quality; share < 1; share += share / quality)
            {
                points.Add(Vector2.Lerp(Vector2.Lerp(start, bend, share), Vector2.Lerp(bend, end, share), share));
            }

            points.Add(end);
        }

        return new RoadLine(points);
    }

    /// <summary>The part of the line before it comes within the radius of a place.</summary>
    public RoadLine Until(Vector2 place, float radius)
    {
        int outside = 0;
        while (outside < _points.Count && Vector2.Distance(_points[outside], place) > radius)
        {
            outside++;
        }

        List<Vector2> points = [.. _points.Take(outside)];
        if (outside > 0 && outside < _points.Count)
        {
            points.Add(Enter(_points[outside - 1], _points[outside], place, radius));
        }

        return new RoadLine(points.Count > 0 ? points : [_points[0]]);
    }

    public Vector2 PointAt(float way)
    {
        int next = Array.BinarySearch(_ways, way);
        next = Math.Clamp(next < 0 ? ~next : next, 1, Math.Max(1, _points.Count - 1));
        if (next >= _points.Count)
        {
            return _points[0];
        }

        float step = _ways[next] - _ways[next - 1];
        return Vector2.Lerp(_points[next - 1], _points[next], step > 0 ? Math.Clamp((way - _ways[next - 1]) / step, 0, 1) : 0);
    }

    /// <summary>The direction of the line at this point of the way, with a length of 1.</summary>
    public Vector2 DirectionAt(float way)
    {
        const float around = 8;
        var direction = PointAt(way + around) - PointAt(way - around);
        return direction == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(direction);
    }

    // Where the way from outside to inside meets the circle.
    private static Vector2 Enter(Vector2 outside, Vector2 inside, Vector2 center, float radius)
    {
        Vector2 way = inside - outside, from = outside - center;
        float a = way.LengthSquared(), b = Vector2.Dot(from, way), c = from.LengthSquared() - radius * radius;
        return outside + way * ((-b - MathF.Sqrt(Math.Max(0, b * b - a * c))) / a);
    }
}
