using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Drawing;

/// <summary>A cut-out figure: its parts in drawing order, the places to attach things, and its clips.</summary>
public sealed record FigureData(
    Vector2 Size,
    IReadOnlyList<FigurePart> Parts,
    IReadOnlyDictionary<string, FigurePoint> Points,
    IReadOnlyDictionary<string, FigureClip> Clips);

/// <summary>One part; places count in pixels of the whole canvas, y downward. A part without a sprite is only a joint.</summary>
public sealed record FigurePart(string Name, int Parent, Vector2 Pivot, bool IsHidden, Sprite? Sprite);

public sealed record FigurePoint(int Part, Vector2 Position);

public sealed record FigureClip(
    float Length,
    bool Loops,
    IReadOnlyList<FigureChannel> Channels,
    IReadOnlyList<FigureSwap> Swaps,
    IReadOnlyList<FigureEvent> Events);

public enum FigureProperty
{
    Turn,
    Move,
    Scale,
    Alpha,
}

public sealed record FigureChannel(int Part, FigureProperty Property, IReadOnlyList<FigureKey> Keys);

public enum FigureEase
{
    InOut,
    Linear,
    In,
    Out,
    Back,
    Hold,
}

/// <summary>A value at a time; for a turn and for alpha only X counts. The easing tells how the value comes to this key.</summary>
public readonly record struct FigureKey(float Time, Vector2 Value, FigureEase Ease);

/// <summary>Which one of the parts "group-..." shows from which time on.</summary>
public sealed record FigureSwap(string Group, IReadOnlyList<(float Time, string Choice)> Keys);

public readonly record struct FigureEvent(float Time, string Name, float Value);
