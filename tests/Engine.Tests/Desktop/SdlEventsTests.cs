/*
 * Checks how MouseClicks, WindowEvents and Keystrokes turn SDL's messages into clicks, wheel
 * steps, wishes to quit and keystrokes. The helpers at the end fill raw messages byte by byte and
 * give them to SDL_PushEvent, which is fetched from the library that the engine itself uses. A
 * test creates its watcher first, because a message pushed earlier would pass unseen, and then
 * takes out what has been gathered.
 */
using System.Runtime.InteropServices;
using System.Text;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Typing;

namespace HoardQuest.Engine.Tests.Desktop;

/// <summary>Sends events through the real SDL, which hands them to its watchers without a window too.</summary>
public sealed class SdlEventsTests
{
    private const byte Left = 1;
    private const byte Middle = 2;
    private const byte Right = 3;

    private static readonly PushEventCall PushEvent =
        Marshal.GetDelegateForFunctionPointer<PushEventCall>(NativeLibrary.GetExport(Sdl.Library, "SDL_PushEvent"));

    private static readonly GetHintCall GetHint =
        Marshal.GetDelegateForFunctionPointer<GetHintCall>(NativeLibrary.GetExport(Sdl.Library, "SDL_GetHint"));

    private static readonly SetModStateCall SetModState =
        Marshal.GetDelegateForFunctionPointer<SetModStateCall>(NativeLibrary.GetExport(Sdl.Library, "SDL_SetModState"));

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate int PushEventCall(byte[] message);

    /// <summary>
    /// Returns a bare pointer because the text belongs to SDL. With string as the return type, the
    /// marshaller would try to free it.
    /// </summary>
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate nint GetHintCall([MarshalAs(UnmanagedType.LPUTF8Str)] string name);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate void SetModStateCall(int modifiers);

    [Fact]
    public void A_click_shorter_than_a_frame_is_seen_whole_and_once()
    {
        using var mouse = new MouseClicks();
        Push(Sdl.MouseButtonDown, Left, 30, 40);
        Push(Sdl.MouseButtonUp, Left, 31, 40);
        Push(Sdl.MouseButtonDown, Middle, 0, 0);
        Push(Sdl.MouseButtonDown, Right, 500, -2);

        // Both halves of the left click survive although nothing was taken in between. The middle
        // button is dropped, and places outside the window, such as -2, are kept.
        Assert.Equal(
            [
                new MouseClick(MouseButton.Left, IsDown: true, 30, 40),
                new MouseClick(MouseButton.Left, IsDown: false, 31, 40),
                new MouseClick(MouseButton.Right, IsDown: true, 500, -2),
            ],
            Take(mouse));
    }

    [Fact]
    public void The_click_that_gives_the_window_its_focus_counts()
    {
        using var mouse = new MouseClicks();

        Assert.Equal("1", Marshal.PtrToStringUTF8(GetHint("SDL_MOUSE_FOCUS_CLICKTHROUGH")));
    }

    [Fact]
    public void The_pointer_is_followed_with_a_button_down_and_without()
    {
        using var mouse = new MouseClicks();
        List<(int, int)> seen = [];
        foreach (var (type, x, y) in ((int, int, int)[])[(Sdl.MouseMotion, 3, 4), (Sdl.MouseButtonDown, 5, 6), (Sdl.MouseMotion, -7, 800)])
        {
            Push(type, Left, x, y);
            seen.Add(mouse.Position);
        }

        Assert.Equal([(3, 4), (5, 6), (-7, 800)], seen);
        // Motion changes Position but adds no click, so only the button is left to take.
        Assert.Single(Take(mouse));
    }

    [Fact]
    public void A_touchpad_turns_the_wheel_by_parts_of_a_step()
    {
        using var mouse = new MouseClicks();
        PushWheel(wholeSteps: 0, 0.1f);
        Assert.Equal(0.1f, mouse.TakeWheel());
        PushWheel(wholeSteps: 0, -0.7f);
        PushWheel(wholeSteps: -1, -0.8f);
        // TakeWheel returns the sum since the last call and starts again at zero. The exact steps
        // count, not the whole ones: -0.7 - 0.8 = -1.5, where adding the whole step would give
        // -2.5.
        Assert.Equal(-1.5f, mouse.TakeWheel());
        Assert.Equal(0, mouse.TakeWheel());
    }

    [Fact]
    public void The_wish_to_quit_is_raised_once_by_the_next_update()
    {
        using var window = new WindowEvents(0);
        int wishes = 0;
        window.QuitWished += () => wishes++;
        Push(Sdl.Quit, 0, 0, 0);
        // The message is only remembered when it arrives, and the event waits for Update.
        Assert.Equal(0, wishes);
        window.Update();
        window.Update();
        Assert.Equal(1, wishes);
    }

    [Fact]
    public void Letters_and_editing_keys_arrive_in_order_whatever_the_layout()
    {
        using var keyboard = new Keystrokes();
        PushText("ё");
        PushKey('\b', scanCode: 42, modifiers: 0);
        PushKey('v', scanCode: 25, modifiers: 0);
        // Paste is recognised by the letter v at any place, here scan code 55, or by scan code 25
        // under any letter, as with м below. Without a modifier, as one line above, the key gives
        // nothing, since letters come as text.
        PushKey('v', scanCode: 55, modifiers: 0x40);
        // Text that arrives while this modifier is down must not be typed. The state belongs to
        // SDL as a whole, so it is set back afterwards lest later text be dropped too.
        SetModState(0x80);
        PushKey('м', scanCode: 25, modifiers: 0x80);
        PushText("м");
        SetModState(0);

        List<Keystroke> seen = [];
        while (keyboard.TryTake(out var stroke))
        {
            seen.Add(stroke);
        }

        Assert.Equal([new(TypingKey.Text, "ё"), new(TypingKey.Backspace), new(TypingKey.Paste), new(TypingKey.Paste)], seen);
    }

    private static List<MouseClick> Take(MouseClicks mouse)
    {
        List<MouseClick> taken = [];
        while (mouse.TryTake(out var click))
        {
            taken.Add(click);
        }

        return taken;
    }

    private static void PushText(string text)
    {
        byte[] message = new byte[56];
        BitConverter.TryWriteBytes(message, Sdl.TextInput);
        // The text starts at byte 12, and the zeros left behind it end it for SDL.
        Encoding.UTF8.GetBytes(text, message.AsSpan(12));
        PushEvent(message);
    }

    private static void PushKey(int key, int scanCode, short modifiers)
    {
        byte[] message = new byte[56];
        BitConverter.TryWriteBytes(message, Sdl.KeyDown);
        BitConverter.TryWriteBytes(message.AsSpan(16), scanCode);
        BitConverter.TryWriteBytes(message.AsSpan(20), key);
        BitConverter.TryWriteBytes(message.AsSpan(24), modifiers);
        PushEvent(message);
    }

    /// <summary>
    /// Sets the vertical steps twice, as SDL reports them: whole at byte 20 and exact at byte 32.
    /// </summary>
    private static void PushWheel(int wholeSteps, float steps)
    {
        byte[] message = new byte[56];
        BitConverter.TryWriteBytes(message, Sdl.MouseWheel);
        BitConverter.TryWriteBytes(message.AsSpan(20), wholeSteps);
        BitConverter.TryWriteBytes(message.AsSpan(32), steps);
        PushEvent(message);
    }

    /// <summary>
    /// Serves button and motion messages alike, since SDL keeps x at byte 20 and y at byte 24 in
    /// both.
    /// </summary>
    private static void Push(int type, byte button, int x, int y)
    {
        byte[] message = new byte[56];
        BitConverter.TryWriteBytes(message, type);
        message[16] = button;
        BitConverter.TryWriteBytes(message.AsSpan(20), x);
        BitConverter.TryWriteBytes(message.AsSpan(24), y);
        PushEvent(message);
    }
}
