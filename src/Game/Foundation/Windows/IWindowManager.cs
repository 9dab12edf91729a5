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
    /// <param name="container">Injects the window; otherwise the scene's container does.</param>
    /// <param name="isUnique">Waits until no other is open, and keeps all others waiting.</param>
    /// <param name="overlap">Hides the window below while this one is open.</param>
    T Show<T>(T window, Container? container = null, bool isUnique = false, bool overlap = false)
        where T : IWindow;

    /// <summary>Opens a window at once, whatever else is open, and keeps later ones waiting.</summary>
    T ForceShow<T>(T window)
        where T : IWindow;

    /// <summary>Opens a window by its id, for callers that don't know its class. Null if the id isn't registered.</summary>
    IWindow? ShowWindow(string windowId, object?[]? args = null, bool isUnique = false, bool overlap = false);

    /// <summary>Opens a window at once, whatever else is open.</summary>
    IWindow? ForceShowWindow(string windowId, object?[]? args = null, bool isUnique = false, bool overlap = false);

    /// <summary>Closes the open windows that the filters name, or all of them. The returned count includes waiting ones.</summary>
    int CloseAll(params object[] args);

    IWindow? GetWindow(object arg);

    /// <summary>The open and the waiting windows that the filters name (an id, or a window's exact type), or all there are.</summary>
    IWindow[] GetWindows(params object[] args);
}

public interface IWindowManagerExt : IWindowManager
{
    /// <summary>Raised when a window has been injected. It isn't open yet, and has no arguments yet if it is opened by its id.</summary>
    event WindowCreatedHandler? WindowCreatedEvent;

    /// <summary>Opens a window by its id and injects it from this container.</summary>
    IWindow? ShowWindow(Container container, string windowId, object?[]? args = null, bool isUnique = false, bool overlap = false);
}
