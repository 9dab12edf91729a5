using System.Runtime.InteropServices;
using HoardQuest.Engine.Touch;

namespace HoardQuest.Engine.Desktop;

/// <summary>The real mouse. MonoGame looks at its buttons once a frame and so misses a quick click.</summary>
public sealed class MouseClicks : IMouseClicks, IDisposable
{
    // Where SDL's mouse button event keeps its fields.
    private const int ButtonField = 16;
    private const int XField = 20;
    private const int YField = 24;
    private const byte LeftButton = 1;
    private const byte RightButton = 3;

    private readonly ClickQueue _queue = new();
    private readonly SdlEventWatch _watch;

    public MouseClicks() => _watch = new SdlEventWatch(See);

    public ReadOnlySpan<MouseClick> Take() => _queue.Take();

    public void Dispose() => _watch.Dispose();

    private void See(int type, nint message)
    {
        if (type is not (Sdl.MouseButtonDown or Sdl.MouseButtonUp))
            return;
        var button = Marshal.ReadByte(message, ButtonField);
        if (button is not (LeftButton or RightButton))
            return;
        _queue.Add(new MouseClick(
            button == LeftButton ? MouseButton.Left : MouseButton.Right,
            type == Sdl.MouseButtonDown,
            Marshal.ReadInt32(message, XField),
            Marshal.ReadInt32(message, YField)));
    }
}
