using HoardQuest.Engine.Touch;

namespace HoardQuest.Engine.Desktop;

/// <summary>A mouse button going down or up, at a place in pixels from the window's top left corner.</summary>
public readonly record struct MouseClick(MouseButton Button, bool IsDown, int X, int Y);
