/*
 * Turns a builder's description into a panel with a picture, a message and a row of buttons. The
 * constructor reads the builder once, so later changes to it don't alter the message or add
 * buttons here. Each button hands itself and the window to its action, which can then change the
 * button or close the window.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>Shows what a <see cref="TemplateWindowBuilder"/> describes. A button decides itself whether it closes the window.</summary>
public sealed class TemplateWindow : PanelWindow<TemplateWindow>
{
    /// <summary>
    /// Runs only for the close button. A click beside the panel closes the window without it.
    /// </summary>
    private readonly Action? _onCloseButtonClick;

    public TemplateWindow(TemplateWindowBuilder builder)
    {
        // The base constructor makes the button because canClose is true by default, so it is
        // never null here, only disabled.
        CloseButton!.Enabled = builder.CloseButtonEnabled;
        _onCloseButtonClick = builder.OnCloseButtonClick;
        ButtonRow buttons = new();
        Content.Children =
        [
            FramedView.OfGuide(Pictures.GuideHappy),
            new Label(builder.Message) { Font = Fonts.Heading, FontSize = 52, Wraps = true, Width = ContentWidth },
            buttons,
        ];

        // The first button that was described stands last.
        foreach (var button in builder.Buttons.Reverse())
        {
            // Described as A, B, the buttons are added as B, A. Each gets the full count, so that
            // all are fitted for the same row.
            buttons.Add(new TemplateWindowButton(button, this, builder.Buttons.Count));
        }
    }

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (0, 0.3f, Ease.QuadOut);

    protected override (float Scale, float Seconds) Exit => (0, 0.3f);

    /// <summary>
    /// Exit takes 0.3 seconds, so the base would say false. With true, the window is Active while
    /// it still grows.
    /// </summary>
    protected override bool IsOpenAtOnce => true;

    protected override void OnCloseClick()
    {
        // The action runs before the window begins to close.
        _onCloseButtonClick?.Invoke();
        base.OnCloseClick();
    }
}

/// <summary>A button of a <see cref="TemplateWindow"/>, which may carry the mark of a present.</summary>
public sealed class TemplateWindowButton : Button
{
    private readonly Picture _bonus = new(Pictures.IconEnergy) { Width = 84, Height = 84, Anchor = Anchor.TopRight, X = -16, Y = -8 };

    internal TemplateWindowButton(TemplateWindowBuilder.Button button, TemplateWindow window, int neighbours)
        : base(ButtonRow.Fit(StyleOf(button.ButtonStyle), neighbours), button.Text)
    {
        Add(_bonus);
        SetBonusState(button.IsBonusButton);
        Clicked += () => button.Action(this, window);
    }

    public void SetText(TextKey text) => Caption!.SetKey(text);

    public void SetBonusState(bool state) => _bonus.Enabled = state;

    /// <summary>
    /// Any style without a case of its own, Green included, gets the green look.
    /// </summary>
    private static ButtonStyle StyleOf(TemplateWindowBuilder.Style style) => style switch
    {
        TemplateWindowBuilder.Style.Red => Buttons.Red,
        TemplateWindowBuilder.Style.Purple => Buttons.Purple,
        _ => Buttons.Green,
    };
}
