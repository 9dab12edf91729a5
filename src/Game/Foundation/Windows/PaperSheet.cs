/*
 * Sizes a window's paper from the column that lies on it, and measures again when its children
 * change.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>The paper of a window, as high as what lies on it.</summary>
internal sealed class PaperSheet : Picture
{
    public const float SheetWidth = 960;
    public const float ContentWidth = 800;

    private const float Lowest = 460;
    private const float Highest = 1400;
    private const float Margin = 100;
    private const float HeadingRoom = 130;

    private readonly Column _content;
    private readonly float _top;

    public PaperSheet(PictureId panel, Column content, bool hasHeading)
        : base(panel)
    {
        (_content, _top) = (content, hasHeading ? HeadingRoom : Margin);
        // The column is centred, so half the difference makes uneven edges: with a heading, (100 -
        // 130) / 2 = -15 lowers it and leaves 130 above and 100 below.
        content.Y = (Margin - _top) / 2;
        Children = [content];
    }

    /// <summary>
    /// A column of 500 under a heading gives 730; one of 100 gives 330, raised to 460.
    /// </summary>
    protected override Vector2 ContentSize => new(SheetWidth, Math.Clamp(_content.Height + _top + Margin, Lowest, Highest));

    protected override void ChildrenChanged() => SizeChanged();
}
