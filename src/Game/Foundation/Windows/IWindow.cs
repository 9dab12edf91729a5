using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Foundation.Windows;

public delegate void WindowResultHandler(IWindowResult result);

/// <summary>A window as the window manager sees it.</summary>
public interface IWindow : IActivatable
{
    /// <summary>Its class name, by which it is found, and opened where its class isn't known.</summary>
    string WindowId { get; }

    /// <summary>The node that carries the window, with its place among the others.</summary>
    Node Canvas { get; }

    /// <summary>It is open, but can't be seen before its pictures are there.</summary>
    bool IsAwaited { get; }

    event WindowResultHandler? CloseWindowEvent;

    event WindowResultHandler? DestroyWindowEvent;

    /// <summary>Closes the window, or does so as soon as it has come in; false if it is closed already.</summary>
    bool Close(bool immediately = false);

    /// <summary>Takes what comes with an id. A window that is opened as an object has its constructor for that.</summary>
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
