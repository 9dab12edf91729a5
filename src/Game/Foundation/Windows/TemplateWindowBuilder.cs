/*
 * Collects the text, the buttons and the close button's behaviour of a message window through
 * chained calls, each returning this same builder. ShowWindow comes last: it builds a
 * TemplateWindow from what has been set so far and passes it to the window manager.
 */
using HoardQuest.Engine.Text;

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

    public TextKey Message { get; private set; } = new("");

    /// <summary>
    /// False until EnableCloseButton is called, so a window has no enabled close button by default.
    /// </summary>
    public bool CloseButtonEnabled { get; private set; }

    public Action? OnCloseButtonClick { get; private set; }

    public IReadOnlyList<Button> Buttons => _buttons;

    public TemplateWindowBuilder SetText(TextKey messageText)
    {
        Message = messageText;
        return this;
    }

    /// <summary>
    /// Each call replaces the action of the one before, also with null; then a click just closes
    /// the window.
    /// </summary>
    public TemplateWindowBuilder EnableCloseButton(Action? action = null)
    {
        (CloseButtonEnabled, OnCloseButtonClick) = (true, action);
        return this;
    }

    public TemplateWindowBuilder DisableCloseButton()
    {
        // The action stays stored, but EnableCloseButton overwrites it when called again.
        CloseButtonEnabled = false;
        return this;
    }

    public TemplateWindowBuilder AddButton(TextKey buttonText, Style style, Action<TemplateWindowButton, TemplateWindow> action) =>
        Add(new Button(buttonText, style, action, IsBonusButton: false));

    /// <summary>Adds a button that carries the mark of a present.</summary>
    public TemplateWindowBuilder AddButtonWithBonus(TextKey buttonText, Style style, Action<TemplateWindowButton, TemplateWindow> action) =>
        Add(new Button(buttonText, style, action, IsBonusButton: true));

    /// <summary>
    /// Every call makes a new window, so one builder can be shown repeatedly.
    /// </summary>
    public void ShowWindow(IWindowManager windowManager) => windowManager.Show(new TemplateWindow(this));

    private TemplateWindowBuilder Add(Button button)
    {
        _buttons.Add(button);
        return this;
    }

    public sealed record Button(TextKey Text, Style ButtonStyle, Action<TemplateWindowButton, TemplateWindow> Action, bool IsBonusButton);
}
