using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Server.Windows;

/// <summary>
/// Tells the player of failures, with one window for all that fail in the same break. While a second try may help, none tells him to close
/// the game.
/// </summary>
public sealed class FailureWindows(IWindowManager windows)
{
    private IRetryWindow? Offer => windows.GetWindows().OfType<IRetryWindow>().FirstOrDefault(static window => !window.Answer.IsCompleted);

    /// <summary>
    /// Offers to try again, at once and above everything. Goes on with the player's press, or without it if the window goes with its scene.
    /// </summary>
    /// <param name="windowId">The window that says what has failed, if none is open yet.</param>
    /// <param name="reason">What the player can do about it, if that is known.</param>
    /// <returns>Whether the player wants it.</returns>
    public Task<bool> OfferRetry(string windowId = InternetDialogueWindow.Id, TextKey? reason = null)
    {
        CloseWayOut();
        return (Offer ?? (IRetryWindow)Open(windowId, reason)).Answer;
    }

    /// <summary>The server can be reached again: nobody has to press for that.</summary>
    public void EndBreak()
    {
        foreach (var window in windows.GetWindows(InternetDialogueWindow.Id))
        {
            ((IRetryWindow)window).TryAgain();
        }
    }

    /// <summary>
    /// Leaves only the way out of the game, unless there is an offer to try again. Goes on when the player has taken that.
    /// </summary>
    public Task ShowWayOut()
    {
        if (Offer is { } offer)
        {
            return offer.Answer;
        }

        return (windows.GetWindow(RequestTimeoutWindow.ID) ?? Open(RequestTimeoutWindow.ID)).Closed();
    }

    /// <summary>The game goes on after all.</summary>
    public void CloseWayOut() => windows.CloseAll(RequestTimeoutWindow.ID);

    private IWindow Open(string windowId, params object?[] args) =>
        windows.ForceShowWindow(windowId, args)
            ?? throw new InvalidOperationException($"The player can't be told of the failure: {windowId} is unknown.");
}
