using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Motion;

/// <summary>A path that measures its curve, so that a move along it keeps its pace however the points are spread.</summary>
public sealed class MeasuredPath
{
    private readonly Func<float, Vector3> _curve;
    private readonly float[] _lengths;

    internal MeasuredPath(Func<float, Vector3> curve, int samples)
    {
        _curve = curve;
        _lengths = new float[samples + 1];
        Measure();
    }

    public float Length => _lengths[^1];

    /// <summary>Measures the curve. Call it again when the points have moved.</summary>
    public void Measure()
    {
        int samples = _lengths.Length - 1;
        var last = _curve(0);
        for (int i = 1; i <= samples; i++)
        {
            var point = _curve((float)i / samples);
            _lengths[i] = _lengths[i - 1] + Vector3.Distance(last, point);
            last = point;
        }
    }

    /// <summary>The point after this share of the length, from 0 to 1.</summary>
    public Vector3 At(float share) => share switch
    {
        <= 0 => _curve(0),
        >= 1 => _curve(1),
        _ => _curve(ParameterAt(share * Length)),
    };

    private float ParameterAt(float length)
    {
        int samples = _lengths.Length - 1;
        int found = Array.BinarySearch(_lengths, length);
        if (found >= 0)
        {
            return samples == 0 ? 0 : (float)found / samples;
        }

        int next = ~found;
        float before = _lengths[next - 1];
        return (next - 1 + (length - before) / (_lengths[next] - before)) / samples;
    }
}
