using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>A window on the way to a duel, with both castles above its panel.</summary>
public abstract class ArenaWindow<T> : PanelWindow<T>
{
    /// <param name="top">Where the panel begins, from the top of the screen.</param>
    /// <param name="height">How high the panel is.</param>
    /// <param name="title">What stands on the heading.</param>
    protected ArenaWindow(float top, float height, TextKey title)
        : base(height, canClose: false)
    {
        Panel.Y = (Stage.Height / 2) - top - (height / 2);
        Panel.Children =
        [
            new Picture(Pictures.DuelHeader) { Place = (-30, -370, 1020, 531) },
            new Picture(Pictures.WindowHead) { Place = (70, -470, 820, 186), Unit = 1.094f },
            new Label(title) { Font = Fonts.Title, Place = (230, -442, 500, 100) },
            CloseButton = new Button(Buttons.Close) { Place = (868, -408, 124, 124), Pressed = () => Close() },
        ];
    }

    protected new Button CloseButton { get; }

    protected override (float Scale, float Seconds) Exit => default;
}
