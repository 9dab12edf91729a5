using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Foundation.Windows;

public static class WindowExtensions
{
    extension(IWindow? window)
    {
        /// <summary>
        /// Done when the window begins to leave, so that it stays dark until what comes next is there. It may also go with its scene,
        /// even while it still waits for its turn. One that is gone already, or that could not be opened, keeps nobody waiting.
        /// </summary>
        public Task Closed()
        {
            if (window is not { Canvas.Exists: true })
            {
                return Task.CompletedTask;
            }

            // Whoever waits goes on in his own turn, not in the middle of the window's end.
            TaskCompletionSource closed = new(TaskCreationOptions.RunContinuationsAsynchronously);
            window.CloseWindowEvent += _ => closed.TrySetResult();
            window.DestroyWindowEvent += _ => closed.TrySetResult();
            return closed.Task;
        }
    }

    /// <summary>Opens a window, unless one of its kind is open or waits to be.</summary>
    /// <param name="windows">Where it opens.</param>
    /// <param name="create">Makes it.</param>
    /// <param name="container">Fills it; otherwise the scene's does.</param>
    public static void ShowOnce<T>(this IWindowManager windows, Func<T> create, Container? container = null)
        where T : IWindow
    {
        if (windows.GetWindow(typeof(T)) is null)
        {
            windows.Show(create(), container);
        }
    }
}
