using System.Numerics;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>A part of a drawing, as an SVG of the whole canvas. The game can move it by itself unless it is still.</summary>
/// <param name="Name">The group's id, or "still", "still-2" and so on for what lies round the groups that move.</param>
/// <param name="Svg">Null for an empty group, which is only a joint for other parts.</param>
public sealed record Layer(string Name, string? Parent, Vector2 Pivot, bool Hidden, string? Svg)
{
    /// <summary>Whether the layer can't move, because it is no group with a pivot.</summary>
    public bool IsStill { get; init; }
}
