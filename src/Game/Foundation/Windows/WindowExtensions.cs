using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Foundation.Windows;

public static class WindowExtensions
{
    extension(IWindow? window)
    {
        /// <summary>
        /// Done when the window begins to leave, so that the screen stays dark until what comes next is there. Also done when the window
        /// is destroyed with its scene, even before it was open, and at once if it is leaving or gone already or couldn't be opened.
        /// </summary>
        public Task Closed()
        {
            if (window is not { Canvas.Exists: true, ActivatableState: not ActivatableState.ToInactive })
            {
                return Task.CompletedTask;
            }

            // Continuations run asynchronously, not inside the window's teardown.
            TaskCompletionSource closed = new(TaskCreationOptions.RunContinuationsAsynchronously);
            window.CloseWindowEvent += _ => closed.TrySetResult();
            window.DestroyWindowEvent += _ => closed.TrySetResult();
            return closed.Task;
        }

        /// <summary>Done when the window has left the screen, and at once if it has already or couldn't be opened.</summary>
        public Task Gone()
        {
            if (window is not { Canvas.Exists: true })
            {
                return Task.CompletedTask;
            }

            TaskCompletionSource gone = new(TaskCreationOptions.RunContinuationsAsynchronously);
            window.DestroyWindowEvent += _ => gone.SetResult();
            return gone.Task;
        }
    }

    /// <summary>Opens a window, unless one of its kind is open or waits to be.</summary>
    /// <param name="windows">Where it opens.</param>
    /// <param name="container">Injects the window; otherwise the scene's container does.</param>
    public static void ShowOnce<T>(this IWindowManager windows, Container? container = null)
        where T : IWindow, new()
    {
        if (windows.GetWindow(typeof(T)) is null)
        {
            windows.Show(new T(), container);
        }
    }
}
