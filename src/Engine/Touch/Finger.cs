using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Touch;

public enum MouseButton
{
    Left,
    Right,
}

/// <summary>A mouse button as a finger, as of this frame. Places are in units of the window, from its lower left.</summary>
public readonly record struct Finger(bool Pressed, bool Held, bool Released, Vector2 Position, Vector2 Delta)
{
    /// <summary>It went down, is down or came up in this frame.</summary>
    public bool IsThere => Pressed || Held || Released;
}

public enum TouchPhase
{
    Pressed,
    Moved,
    Released,

    /// <summary>The press has ended without a release, such as when another node takes the finger over.</summary>
    Cancelled,
}

/// <summary>
/// What the finger on a node does; places are in units of the window. A release is a click if the finger never moved far.
/// </summary>
public readonly record struct TouchEvent(TouchPhase Phase, Vector2 Position, Vector2 Start, Vector2 Delta, bool IsClick)
{
    public Vector2 Travel => Position - Start;
}
