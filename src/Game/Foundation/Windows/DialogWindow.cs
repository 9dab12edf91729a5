using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>A small window that says one thing, with a picture above it and buttons below.</summary>
public abstract class DialogWindow<T> : PanelWindow<T>
{
    private const float PanelHeight = 770;

    private readonly Row _buttons = new() { Spacing = 40, Place = (60, 582, 840, 128) };

    protected DialogWindow(PictureId art, TextKey title, TextKey text)
        : base(PanelHeight, title, canClose: false) =>
        Panel.Children = [new Picture(art) { Place = (320, 122, 320, 284) }, Message(text, (90, 418, 780, 150)), _buttons];

    /// <summary>Puts a button below the text; the first one is the window's main button.</summary>
    protected void AddButton(TextKey caption, Action pressed)
    {
        _buttons.Add(new Button((_buttons.Children.Count == 0 ? Buttons.Green : Buttons.Red).Large(), caption) { Height = 128, Pressed = pressed });
        foreach (var button in _buttons.Children)
            button.Width = _buttons.Children.Count > 1 ? 380 : 440;
    }

    // What it says has to be answered with a button.
    protected override void OnBlendClick()
    {
    }
}
