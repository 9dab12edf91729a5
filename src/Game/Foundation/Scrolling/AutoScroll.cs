using HoardQuest.Engine.Motion;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Scrolling;

/// <summary>How a camera glides on after a flick or to a place that somebody wants to show. Places are in units of the window.</summary>
public sealed record AutoScrollSettings
{
    /// <summary>The unit of distance that the factors refer to.</summary>
    public float Unit { get; init; } = 40;

    /// <summary>How many units an inch of flick carries.</summary>
    public float AccelerationFactor { get; init; } = 5;

    public float TimeFactor { get; init; } = 25;

    /// <summary>Seconds that the longest glide takes.</summary>
    public float MaxLengthTime { get; init; } = 3;

    /// <summary>A flick glides if the square of its inches in 1/60 s, times the units of an inch, is greater than this.</summary>
    public float DeltaLevel { get; init; } = 1500;

    public Func<float, float> Curve { get; init; } = Easing.Of(Ease.QuadOut);

    public Vector2 Carry(Vector2 inches) => inches * AccelerationFactor * Unit;

    public AutoScroll Start(Vector2 from, Vector2 to) =>
        new(from, to, Math.Min(Vector2.DistanceSquared(from, to) / (Unit * Unit) / TimeFactor, MaxLengthTime), Curve);
}

/// <summary>A glide under way.</summary>
public sealed class AutoScroll(Vector2 start, Vector2 end, float length, Func<float, float> curve)
{
    private float _duration;

    public Vector2 End => end;

    public bool IsOver => _duration >= length;

    /// <summary>Moves on by this many seconds and returns the new place.</summary>
    public Vector2 Move(float seconds)
    {
        _duration += seconds;
        return IsOver ? end : Vector2.Lerp(start, end, Math.Clamp(curve(_duration / length), 0, 1));
    }
}
