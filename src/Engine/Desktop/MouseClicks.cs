using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using HoardQuest.Engine.Touch;

namespace HoardQuest.Engine.Desktop;

/// <summary>
/// The real mouse. MonoGame looks at its buttons once a frame and so misses a quick click,
/// and on some desktops it doesn't see the pointer move while a button is down.
/// </summary>
public sealed class MouseClicks : IDisposable
{
    // Where SDL's mouse events keep their fields.
    private const int ButtonField = 16;
    private const int XField = 20;
    private const int YField = 24;
    private const int WheelField = 32;
    private const byte LeftButton = 1;
    private const byte RightButton = 3;

    // Touchpads turn the wheel by parts of a step, which are added up as whole numbers.
    private const int PartsOfStep = 1200;

    private const string ClickThrough = "SDL_MOUSE_FOCUS_CLICKTHROUGH";

    private readonly ConcurrentQueue<MouseClick> _queue = new();
    private readonly SdlEventWatch _watch;
    private long _position;
    private int _wheel;

    public MouseClicks()
    {
        // The click that brings the window to the front is meant for the button under it, too.
        Sdl.SetHint(ClickThrough, "1");
        _watch = new SdlEventWatch(See);
    }

    /// <summary>Where the pointer was last seen, from the window's upper left corner.</summary>
    public (int X, int Y) Position
    {
        get
        {
            long position = Volatile.Read(ref _position);
            return ((int)(position >> 32), (int)position);
        }
    }

    /// <summary>Gives the earliest click that nobody has taken yet.</summary>
    public bool TryTake(out MouseClick click) => _queue.TryDequeue(out click);

    /// <summary>How many steps the wheel was turned since the last call, away from the player if above 0.</summary>
    public float TakeWheel() => Interlocked.Exchange(ref _wheel, 0) / (float)PartsOfStep;

    public void Dispose() => _watch.Dispose();

    private void See(int type, nint message)
    {
        if (type == Sdl.MouseWheel)
        {
            float steps = BitConverter.Int32BitsToSingle(Marshal.ReadInt32(message, WheelField));
            Interlocked.Add(ref _wheel, (int)MathF.Round(steps * PartsOfStep));
            return;
        }

        if (type is not (Sdl.MouseMotion or Sdl.MouseButtonDown or Sdl.MouseButtonUp))
        {
            return;
        }

        int x = Marshal.ReadInt32(message, XField), y = Marshal.ReadInt32(message, YField);
        Volatile.Write(ref _position, ((long)x << 32) | (uint)y);
        if (type == Sdl.MouseMotion)
        {
            return;
        }

        byte button = Marshal.ReadByte(message, ButtonField);
        if (button is not (LeftButton or RightButton))
        {
            return;
        }

        _queue.Enqueue(new MouseClick(
            button == LeftButton ? MouseButton.Left : MouseButton.Right,
            type == Sdl.MouseButtonDown,
            x,
            y));
    }
}
