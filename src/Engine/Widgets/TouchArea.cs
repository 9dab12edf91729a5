using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;

namespace HoardQuest.Engine.Widgets;

/// <summary>An invisible place that feels the finger.</summary>
public class TouchArea : Node
{
    public TouchArea() => TakesTouch = true;

    public event Action<TouchEvent>? Pressed;

    public event Action<TouchEvent>? Dragged;

    public event Action<TouchEvent>? Released;

    public event Action? Clicked;

    protected internal override void Touched(in TouchEvent touch)
    {
        switch (touch.Phase)
        {
            case TouchPhase.Pressed:
                Pressed?.Invoke(touch);
                break;
            case TouchPhase.Moved:
                Dragged?.Invoke(touch);
                break;
            default:
                Released?.Invoke(touch);
                break;
        }

        if (touch.IsClick)
        {
            Clicked?.Invoke();
        }
    }
}
