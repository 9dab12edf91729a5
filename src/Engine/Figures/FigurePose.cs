/*
 * Stores one Vector2 for each property of each part in a flat array, beside a flag that tells
 * whether it was set. FigureTrack and FigurePlayer layer clips and hand-made moves by copying only
 * the set entries from one pose to another.
 */
using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Figures;

/// <summary>A value for every property of every part; those that nobody has set are at rest.</summary>
internal sealed class FigurePose(int parts)
{
    private const int Properties = 4;

    private readonly Vector2[] _values = new Vector2[parts * Properties];
    private readonly bool[] _isSet = new bool[parts * Properties];

    public int Count => _values.Length;

    public Vector2 this[int part, FigureProperty property] => this[Index(part, property)];

    public Vector2 this[int index] => _isSet[index] ? _values[index] : AtRest(index);

    public static int Index(int part, FigureProperty property) => part * Properties + (int)property;

    public bool IsSet(int index) => _isSet[index];

    public void Set(int index, Vector2 value) => (_values[index], _isSet[index]) = (value, true);

    /// <summary>
    /// Old values stay in the array, but the indexers give the rest value until Set raises the flag
    /// again.
    /// </summary>
    public void Reset() => Array.Clear(_isSet);

    public void CopyFrom(FigurePose other)
    {
        other._values.CopyTo(_values, 0);
        other._isSet.CopyTo(_isSet, 0);
    }

    /// <summary>
    /// Scale and alpha rest at one, so an untouched part keeps its size and opacity.
    /// </summary>
    private static Vector2 AtRest(int index) =>
        (FigureProperty)(index % Properties) is FigureProperty.Scale or FigureProperty.Alpha ? Vector2.One : Vector2.Zero;
}
