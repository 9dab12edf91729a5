/*
 * Maps a Microsoft.Xna.Framework point by a System.Numerics matrix: the point counts as a row, and
 * M31 and M32 shift it.
 */
using System.Numerics;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace HoardQuest.Engine.Drawing;

public static class Matrices
{
    /// <summary>Where the matrix takes a point.</summary>
    public static Vector2 Map(this in Matrix3x2 matrix, Vector2 point) =>
        new(point.X * matrix.M11 + point.Y * matrix.M21 + matrix.M31, point.X * matrix.M12 + point.Y * matrix.M22 + matrix.M32);
}
