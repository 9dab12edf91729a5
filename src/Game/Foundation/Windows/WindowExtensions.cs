using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Foundation.Windows;

public static class WindowExtensions
{
    extension(IWindow? window)
    {
        /// <summary>
        /// Done when the window is gone from the screen, whether the player has closed it or it went with its scene,
        /// even while it still waited for its turn. One that is gone already, or that could not be opened, keeps nobody waiting.
        /// </summary>
        public Task Closed() => AwaitEnd(window).Task;

        /// <summary>The same, but done when the window begins to leave, while its light is still there for what comes next.</summary>
        public Task Leaving()
        {
            var end = AwaitEnd(window);
            window?.CloseWindowEvent += _ => end.TrySetResult();
            return end.Task;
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

    private static TaskCompletionSource AwaitEnd(IWindow? window)
    {
        // Whoever waits goes on in his own turn, not in the middle of the window's end.
        TaskCompletionSource end = new(TaskCreationOptions.RunContinuationsAsynchronously);
        if (window is { Canvas.Exists: true })
        {
            window.DestroyWindowEvent += _ => end.TrySetResult();
        }
        else
        {
            end.SetResult();
        }

        return end;
    }
}
