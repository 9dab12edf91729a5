using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Server.Windows;

/// <summary>Tells the player of failures. Requests that fail together share one window, and all go on when it closes.</summary>
internal sealed class FailureWindows(IWindowManager windowManager)
{
    public IWindow Show(string windowId) =>
        windowManager.GetWindows(windowId).FirstOrDefault(static window => window.IsActiveOrActivated)
        ?? windowManager.ForceShowWindow(windowId)
        ?? throw new InvalidOperationException($"The player can't be told of the failure: {windowId} is unknown.");

    public Task ShowAndWait(string windowId) => Show(windowId).Closed();
}
