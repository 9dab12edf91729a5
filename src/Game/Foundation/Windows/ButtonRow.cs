using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>The buttons of a window side by side, all of one width.</summary>
public sealed class ButtonRow : Row
{
    private const float ButtonHeight = 128;

    public ButtonRow() => Spacing = 30;

    /// <summary>The style whose captions fit when this many buttons share the row.</summary>
    public static ButtonStyle Fit(ButtonStyle style, int count) => count > 2 ? style.Small() : style.Large();

    protected override void ChildrenChanged()
    {
        float width = Children.Count switch { 1 => 440, 2 => 385, _ => (830 - Spacing * (Children.Count - 1)) / Children.Count };
        foreach (var button in Children)
        {
            (button.Width, button.Height) = (width, ButtonHeight);
        }

        base.ChildrenChanged();
    }
}
