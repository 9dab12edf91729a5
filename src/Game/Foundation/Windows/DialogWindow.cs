using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>A small window that says one thing, with a picture above it and buttons below.</summary>
public abstract class DialogWindow<T> : ModalPopupBase<T>
{
    private readonly ButtonRow _buttons = new();
    private readonly Label _text;

    protected DialogWindow(PictureId art, TextKey title, TextKey text, PictureId? heading = null, PictureId? panel = null)
        : base(title, heading, panel) =>
        Content.Children = [new FramedView(Pictures.ViewDusk, new Picture(art)), _text = Message(text), _buttons];

    /// <summary>Replaces the window's text.</summary>
    protected void Say(TextKey text) => _text.SetKey(text);

    /// <summary>Puts a button below the text; the first one is the window's main button.</summary>
    protected void AddButton(TextKey caption, Action pressed) =>
        _buttons.Add(new Button((_buttons.Children.Count == 0 ? Buttons.Green : Buttons.Red).Large(), caption) { Pressed = pressed });
}
