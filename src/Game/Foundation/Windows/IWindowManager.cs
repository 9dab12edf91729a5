using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Foundation.Windows;

public delegate void WindowOpenedHandler(IWindow window);

public delegate void WindowCreatedHandler(IWindow window);

public delegate void WindowClosedHandler(IWindowResult result);

/// <summary>Opens windows, one above the other.</summary>
public interface IWindowManager
{
    event WindowOpenedHandler? WindowOpenedEvent;

    event WindowClosedHandler? WindowClosedEvent;

    /// <summary>Opens a window that its opener has made and filled.</summary>
    /// <param name="window">The window.</param>
    /// <param name="container">Fills it; otherwise the scene's does.</param>
    /// <param name="isUnique">Waits until no other is open, and keeps all others waiting.</param>
    /// <param name="overlap">Sends the window below away while it is there.</param>
    T Show<T>(T window, Container? container = null, bool isUnique = false, bool overlap = false)
        where T : IWindow;

    /// <summary>Opens a window at once, whatever else is open, and keeps all others waiting.</summary>
    T ForceShow<T>(T window)
        where T : IWindow;

    /// <summary>The same, for a window that its opener knows only by its id. Null if nobody has registered it.</summary>
    IWindow? ShowWindow(string windowId, object?[]? args = null, bool isUnique = false, bool overlap = false);

    /// <summary>Opens a window at once, whatever else is open.</summary>
    IWindow? ForceShowWindow(string windowId, object?[]? args = null, bool isUnique = false, bool overlap = false);

    /// <summary>Closes all windows that the filters name, or all there are, and counts them.</summary>
    int CloseAll(params object[] args);

    IWindow? GetWindow(object arg);

    /// <summary>The open windows and then the waiting ones that a filter names: an id, or a window's exact type.</summary>
    IWindow[] GetWindows(params object[] args);
}

public interface IWindowManagerExt : IWindowManager
{
    /// <summary>The window is filled but has no place yet, nor the arguments that come with an id.</summary>
    event WindowCreatedHandler? WindowCreatedEvent;

    /// <summary>The same, with a window that is filled from this container.</summary>
    IWindow? ShowWindow(Container container, string windowId, object?[]? args = null, bool isUnique = false, bool overlap = false);
}
