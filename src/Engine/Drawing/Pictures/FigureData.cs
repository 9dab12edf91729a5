using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Drawing;

/// <summary>
/// A picture in parts that move, from back to front, and the clips that move them. All places are in canvas pixels, y downward.
/// </summary>
public sealed record FigureData(
    string Name,
    Vector2 Size,
    IReadOnlyList<FigurePart> Parts,
    IReadOnlyList<FigurePoint> Points,
    IReadOnlyDictionary<string, FigureClip> Clips);

/// <summary>
/// A part, drawn on the whole canvas and turned round its pivot. Parent is the number of the part that it hangs on, or -1.
/// A hidden part only shows when a clip swaps it in.
/// </summary>
public sealed record FigurePart(string Name, int Parent, Vector2 Pivot, bool Hidden, Sprite Sprite);

/// <summary>A place to attach things to. It moves with its part; this is where it lies while nothing is moved.</summary>
public sealed record FigurePoint(string Name, int Part, Vector2 At);

/// <summary>A movement of the figure, its length in seconds and its events in order of time.</summary>
public sealed record FigureClip(
    string Name,
    float Length,
    bool Loop,
    IReadOnlyList<FigureChannel> Channels,
    IReadOnlyList<FigureSwap> Swaps,
    IReadOnlyList<FigureEvent> Events);

/// <summary>How one property of one part changes.</summary>
public sealed record FigureChannel(int Part, FigureProperty Property, IReadOnlyList<FigureKey> Keys);

/// <summary>A value at a time, and how it is reached from the key before. Turn and alpha use X alone.</summary>
public readonly record struct FigureKey(float Time, Vector2 Value, FigureEasing Easing);

/// <summary>Parts of which only one shows at a time.</summary>
public sealed record FigureSwap(string Group, IReadOnlyList<int> Parts, IReadOnlyList<FigureSwapKey> Keys);

/// <summary>From this time on this part shows; -1 for none.</summary>
public readonly record struct FigureSwapKey(float Time, int Part);

/// <summary>An event that the game gets while a clip plays.</summary>
public readonly record struct FigureEvent(string Name, float Time, float Value);

/// <summary>What a clip can change. At rest: 0 degrees, (0, 0), (1, 1) and 1.</summary>
public enum FigureProperty
{
    Turn,
    Move,
    Scale,
    Alpha,
}

/// <summary>The ways from one key to the next.</summary>
public enum FigureEasing
{
    Linear,
    In,
    Out,
    InOut,
    Back,
    Hold,
}
