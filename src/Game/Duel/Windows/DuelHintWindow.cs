/*
 * Builds a fixed panel once in its constructor: a row of token pictures over a dusky view, a text,
 * and a button that closes the window.
 */
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>Says how to come by a duel token.</summary>
public sealed class DuelHintWindow : PanelWindow<DuelHintWindow>
{
    private const float TokenSize = 212;
    private const int Tokens = 3;

    public DuelHintWindow()
        : base(800, Texts.DuelHintTitle)
    {
        Panel.Add(new Picture(Pictures.ViewDusk) { Place = (70, 106, 820, 316) });
        for (int i = 0; i < Tokens; i++)
        {
            // The insets start at x = 162, 374 and 586 and end at 798, which centres the row on
            // 480, the middle of the view behind it.
            Panel.Add(new Picture(Pictures.WindowInset)
            {
                Place = (162 + (i * TokenSize), 158, TokenSize, TokenSize),
                Children = [new Picture(Pictures.SymbolDuel) { Width = 176, Height = 176 }],
            });
        }

        Panel.Children =
        [
            new Label(Texts.DuelHintText) { Font = Fonts.Body, FontSize = 36, Wraps = true, Place = (100, 436, 760, 130) },
            new Button(Buttons.Green.Large(), Texts.CommonOk) { Place = (280, 590, 400, 140), Pressed = () => Close() },
        ];
    }

    /// <summary>
    /// Both parts are 0, so the exit lasts no time.
    /// </summary>
    protected override (float Scale, float Seconds) Exit => default;
}
