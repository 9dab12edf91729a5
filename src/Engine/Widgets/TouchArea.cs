/*
 * Sorts the touches that reach an invisible node into events by their phase, for subscribers to
 * act on.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;

namespace HoardQuest.Engine.Widgets;

/// <summary>An invisible place that feels the finger.</summary>
public class TouchArea : Node
{
    public TouchArea() => TakesTouch = true;

    public event Action<TouchEvent>? Pressed;

    public event Action<TouchEvent>? Released;

    public event Action? Clicked;

    protected internal override void Touched(in TouchEvent touch)
    {
        if (touch.Phase == TouchPhase.Pressed)
        {
            Pressed?.Invoke(touch);
        }
        else if (touch.Phase != TouchPhase.Moved)
        {
            // Every phase other than Pressed and Moved ends here, before Clicked is raised for the
            // same touch.
            Released?.Invoke(touch);
        }

        if (touch.IsClick)
        {
            Clicked?.Invoke();
        }
    }
}
