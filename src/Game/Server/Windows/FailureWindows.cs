using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Server.Windows;

/// <summary>
/// Tells the player of failures, with one window for all requests that fail in the same break. While a second try may help, no window says
/// that the game has to be closed.
/// </summary>
public sealed class FailureWindows(IWindowManager windows)
{
    private IRetryWindow? Offer => windows.GetWindows().OfType<IRetryWindow>().FirstOrDefault(static window => !window.Answer.IsCompleted);

    /// <summary>
    /// Offers to try again, at once and above everything. Completes when the player presses the button, or when the window disappears with
    /// its scene.
    /// </summary>
    /// <param name="windowId">The window that says what has failed, if none is open yet.</param>
    /// <param name="reason">What the player can do about it, if that is known.</param>
    /// <returns>Whether the player wants it.</returns>
    public Task<bool> OfferRetry(string windowId = InternetDialogueWindow.Id, TextKey? reason = null)
    {
        CloseWayOut();
        return (Offer ?? (IRetryWindow)Open(windowId, reason)).Answer;
    }

    /// <summary>
    /// Tells the player to close the game, unless a window already offers to try again. Completes when that offer is answered, or when
    /// the window that this method shows is closed.
    /// </summary>
    public Task ShowWayOut()
    {
        if (Offer is { } offer)
        {
            return offer.Answer;
        }

        return (windows.GetWindow(RequestTimeoutWindow.ID) ?? Open(RequestTimeoutWindow.ID)).Closed();
    }

    /// <summary>Closes the window that <see cref="ShowWayOut"/> has opened, since the game goes on after all.</summary>
    public void CloseWayOut() => windows.CloseAll(RequestTimeoutWindow.ID);

    private IWindow Open(string windowId, params object?[] args) =>
        windows.ForceShowWindow(windowId, args)
            ?? throw new InvalidOperationException($"The player can't be told of the failure: {windowId} is unknown.");
}
