/*
 * Turns the state of the window into C# events. Update asks SDL for the window's flags, compares
 * them with the last ones and raises what changed, on the caller's thread. Quit requests arrive
 * through the event watch, perhaps on another thread, so See only counts them and Update reports
 * them later.
 */
namespace HoardQuest.Engine.Desktop;

/// <summary>Watches the game's real window.</summary>
public sealed class WindowEvents : IWindowEvents, IDisposable
{
    private readonly nint _window;
    private readonly SdlEventWatch _watch;
    /// <summary>
    /// Shared between threads, hence changed only through Interlocked.
    /// </summary>
    private int _quitWishes;

    /// <param name="window">The handle of MonoGame's window.</param>
    public WindowEvents(nint window)
    {
        _window = window;
        _watch = new SdlEventWatch(See);
    }

    public event Action? Minimised;

    public event Action? Restored;

    public event Action? FocusLost;

    public event Action? QuitWished;

    public bool IsMinimised { get; private set; }

    public bool HasFocus { get; private set; }

    public void Update()
    {
        uint state = Sdl.GetWindowFlags(_window);
        bool hadFocus = HasFocus;
        HasFocus = (state & Sdl.WindowHasFocus) != 0;
        bool isMinimised = (state & Sdl.WindowIsMinimised) != 0;
        if (isMinimised != IsMinimised)
        {
            IsMinimised = isMinimised;
            (isMinimised ? Minimised : Restored)?.Invoke();
        }

        // HasFocus starts as false, so the first Update can't report a loss.
        if (hadFocus && !HasFocus)
        {
            FocusLost?.Invoke();
        }

        // Reads and resets the count in one step, so no request gets lost between. Three requests
        // since the last Update raise QuitWished once.
        if (Interlocked.Exchange(ref _quitWishes, 0) > 0)
        {
            QuitWished?.Invoke();
        }
    }

    public void BringToFront()
    {
        if (IsMinimised)
        {
            Sdl.RestoreWindow(_window);
        }

        Sdl.RaiseWindow(_window);
    }

    public void Dispose() => _watch.Dispose();

    private void See(int type, nint message)
    {
        if (type == Sdl.Quit)
        {
            Interlocked.Increment(ref _quitWishes);
        }
    }
}
