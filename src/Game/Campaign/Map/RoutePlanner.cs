/*
 * Builds a path by going straight for the end and putting in a bend at the first city in the way,
 * then trying again from that bend until nothing is found or the limit is reached. Everything is
 * measured in map coordinates, with the geometry's offset added to the cities.
 */
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>Finds ways over the map that go round its cities.</summary>
public sealed class RoutePlanner(CampaignMap map)
{
    // Every way on the map needs fewer bends.
    private const int MostBends = 20;
    private const float End = 0.999f;

    private readonly float _radius = map.Geometry.CityRadius * CampaignMap.Unit;
    private readonly Vector2[] _centers = [.. map.Cities.Select(city => city.Position + map.Geometry.Offset)];

    public IReadOnlyList<Vector2> GetFullPath(Vector2 start, Vector2 end)
    {
        List<Vector2> path = [start];
        while (path.Count <= MostBends && GetTangentOfCity(path[^1], end) is { } bend)
        {
            path.Add(bend);
        }

        path.Add(end);
        return path;
    }

    /// <summary>A place near a city, but not in it.</summary>
    public Vector2 GetRandomPointOverCity(int cityId, Random random)
    {
        var city = map.Cities.First(city => city.CityID == cityId);
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        float nearest = map.Geometry.CityRadius, farthest = map.Geometry.RadiusOverCity;
        // The root spreads the points evenly over the ring's area instead of crowding them near
        // the city. With radii of 1 and 3, a random 0.5 gives 2.24, not 2.
        float distance = MathF.Sqrt(MathHelper.Lerp(nearest * nearest, farthest * farthest, random.NextSingle())) * CampaignMap.Unit;
        var point = city.Position + map.Geometry.Offset + new Vector2(cos, sin) * distance;
        return Vector2.Clamp(point, -map.Size / 2, map.Size / 2);
    }

    // The first city that stands in the way is passed on the side that is nearer.
    private Vector2? GetTangentOfCity(Vector2 start, Vector2 end)
    {
        Vector2? bend = null;
        float nearest = float.MaxValue;
        foreach (var center in _centers)
        {
            float distance = Vector2.Distance(start, center);
            // A bend lies on its city's rim, so the small margin keeps that city from being found
            // again from there.
            if (distance > _radius * 1.001f && distance < nearest && IsInTheWay(start, end, center, out var middle))
            {
                var side = middle - center;
                // A way straight through the center has no nearer side, so its left one is taken.
                // Otherwise, from (0, 0) to (100, 0) past a center at (50, 10) with a radius of
                // 20, the middle is (50, 0) and the bend (50, -10).
                side = side.LengthSquared() > 1
                    ? Vector2.Normalize(side)
                    : Vector2.Normalize(new Vector2(start.Y - end.Y, end.X - start.X));
                (bend, nearest) = (center + side * _radius, distance);
            }
        }

        return bend;
    }

    private bool IsInTheWay(Vector2 start, Vector2 end, Vector2 center, out Vector2 middle)
    {
        Vector2 way = end - start, from = start - center;
        float a = way.LengthSquared(), b = Vector2.Dot(from, way), c = from.LengthSquared() - _radius * _radius;
        float root = b * b - a * c;
        middle = start - way * (b / Math.Max(a, 1));
        if (a < 1 || root <= 0)
        {
            return false;
        }

        float half = MathF.Sqrt(root);
        // Solves for the shares of the way at which it enters and leaves the circle. Both must lie
        // between its ends, so a city that holds the start or the end doesn't count.
        return (-b - half) / a > 1 - End && (-b + half) / a < End;
    }
}
