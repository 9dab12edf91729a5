namespace HoardQuest.Engine.Motion;

/// <summary>A point on a <see cref="Curve"/>, with its slope before and after; without slopes the curve is flat there.</summary>
public readonly record struct CurvePoint(float Time, float Value, float SlopeIn = 0, float SlopeOut = 0);

/// <summary>A smooth line through key points, level before the first and after the last.</summary>
public sealed class Curve
{
    private readonly CurvePoint[] _keys;

    public Curve(params IEnumerable<CurvePoint> keys)
    {
        _keys = [.. keys.OrderBy(key => key.Time)];
        if (_keys.Length == 0)
        {
            throw new ArgumentException("A curve needs at least one key point.", nameof(keys));
        }
    }

    /// <summary>A curve that is flat at each of its points.</summary>
    public static Curve Flat(params IEnumerable<(float Time, float Value)> points) =>
        new(points.Select(point => new CurvePoint(point.Time, point.Value)));

    public float Evaluate(float time)
    {
        int next = 0;
        while (next < _keys.Length && _keys[next].Time <= time)
        {
            next++;
        }

        if (next == 0)
        {
            return _keys[0].Value;
        }

        return next == _keys.Length ? _keys[^1].Value : Between(_keys[next - 1], _keys[next], time);
    }

    private static float Between(CurvePoint from, CurvePoint to, float time)
    {
        float width = to.Time - from.Time;
        float t = (time - from.Time) / width;
        float rest = 1 - t;
        return rest * rest * ((1 + 2 * t) * from.Value + t * width * from.SlopeOut)
            + t * t * ((1 + 2 * rest) * to.Value - rest * width * to.SlopeIn);
    }
}
