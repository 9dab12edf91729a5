/*
 * Shows one message at a time through the Windows notification area and reports whether the player
 * pressed it. Show adds an icon with the text and returns a task; Windows then posts news to the
 * game's window, which SDL passes to See, and End removes the icon and completes the task. The
 * current number and the pending task link these steps.
 */
using System.Runtime.InteropServices;

namespace HoardQuest.Engine.Desktop;

/// <summary>Shows messages at an icon beside the clock, which is there for as long as its message.</summary>
internal sealed class WindowsMessages : IDesktopMessages, IDisposable
{
    private const uint Add = 0;
    private const uint Delete = 2;
    private const uint TellsWindow = 1;
    private const uint HasIcon = 2;
    private const uint HasText = 0x10;
    private const uint ShowsIcon = 4;
    private const uint FromIcon = 0x8001;
    private const int Hidden = 0x403;
    private const int TimedOut = 0x404;
    private const int Pressed = 0x405;
    private const int IconPressed = 0x202;

    // Where SDL puts what Windows tells the window.
    private const int NewsField = 8;
    /// <summary>
    /// These offsets hold for a 64-bit process, where pointers take eight bytes.
    /// </summary>
    private const int KindField = 16;
    private const int NumberField = 24;
    private const int DetailField = 32;

    private readonly nint _window;
    private readonly nint _icon = ExtractIconW(0, Environment.ProcessPath!, 0);
    private readonly SdlEventWatch _watch;
    /// <summary>
    /// Set only while a message is up; null tells End that there is nothing to remove.
    /// </summary>
    private TaskCompletionSource<bool>? _shown;

    // Windows tells the end of a message when the next one may already be there. Two numbers in turn tell them apart; Windows keeps what
    // the player wants to see for each number.
    private int _number;

    /// <param name="window">The handle of MonoGame's window.</param>
    public WindowsMessages(nint window)
    {
        // SDL refuses to fill the struct without its major version. If the call fails, Handle
        // stays 0 and Open answers false.
        Sdl.SystemWindow system = new() { MajorVersion = 2 };
        _ = Sdl.GetWindowInfo(window, ref system);
        _window = system.Handle;
        _watch = new SdlEventWatch(See);
    }

    public Task<bool> Open() => Task.FromResult(_window != 0);

    public Task<bool> Show(string title, string text)
    {
        // Must come before the number changes, because End removes the old icon by its number. A
        // message still up thus counts as not pressed.
        End(isPressed: false);
        // Goes from 0 to 1 and back. Late news of message 1 no longer matches once message 0 is
        // up.
        _number = 1 - _number;
        // SetResult may run inside SDL's callback; this option keeps the awaiting code from
        // running there too.
        TaskCompletionSource<bool> shown = new(TaskCreationOptions.RunContinuationsAsynchronously);
        var icon = Describe(TellsWindow | HasIcon | HasText);
        (icon.Title, icon.Text) = (title, text);
        if (!Shell_NotifyIconW(Add, ref icon))
        {
            return Task.FromResult(false);
        }

        _shown = shown;
        // Turned on only after the icon was added, and off again in End, so SDL doesn't pass on
        // every Windows message for nothing.
        _ = Sdl.EventState(Sdl.SystemNews, 1);
        return shown.Task;
    }

    public void Dispose()
    {
        End(isPressed: false);
        _watch.Dispose();
    }

    private void See(int type, nint message)
    {
        if (type != Sdl.SystemNews)
        {
            return;
        }

        // The event holds only a pointer to the news, whose fields are read from there. It is
        // valid only during the callback.
        nint news = Marshal.ReadIntPtr(message, NewsField);
        int detail = Marshal.ReadInt32(news, DetailField);
        if (Marshal.ReadInt32(news, KindField) == FromIcon && Marshal.ReadInt32(news, NumberField) == _number
            && detail is Hidden or TimedOut or Pressed or IconPressed)
        {
            End(detail is Pressed or IconPressed);
        }
    }

    private void End(bool isPressed)
    {
        if (_shown is not { } shown)
        {
            return;
        }

        // Cleared first, so that a further call finds nothing to end and the task is completed
        // once.
        _shown = null;
        _ = Sdl.EventState(Sdl.SystemNews, 0);
        // To remove an icon, Windows needs only its window and number, so no parts are named.
        var icon = Describe(0);
        _ = Shell_NotifyIconW(Delete, ref icon);
        shown.SetResult(isPressed);
    }

    /// <summary>
    /// Parts tells Windows which of the optional fields to heed. Size lets it recognise the layout
    /// of the struct.
    /// </summary>
    private TrayIcon Describe(uint parts) => new()
    {
        Size = Marshal.SizeOf<TrayIcon>(),
        Window = _window,
        Id = _number,
        Parts = parts,
        Message = FromIcon,
        Icon = _icon,
        TextStyle = ShowsIcon,
    };

    [DllImport("shell32", CharSet = CharSet.Unicode)]
    private static extern nint ExtractIconW(nint instance, string file, int index);

    [DllImport("shell32", CharSet = CharSet.Unicode)]
    private static extern bool Shell_NotifyIconW(uint action, ref TrayIcon icon);

    /// <summary>
    /// Must match the native layout field by field. The fixed strings include a closing zero, so
    /// Text keeps at most 255 characters and Title 63; the rest is cut off.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, CharSet = CharSet.Unicode)]
    private struct TrayIcon
    {
        public int Size;
        public nint Window;
        public int Id;
        public uint Parts;
        public uint Message;
        public nint Icon;

        [MarshalAs(UnmanagedType.ByValTStr, SizeConst = 128)]
        public string Tip;

        public uint State;
        public uint StateMask;

        [MarshalAs(UnmanagedType.ByValTStr, SizeConst = 256)]
        public string Text;

        public uint Version;

        [MarshalAs(UnmanagedType.ByValTStr, SizeConst = 64)]
        public string Title;

        public uint TextStyle;
        public Guid Guid;
        public nint TextIcon;
    }
}
