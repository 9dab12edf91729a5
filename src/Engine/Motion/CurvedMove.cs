using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Motion;

/// <summary>A straight move that a curve bends sideways: to the left of its direction, or to the right with a negative factor.</summary>
public static class CurvedMove
{
    public static Tween Curved(
        this Motions motions, Vector2 from, Vector2 to, float seconds, Curve sideways, float factor, Action<Vector2> set)
    {
        var way = to - from;
        var side = Left(way) * factor;
        return motions.To(0f, 1f, seconds, t => set((t == 1 ? to : from + way * t) + side * sideways.Evaluate(t)));
    }

    /// <summary>In space the curve bends x and y only, and the straight part never passes its ends.</summary>
    public static Tween Curved(
        this Motions motions, Vector3 from, Vector3 to, float seconds, Curve sideways, float factor, Action<Vector3> set)
    {
        var way = to - from;
        Vector3 side = new(Left(new Vector2(way.X, way.Y)) * factor, 0);
        return motions.To(0f, 1f, seconds, t => set((t >= 1 ? to : from + way * Math.Max(t, 0)) + side * sideways.Evaluate(t)));
    }

    private static Vector2 Left(Vector2 way)
    {
        (float sin, float cos) = MathF.SinCos(MathF.Atan2(way.Y, way.X) + MathF.PI / 2);
        return new Vector2(cos, sin);
    }
}
