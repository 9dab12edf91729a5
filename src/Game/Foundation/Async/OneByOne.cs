namespace HoardQuest.Game.Foundation.Async;

/// <summary>Does one thing after the other, whatever has become of the one before.</summary>
public sealed class OneByOne
{
    /// <summary>Done when everything that has been asked for so far is over.</summary>
    public Task Last { get; private set; } = Task.CompletedTask;

    public Task<T> Do<T>(Func<Task<T>> next)
    {
        var result = After(Last, next);
        Last = result;
        return result;
    }

    public Task Do(Func<Task> next) => Do(async () =>
    {
        await next();
        return true;
    });

    private static async Task<T> After<T>(Task earlier, Func<Task<T>> next)
    {
        await earlier.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        return await next();
    }
}
