using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Typing;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>Escape presses the cross of the window on top. Where the finger couldn't press one, it does nothing.</summary>
public sealed class EscapeKey(Stage stage) : IInitializable, IDisposable
{
    public void Initialize() => stage.Keyboard.Pressed += Press;

    public void Dispose() => stage.Keyboard.Pressed -= Press;

    private void Press(TypingKey key)
    {
        if (key == TypingKey.Escape)
        {
            stage.FindAll<Button>().FirstOrDefault(button => button is { IsOn: true } && button.Look == Buttons.Close && stage.Touches.Reaches(button))?.Click();
        }
    }
}
