using HoardQuest.Engine.Touch;

namespace HoardQuest.Engine.Desktop;

/// <summary>Every press and release of a mouse button, also those that are over before the next frame.</summary>
public interface IMouseClicks
{
    /// <summary>Gives what has happened since the last call, in order. It stays valid until the next call.</summary>
    ReadOnlySpan<MouseClick> Take();
}

/// <summary>A mouse button going down or up, at a place in pixels from the window's top left corner.</summary>
public readonly record struct MouseClick(MouseButton Button, bool IsDown, int X, int Y);
