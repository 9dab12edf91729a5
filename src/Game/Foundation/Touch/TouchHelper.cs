using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Touch;

/// <summary>Tells screens what the finger does, unless somebody has locked touches.</summary>
public sealed class TouchHelper(Touches touches)
{
    public bool IsLocked => touches.IsLocked;

    public int Lock() => touches.Lock();

    public void Unlock(int id) => touches.Unlock(id);

    /// <summary>Finds the finger; false if there is none, or if touches are locked.</summary>
    public bool GetTouch(out Finger touch, bool ignoreLockers = false)
    {
        touch = touches.Left;
        return touch.IsThere && (ignoreLockers || !IsLocked);
    }

    /// <summary>
    /// Whether a control lies under the pointer. Things of the world don't count, and neither does what only blocks touches.
    /// </summary>
    public bool IsPointerOverUiObject() => touches.HitsAt(touches.Position).Any(IsControl);

    public static bool IsControl(Node node) => node is Button or Toggle or ScrollList or IControl;
}

/// <summary>A node that a swipe must not start on, as on a button.</summary>
public interface IControl;

/// <summary>A thing in the world that can be tapped, while touches are not locked and no control lies over it.</summary>
public class ClickListener : TouchArea
{
    public bool IgnoreLockers { get; set; }

    protected override bool ObeysLocks => !IgnoreLockers;
}
