namespace HoardQuest.Backend.Calls;

/// <summary>A line in which work waits without holding a thread.</summary>
internal static class Line
{
    /// <summary>Waits for its turn, then does the work.</summary>
    public static async Task<T> InTurn<T>(this SemaphoreSlim line, Func<Task<T>> work, CancellationToken cancellation)
    {
        await line.WaitAsync(cancellation);
        try
        {
            return await work();
        }
        finally
        {
            line.Release();
        }
    }
}
