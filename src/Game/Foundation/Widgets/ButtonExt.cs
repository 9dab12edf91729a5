using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>A button that can look disabled and be pressed all the same, so that it can say what is missing.</summary>
public class ButtonExt : Button
{
    public ButtonExt(ButtonStyle style, params Node[] face)
        : base(style, face)
    {
    }

    public ButtonExt(ButtonStyle style, TextKey caption, params object?[] parameters)
        : base(style, caption, parameters)
    {
    }

    public void SwitchCurrentState(bool state) => LooksDisabled = !state;
}
