using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Touch;

namespace HoardQuest.Game.Foundation.Windows;

public delegate void WindowResultHandler(IWindowResult result);

/// <summary>A window as the window manager sees it.</summary>
public interface IWindow : IActivatable, IControl
{
    /// <summary>The window's class name. Code that doesn't know the class finds and opens the window by it.</summary>
    string WindowId { get; }

    /// <summary>The node that carries the window, with its place among the others.</summary>
    Node Canvas { get; }

    /// <summary>Whether the window is open but not in sight yet, because it waits for its pictures.</summary>
    bool IsAwaited { get; }

    event WindowResultHandler? CloseWindowEvent;

    event WindowResultHandler? DestroyWindowEvent;

    /// <summary>Closes the window, or does so as soon as it has come in; false if it isn't open.</summary>
    bool Close(bool immediately = false);

    /// <summary>Takes the arguments of a window that is opened by its id. Others get them in their constructor.</summary>
    void SetArgs(object?[] args);
}

public interface IWindowResult
{
    IWindow Window { get; }
}

public sealed record CommonWindowResult(IWindow Window) : IWindowResult;

/// <summary>The window's motions may raise the frame rate.</summary>
public interface IWindowDynamicFrames : IWindow, IActivatableExt;

/// <summary>Opening the window is reported to analytics.</summary>
public interface IWindowAnalytics : IWindow;

/// <summary>The window stays when its scene ends.</summary>
public interface ILastingWindow : IWindow;
