using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>Describes a message window: what it says, and its buttons.</summary>
public sealed class TemplateWindowBuilder
{
    private readonly List<Button> _buttons = [];

    public enum Style
    {
        Green = 0,
        Red = 1,
        Purple = 2,
    }

    public string Message { get; private set; } = "";

    public bool CloseButtonEnabled { get; private set; }

    public Action? OnCloseButtonClick { get; private set; }

    public IReadOnlyList<Button> Buttons => _buttons;

    public TemplateWindowBuilder SetText(string messageText)
    {
        Message = messageText;
        return this;
    }

    public TemplateWindowBuilder EnableCloseButton(Action? action = null)
    {
        (CloseButtonEnabled, OnCloseButtonClick) = (true, action);
        return this;
    }

    public TemplateWindowBuilder DisableCloseButton()
    {
        CloseButtonEnabled = false;
        return this;
    }

    public TemplateWindowBuilder AddButton(string buttonText, Style style, Action<TemplateWindow> action) => Add(new Button(buttonText, style, action, false));

    /// <summary>Adds a button that carries the mark of a present.</summary>
    public TemplateWindowBuilder AddButtonWithBonus(string buttonText, Style style, Action<TemplateWindow> action) =>
        Add(new Button(buttonText, style, action, true));

    public void ShowWindow(IWindowManager windowManager) => windowManager.ShowWindow(TemplateWindow.ID, [this]);

    private TemplateWindowBuilder Add(Button button)
    {
        _buttons.Add(button);
        return this;
    }

    public sealed record Button(string Text, Style ButtonStyle, Action<TemplateWindow> Action, bool IsBonusButton);
}

/// <summary>Shows what a <see cref="TemplateWindowBuilder"/> describes. A button decides itself whether it closes the window.</summary>
public sealed class TemplateWindow : PanelWindow<TemplateWindow>
{
    public const string ID = nameof(TemplateWindow);

    private const float PanelHeight = 560;

    public TemplateWindow()
        : base(PanelHeight)
    {
    }

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (0, 0.3f, Ease.QuadOut);

    public override void SetArgs(object?[] args)
    {
        var builder = (TemplateWindowBuilder)args[0]!;
        CloseButton!.Enabled = builder.CloseButtonEnabled;
        CloseButton.Clicked += () => builder.OnCloseButtonClick?.Invoke();
        Panel.Add(new Label(new TextKey(builder.Message)) { Font = Fonts.Heading, Wraps = true, Place = (90, 80, 780, 240) });

        // The first button that was described stands last.
        var row = Panel.Add(new Row { Spacing = 30, Place = (60, 368, 840, 128) });
        float width = builder.Buttons.Count > 2 ? 260 : 390;
        foreach (var button in builder.Buttons.Reverse())
            row.Add(MakeButton(button, width));
    }

    private Button MakeButton(TemplateWindowBuilder.Button button, float width)
    {
        var style = button.ButtonStyle switch
        {
            TemplateWindowBuilder.Style.Red => Buttons.Red,
            TemplateWindowBuilder.Style.Purple => Buttons.Purple,
            _ => Buttons.Green,
        };
        var made = new Button(style, new TextKey(button.Text)) { Width = width, Height = 128, Pressed = () => button.Action(this) };
        if (button.IsBonusButton)
            made.Add(new Picture(Pictures.IconEnergy) { Width = 76, Height = 76, Anchor = Anchor.TopRight, X = -14, Y = -6 });

        return made;
    }
}
