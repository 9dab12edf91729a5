using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Server.Windows;

/// <summary>Loads something for as long as it takes: after each failure the player is told and decides when to try again.</summary>
public sealed class ServerErrorWindowTaskController(IWindowManager windowManager)
{
    /// <summary>Runs the operation until it gives something: anything but null or false.</summary>
    /// <param name="responseFunc">The operation.</param>
    /// <param name="reason">Tells after a failure what the player can do about it, if that is known.</param>
    public async Task<T> Load<T>(Func<Task<T>> responseFunc, Func<TextKey?>? reason = null)
    {
        while (true)
        {
            T response = await responseFunc();
            if (CheckResponseIsFound(response))
            {
                return response;
            }

            await AskForRetry(reason?.Invoke());
        }
    }

    private static bool CheckResponseIsFound(object? response) => response is not (null or false);

    // At once, since a window that waited behind another would leave the loading without a word. One that goes with its scene
    // can't be answered any more, so that counts as an answer too.
    private Task AskForRetry(TextKey? reason)
    {
        var window = windowManager.ForceShowWindow(ServerErrorWindow.ID, [null, reason])
            ?? throw new InvalidOperationException("There is no window to tell of the failure.");
        return window.Closed();
    }
}
