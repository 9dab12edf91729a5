/*
 * Reads a transform attribute step by step and multiplies the steps into a single matrix, which is
 * the identity for null or empty text.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>Reads the transform attribute of SVG groups, to find out where a joint inside them lies.</summary>
public static partial class SvgTransform
{
    public static Matrix3x2 Parse(string? text)
    {
        var whole = Matrix3x2.Identity;
        foreach (Match step in Step().Matches(text ?? ""))
        {
            // Vectors are rows here, so the left factor acts first, just as SVG applies the last
            // step first. "translate(10) scale(2)" takes x = 3 to 3 * 2 + 10 = 16.
            whole = One(step.Groups[1].Value, Numbers(step.Groups[2].Value)) * whole;
        }

        return whole;
    }

    public static float[] Numbers(string text) =>
    [
        .. text.Split([' ', ',', '\n', '\t'], StringSplitOptions.RemoveEmptyEntries)
            .Select(word => float.Parse(word, CultureInfo.InvariantCulture)),
    ];

    /// <summary>
    /// The count of numbers picks the form, as "rotate" takes an angle alone or with a centre.
    /// Other steps, such as "skewX", throw a FormatException.
    /// </summary>
    private static Matrix3x2 One(string kind, float[] n) => (kind, n.Length) switch
    {
        ("translate", 1) => Matrix3x2.CreateTranslation(n[0], 0),
        ("translate", 2) => Matrix3x2.CreateTranslation(n[0], n[1]),
        ("scale", 1) => Matrix3x2.CreateScale(n[0]),
        ("scale", 2) => Matrix3x2.CreateScale(n[0], n[1]),
        ("rotate", 1) => Matrix3x2.CreateRotation(float.DegreesToRadians(n[0])),
        ("rotate", 3) => Matrix3x2.CreateRotation(float.DegreesToRadians(n[0]), new Vector2(n[1], n[2])),
        ("matrix", 6) => new Matrix3x2(n[0], n[1], n[2], n[3], n[4], n[5]),
        _ => throw new FormatException($"a group round a moving part cannot have the transform '{kind}' with {n.Length} numbers"),
    };

    [GeneratedRegex(@"(\w+)\s*\(([^)]*)\)")]
    private static partial Regex Step();
}
