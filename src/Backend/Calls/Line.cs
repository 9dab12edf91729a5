namespace HoardQuest.Backend.Calls;

/// <summary>A line in which work waits without holding a thread.</summary>
internal static class Line
{
    /// <summary>One line for each person. A few people may share one.</summary>
    public static SemaphoreSlim[] ForEach() => [.. Enumerable.Range(0, 256).Select(static _ => new SemaphoreSlim(1))];

    /// <summary>The line of a person, by a hash of their name.</summary>
    public static SemaphoreSlim Of(this SemaphoreSlim[] lines, int person) => lines[(uint)person % lines.Length];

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
