using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.TutorialPages;

/// <summary>How a hand points at a control, so that it hides nothing there is to read.</summary>
/// <param name="X">Where its finger ends, from 0 at the control's left edge to 1 at its right one.</param>
/// <param name="Y">The same from the lower edge to the upper one.</param>
/// <param name="Turn">Degrees clockwise; at 0 the hand comes from the lower right.</param>
public readonly record struct HandPlace(float X, float Y, float Turn)
{
    /// <summary>For prices: the finger touches only the edge.</summary>
    public static readonly HandPlace FromBelow = new(0.5f, 0.06f, 0);

    public static readonly HandPlace FromRight = new(0.92f, 0.5f, 300);

    /// <summary>For cities: the finger ends a little to the left of the middle.</summary>
    public static readonly HandPlace OnMiddle = new(0.465f, 0.5f, 270);

    /// <summary>For wide controls: the hand points at their right end.</summary>
    public static readonly HandPlace OnRightEnd = new(0.9f, 0.95f, 215);

    private static readonly HandPlace FromLowerRight = new(0.84f, 0.26f, 0);
    private static readonly HandPlace FromLowerLeft = new(0.3f, 0.2f, 60);
    private static readonly HandPlace FromAbove = new(0.6f, 0.92f, 215);
    private static readonly HandPlace FromUpperLeft = new(0.4f, 0.8f, 175);

    // What the hand itself takes, beside and below its finger.
    private const float Width = 130;
    private const float Height = 190;

    /// <summary>The place from which the hand is whole on the screen.</summary>
    public static HandPlace For(in Bounds control, in Bounds screen)
    {
        var tip = FromLowerRight.On(control);
        bool isLow = tip.Y - Height < screen.Bottom, isRight = tip.X + Width > screen.Right;
        return (isLow, isRight) switch
        {
            (true, true) => FromUpperLeft,
            (true, false) => FromAbove,
            (false, true) => FromLowerLeft,
            _ => FromLowerRight,
        };
    }

    public Vector2 On(in Bounds control) =>
        new(MathHelper.Lerp(control.Left, control.Right, X), MathHelper.Lerp(control.Bottom, control.Top, Y));
}
