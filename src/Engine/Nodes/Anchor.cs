using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Nodes;

/// <summary>
/// The point of the parent's rectangle that a node is placed from, as shares of the parent's width and height from the lower left.
/// Where <see cref="Low"/> and <see cref="High"/> differ, the node stretches with its parent.
/// </summary>
public readonly record struct Anchor(Vector2 Low, Vector2 High)
{
    public static readonly Anchor Center = At(0.5f, 0.5f);
    public static readonly Anchor Top = At(0.5f, 1);
    public static readonly Anchor Bottom = At(0.5f, 0);
    public static readonly Anchor Left = At(0, 0.5f);
    public static readonly Anchor Right = At(1, 0.5f);
    public static readonly Anchor TopLeft = At(0, 1);
    public static readonly Anchor TopRight = At(1, 1);
    public static readonly Anchor BottomLeft = At(0, 0);
    public static readonly Anchor BottomRight = At(1, 0);

    /// <summary>Fills the parent; Width and Height then say how much wider and higher it is.</summary>
    public static readonly Anchor Stretch = new(Vector2.Zero, Vector2.One);
    public static readonly Anchor StretchTop = new(new Vector2(0, 1), Vector2.One);
    public static readonly Anchor StretchBottom = new(Vector2.Zero, new Vector2(1, 0));

    public Vector2 Span => High - Low;

    public static Anchor At(float x, float y) => new(new Vector2(x, y), new Vector2(x, y));
}

/// <summary>A place as the art guide gives it: from the parent's upper left corner, y downward.</summary>
public readonly record struct Place(float X, float Y, float Width, float Height)
{
    public static implicit operator Place((float X, float Y, float Width, float Height) place) =>
        new(place.X, place.Y, place.Width, place.Height);
}
