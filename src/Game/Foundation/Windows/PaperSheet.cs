using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>The paper of a window, as high as what lies on it.</summary>
internal sealed class PaperSheet : Picture
{
    private const float SheetWidth = 960;
    private const float Lowest = 460;
    private const float Highest = 1400;
    private const float Margin = 100;
    private const float RibbonRoom = 130;

    private readonly Column _content;
    private readonly float _top;

    public PaperSheet(Column content, bool hasRibbon)
        : base(Pictures.WindowPanel)
    {
        (_content, _top) = (content, hasRibbon ? RibbonRoom : Margin);
        content.Y = (Margin - _top) / 2;
        Children = [content];
    }

    protected override Vector2 ContentSize => new(SheetWidth, Math.Clamp(_content.Height + _top + Margin, Lowest, Highest));

    protected override void ChildrenChanged() => SizeChanged();
}
