/*
 * Does the arithmetic of rectangles for layout, clipping and sight. Values are immutable, so each
 * operation returns a new rectangle, and none checks that the edges are in order: an inverted
 * result counts as empty.
 */
using System.Numerics;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace HoardQuest.Engine.Drawing;

/// <summary>An upright rectangle with y upward. The default value is empty.</summary>
public readonly record struct Bounds(float Left, float Bottom, float Right, float Top)
{
    /// <summary>
    /// Starting value for With: joined to any rectangle, it gives that rectangle. Everything does
    /// the same for Within.
    /// </summary>
    public static readonly Bounds Nothing = new(float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);
    public static readonly Bounds Everything = new(float.MinValue, float.MinValue, float.MaxValue, float.MaxValue);

    public float Width => Right - Left;

    public float Height => Top - Bottom;

    /// <summary>
    /// Written as a negation so that NaN edges count as empty too.
    /// </summary>
    public bool IsEmpty => !(Right > Left && Top > Bottom);

    public Vector2 Center => new((Left + Right) / 2, (Bottom + Top) / 2);

    /// <summary>
    /// The pivot is a share of the size and lands on the origin: size (100, 50) with pivot (0.5, 0)
    /// gives -50, 0, 50, 50.
    /// </summary>
    public static Bounds FromSize(Vector2 size, Vector2 pivot) =>
        new(-pivot.X * size.X, -pivot.Y * size.Y, (1 - pivot.X) * size.X, (1 - pivot.Y) * size.Y);

    public bool Contains(Vector2 point) => point.X >= Left && point.X <= Right && point.Y >= Bottom && point.Y <= Top;

    public bool Contains(in Bounds other) => other.Left >= Left && other.Right <= Right && other.Bottom >= Bottom && other.Top <= Top;

    /// <summary>
    /// Rectangles that only share an edge don't meet, though Contains includes edges.
    /// </summary>
    public bool Meets(in Bounds other) => other.Left < Right && other.Right > Left && other.Bottom < Top && other.Top > Bottom;

    public Bounds Grow(float by) => new(Left - by, Bottom - by, Right + by, Top + by);

    public Bounds With(in Bounds other) =>
        new(Math.Min(Left, other.Left), Math.Min(Bottom, other.Bottom), Math.Max(Right, other.Right), Math.Max(Top, other.Top));

    /// <summary>
    /// Without an overlap the edges cross: 0 to 10 within 20 to 30 gives Left 20 and Right 10,
    /// which is empty.
    /// </summary>
    public Bounds Within(in Bounds other) =>
        new(Math.Max(Left, other.Left), Math.Max(Bottom, other.Bottom), Math.Min(Right, other.Right), Math.Min(Top, other.Top));

    /// <summary>The upright rectangle round this one after it was turned, scaled and moved.</summary>
    public Bounds Transform(in Matrix3x2 by)
    {
        // Their width overflows to infinity, and infinity times 0 would turn the result into NaN.
        if (this == Everything || this == Nothing)
        {
            return this;
        }

        float x = (Left + Right) / 2, y = (Bottom + Top) / 2, w = (Right - Left) / 2, h = (Top - Bottom) / 2;
        float centerX = x * by.M11 + y * by.M21 + by.M31, centerY = x * by.M12 + y * by.M22 + by.M32;
        // Absolute values add up the reach of both sides: a quarter turn makes half sizes 50 and
        // 25 into 25 and 50.
        float halfWidth = w * Math.Abs(by.M11) + h * Math.Abs(by.M21), halfHeight = w * Math.Abs(by.M12) + h * Math.Abs(by.M22);
        return new Bounds(centerX - halfWidth, centerY - halfHeight, centerX + halfWidth, centerY + halfHeight);
    }
}
