using System.Numerics;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>A part of a drawing that the game can move by itself, as an SVG of the whole canvas.</summary>
/// <param name="Name">The group's id; what stands still between two living details has a name of its own.</param>
/// <param name="Svg">Null for a mere joint.</param>
public sealed record Layer(string Name, string? Parent, Vector2 Pivot, bool Hidden, string? Svg)
{
    /// <summary>Whether it is only what lies between two parts that move.</summary>
    public bool IsStill { get; init; }
}
