using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using HoardQuest.Engine.Typing;

namespace HoardQuest.Engine.Desktop;

/// <summary>The real keyboard, for typing: letters as the player's layout makes them, and the keys that edit.</summary>
public sealed class Keystrokes : IDisposable
{
    // Where SDL's keyboard events keep their fields.
    private const int TextField = 12;
    private const int ScanCodeField = 16;
    private const int KeyField = 20;
    private const int ModifierField = 24;
    private const int ControlOrCommand = 0x00C0 | 0x0C00;
    private const int Alt = 0x0300;

    private const int FirstLetterScanCode = 4;

    private readonly ConcurrentQueue<Keystroke> _queue = new();
    private readonly SdlEventWatch _watch;

    public Keystrokes() => _watch = new SdlEventWatch(See);

    /// <summary>Gives the earliest keystroke that nobody has taken yet.</summary>
    public bool TryTake(out Keystroke stroke) => _queue.TryDequeue(out stroke);

    public void Dispose() => _watch.Dispose();

    private void See(int type, nint message)
    {
        if (type == Sdl.TextInput)
        {
            // On Linux, a shortcut on a Cyrillic or other non-Latin layout also sends its letter as text.
            if (IsShortcut(Sdl.GetModState()))
            {
                return;
            }

            _queue.Enqueue(new Keystroke(TypingKey.Text, Marshal.PtrToStringUTF8(message + TextField) ?? ""));
        }
        else if (type == Sdl.KeyDown && KeyOf(message) is { } key)
        {
            _queue.Enqueue(new Keystroke(key));
        }
    }

    private static TypingKey? KeyOf(nint message) =>
        IsShortcut(Marshal.ReadInt16(message, ModifierField)) ? ShortcutOf(LetterOf(message)) : Marshal.ReadInt32(message, KeyField) switch
        {
            '\b' => TypingKey.Backspace,
            '\r' or 0x40000058 => TypingKey.Enter,
            0x7F => TypingKey.Delete,
            0x4000004A => TypingKey.Home,
            0x4000004D => TypingKey.End,
            0x4000004F => TypingKey.Right,
            0x40000050 => TypingKey.Left,
            _ => null,
        };

    // AltGr, which writes letters, is Control and Alt on Windows.
    private static bool IsShortcut(int modifiers) => (modifiers & ControlOrCommand) != 0 && (modifiers & Alt) == 0;

    private static TypingKey? ShortcutOf(char letter) => letter switch
    {
        'a' => TypingKey.SelectAll,
        'c' => TypingKey.Copy,
        'v' => TypingKey.Paste,
        'x' => TypingKey.Cut,
        _ => null,
    };

    // A Cyrillic layout has no "v", so there the place of the key counts.
    private static char LetterOf(nint message)
    {
        int key = Marshal.ReadInt32(message, KeyField);
        return key is >= 'a' and <= 'z' ? (char)key : (char)('a' + Marshal.ReadInt32(message, ScanCodeField) - FirstLetterScanCode);
    }
}
