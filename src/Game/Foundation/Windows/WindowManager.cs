/*
 * Keeps a stack of open windows and a queue of those that must wait. A request puts its window
 * into the node tree disabled, through Place; ApplyOrDelay then opens it with Apply or queues it,
 * while the Force methods go straight to Apply. Apply listens to the window's close and destroy
 * events, which lead to OnCloseWindow: it takes the window from the stack, wakes the one beneath
 * and calls LetWaitingIn. ForgetWindows does the same clearing for a scene that ends. All of them
 * share _isUnique, which holds new requests back.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using R3;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>Stacks windows from order 1000 upward and lets waiting ones in when their turn comes.</summary>
public sealed class WindowManager : IWindowManagerExt, IDisposable
{
    private const int StartCanvasSortingOrder = 1000;

    // Windows that report a problem bring orders of their own, far above these.
    private const int EndCanvasSortingOrder = 2000;

    private readonly Stage _stage;
    private readonly Log _log;
    private readonly Dictionary<string, Func<IWindow>> _windowsMap = [];
    private readonly List<IWindow> _openedWindows = [];
    private readonly SortedSet<DelayedWindow> _delayedWindows = [];
    private readonly ReactiveProperty<bool> _hasWindows = new(false);
    /// <summary>
    /// Goes up with each window that has to wait. It keeps the order of requests and makes the
    /// entries differ, as a SortedSet drops what compares as equal.
    /// </summary>
    private long _requests;
    /// <summary>
    /// While set, ApplyOrDelay makes all requests wait, unique or not. Apply takes it over from the
    /// window it opens, and a close clears it.
    /// </summary>
    private bool _isUnique;

    public WindowManager(Stage stage, Log log)
    {
        (_stage, _log) = (stage, log);
        _stage.SceneEnding += ForgetWindows;
    }

    public event WindowOpenedHandler? WindowOpenedEvent;

    public event WindowClosedHandler? WindowClosedEvent;

    public event WindowCreatedHandler? WindowCreatedEvent;

    /// <summary>Whether a window is open, or waits to be.</summary>
    public ReadOnlyReactiveProperty<bool> HasWindows => _hasWindows;

    /// <summary>
    /// Makes a kind of window known under its class name, or under another id; false if the id is taken and
    /// <paramref name="overrideExisting"/> isn't set.
    /// </summary>
    public bool RegisterWindow<T>(Func<T> create, bool overrideExisting = false, string? windowId = null)
        where T : Node, IWindow
    {
        windowId ??= typeof(T).Name;
        if (_windowsMap.ContainsKey(windowId))
        {
            if (!overrideExisting)
            {
                return false;
            }

            CloseAll(windowId);
        }

        _windowsMap[windowId] = create;
        return true;
    }

    public bool RegisterWindow<T>()
        where T : Node, IWindow, new() => RegisterWindow(static () => new T());

    /// <summary>
    /// Affects later requests only: windows of this id that are open or waiting stay, but
    /// ShowWindow then logs an error and returns null.
    /// </summary>
    public bool UnregisterWindow(string windowId) => _windowsMap.Remove(windowId);

    public IWindow? ShowWindow(string windowId, object?[]? args = null, bool isUnique = false, bool overlap = false) =>
        Create(null, windowId, args) is { } window ? ApplyOrDelay(window, isUnique, overlap) : null;

    public IWindow? ShowWindow(Container container, string windowId, object?[]? args = null, bool isUnique = false, bool overlap = false) =>
        Create(container, windowId, args) is { } window ? ApplyOrDelay(window, isUnique, overlap) : null;

    public T Show<T>(T window, Container? container = null, bool isUnique = false, bool overlap = false)
        where T : IWindow
    {
        Place(container, window);
        ApplyOrDelay(window, isUnique, overlap);
        return window;
    }

    /// <summary>
    /// Opens past the queue, even over a unique window, and counts as unique itself, so that later
    /// calls of Show wait until a window closes.
    /// </summary>
    public T ForceShow<T>(T window)
        where T : IWindow
    {
        Place(null, window);
        Apply(window, isUnique: true, overlap: false);
        return window;
    }

    public IWindow? ForceShowWindow(string windowId, object?[]? args = null, bool isUnique = false, bool overlap = false)
    {
        var window = Create(null, windowId, args);
        if (window is not null)
        {
            Apply(window, isUnique, overlap);
        }

        return window;
    }

    public int CloseAll(params object[] args)
    {
        // The array is a copy, so windows that leave _openedWindows while they close don't disturb
        // the loop. The result counts the windows found, even those whose Close returned false.
        var windows = GetWindows(args);
        foreach (var window in windows)
        {
            window.Close(true);
        }

        return windows.Length;
    }

    public IWindow? GetWindow(object arg) => GetWindows(arg).FirstOrDefault();

    public IWindow[] GetWindows(params object[] args)
    {
        // Open windows come first, so GetWindow prefers them to waiting ones. Distinct keeps a
        // window that fits both an id and a type from coming twice.
        IWindow[] all = [.. _openedWindows, .. _delayedWindows.Select(delayed => delayed.Window)];
        return args.Length == 0 ? all : [.. args.SelectMany(arg => all.Where(Filter(arg))).Distinct()];
    }

    public void Dispose() => _stage.SceneEnding -= ForgetWindows;

    /// <summary>
    /// A type must match exactly; a base class doesn't find its subclasses. Null and other kinds of
    /// argument throw, even if there is no window to test.
    /// </summary>
    private static Func<IWindow, bool> Filter(object? arg) => arg switch
    {
        string id => window => window.WindowId == id,
        Type type when type.IsAssignableTo(typeof(IWindow)) => window => window.GetType() == type,
        Type => throw new NotSupportedException("IWindow types supported only."),
        _ => throw new NotSupportedException(
            "GetWindows() received unsupported argument. Strings WindowId and IWindow types supported only."),
    };

    private IWindow? Create(Container? container, string windowId, object?[]? args)
    {
        if (!_windowsMap.TryGetValue(windowId, out var create))
        {
            _log.Error($"Window with Id {windowId} isn't registered in Manager.");
            return null;
        }

        var window = create();
        // Listeners of WindowCreatedEvent are called in here, before the window gets its
        // arguments.
        Place(container, window);
        window.SetArgs(args ?? []);
        return window;
    }

    private void Place(Container? container, IWindow window)
    {
        // Set before the window is in either list, so that listeners of WindowCreatedEvent already
        // find it true. LetWaitingIn works it out anew.
        _hasWindows.Value = true;
        var node = window.Canvas;
        node.Enabled = false;
        if (container is null)
        {
            (window is ILastingWindow ? _stage.Permanent : _stage.Foreground).Add(node);
        }
        else
        {
            _stage.Foreground.Add(node, container);
        }

        WindowCreatedEvent?.Invoke(window);
    }

    private IWindow ApplyOrDelay(IWindow window, bool isUnique, bool overlap)
    {
        // With an ordinary window open, a unique one waits until the stack is empty, but another
        // ordinary one still opens at once. With a unique one open, both kinds wait.
        if (_isUnique || (isUnique && _openedWindows.Count > 0))
        {
            _delayedWindows.Add(new DelayedWindow(_requests++, window, isUnique, overlap));
        }
        else
        {
            Apply(window, isUnique, overlap);
        }

        return window;
    }

    private void Apply(IWindow window, bool isUnique, bool overlap)
    {
        _isUnique = isUnique;
        window.CloseWindowEvent += OnCloseWindow;
        window.DestroyWindowEvent += OnDestroyWindow;
        // An order that the window brings along is kept. Otherwise the first gets 1000, the next
        // 1001. If of 1000, 1001 and 1002 only the last is left, the next gets Max(1001, 1002) =
        // 1002.
        window.Canvas.Order ??= Math.Max(StartCanvasSortingOrder + _openedWindows.Count, FindTopOrder());
        window.Canvas.Enabled = true;
        // Must be read before the window is added, or the window would be found beneath itself.
        var below = _openedWindows.LastOrDefault();
        _openedWindows.Add(window);
        if (window.IsActive)
        {
            _log.Error("Window must be inactive in initial time.");
        }
        else if (window.ActivatableState != ActivatableState.ToActive)
        {
            window.Activate();
        }

        // The covered window stays in the list, merely deactivated, so that OnCloseWindow can
        // activate it again.
        if (overlap && below?.IsActiveOrActivated == true)
        {
            below.Deactivate();
        }

        WindowOpenedEvent?.Invoke(window);
    }

    // If windows have closed beneath the last one, the next would get a lower order than that and open out of sight.
    private int FindTopOrder() => _openedWindows.Select(static open => open.Canvas.Order ?? 0)
        .Where(static order => order < EndCanvasSortingOrder).DefaultIfEmpty().Max();

    private void OnCloseWindow(IWindowResult result)
    {
        var window = result.Window;
        // Both handlers go first: the Destroy that follows a proper close raises
        // DestroyWindowEvent, which would otherwise warn of a loss and close the window twice.
        window.CloseWindowEvent -= OnCloseWindow;
        window.DestroyWindowEvent -= OnDestroyWindow;
        int place = _openedWindows.IndexOf(window);
        var below = place > 0 ? _openedWindows[place - 1] : null;
        _openedWindows.Remove(window);

        if (window.IsInactiveOrDeactivated)
        {
            window.Canvas.Destroy();
        }
        else
        {
            // Window.Close raises its event before it calls Deactivate, so the window is still
            // active here. It is destroyed when it reports that it is inactive.
            window.ActivatableStateChangedEvent += DestroyOnceInactive;
        }

        if (below?.IsInactiveOrDeactivated == true)
        {
            below.Activate();
        }

        _isUnique = false;
        // The closed window is off the stack by now, but the waiting ones aren't in yet, so a
        // window that a listener shows here can get in ahead of them.
        WindowClosedEvent?.Invoke(result);
        LetWaitingIn();
    }

    private static void DestroyOnceInactive(IActivatable activatable, ActivatableState state)
    {
        if (state != ActivatableState.Inactive)
        {
            return;
        }

        activatable.ActivatableStateChangedEvent -= DestroyOnceInactive;
        ((IWindow)activatable).Canvas.Destroy();
    }

    private void OnDestroyWindow(IWindowResult result)
    {
        WarnOfLoss(result.Window);
        OnCloseWindow(result);
    }

    private void WarnOfLoss(IWindow window) => _log.Warning($"Window {window.WindowId} was destroyed outside of Close() method.");

    private void LetWaitingIn()
    {
        // Runs over a copy, since Apply raises events whose listeners may change the set; Remove
        // returns false for an entry that a nested call has taken. If a unique and an ordinary
        // window wait for an empty stack, the unique one opens first and sets _isUnique, so the
        // ordinary one is skipped until the next close.
        foreach (var delayed in _delayedWindows.ToArray())
        {
            if (_isUnique || (delayed.IsUnique && _openedWindows.Count > 0) || !_delayedWindows.Remove(delayed))
            {
                continue;
            }

            // A waiting window may have been destroyed meanwhile, as nobody listens to it before
            // Apply. It is then just dropped.
            if (delayed.Window.Canvas.Exists)
            {
                Apply(delayed.Window, delayed.IsUnique, delayed.Overlap);
            }
        }

        _hasWindows.Value = _openedWindows.Count + _delayedWindows.Count > 0;
    }

    // Windows go with their scene. Lasting ones stay, and so do those from before the first scene. Waiting ones go first, so that none of
    // them opens in a scene that ends.
    private void ForgetWindows(Scene scene)
    {
        _delayedWindows.RemoveWhere(delayed => BelongsToScene(delayed.Window));
        IWindow[] gone = [.. _openedWindows.Where(BelongsToScene)];
        _openedWindows.RemoveAll(gone.Contains);
        // Stays set only if a window that outlives the scene is still open.
        _isUnique &= _openedWindows.Count > 0;
        foreach (var window in gone)
        {
            // Without this, the destruction of the scene's nodes would bring each window to
            // OnDestroyWindow and report it as closed again.
            window.CloseWindowEvent -= OnCloseWindow;
            window.DestroyWindowEvent -= OnDestroyWindow;
            WarnOfLoss(window);
            WindowClosedEvent?.Invoke(new CommonWindowResult(window));
        }

        LetWaitingIn();
    }

    private bool BelongsToScene(IWindow window) => window.Canvas.Parent != _stage.Permanent;

    /// <summary>Unique windows come first, then those that were requested first.</summary>
    private sealed record DelayedWindow(long Request, IWindow Window, bool IsUnique, bool Overlap) : IComparable<DelayedWindow>
    {
        /// <summary>
        /// The flags are compared the other way round, because false sorts before true and unique
        /// windows should lead. Requests 3 (ordinary) and 5 (unique) thus come as 5, 3.
        /// </summary>
        public int CompareTo(DelayedWindow? other) =>
            other is null ? 1 : IsUnique != other.IsUnique ? other.IsUnique.CompareTo(IsUnique) : Request.CompareTo(other.Request);
    }
}
