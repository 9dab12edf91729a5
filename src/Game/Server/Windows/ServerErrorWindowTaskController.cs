using HoardQuest.Engine.Text;

namespace HoardQuest.Game.Server.Windows;

/// <summary>Loads something for as long as it takes: after each failure the player is told and decides when to try again.</summary>
public sealed class ServerErrorWindowTaskController(FailureWindows failures)
{
    /// <summary>Runs the operation until it gives something: anything but null or false.</summary>
    /// <param name="responseFunc">The operation.</param>
    /// <param name="reason">Tells after a failure what the player can do about it, if that is known.</param>
    public async Task<T> Load<T>(Func<Task<T>> responseFunc, Func<TextKey?>? reason = null)
    {
        while (true)
        {
            var response = await responseFunc();
            if (CheckResponseIsFound(response))
            {
                return response;
            }

            await failures.OfferRetry(ServerErrorWindow.ID, reason?.Invoke());
        }
    }

    private static bool CheckResponseIsFound(object? response) => response is not (null or false);
}
