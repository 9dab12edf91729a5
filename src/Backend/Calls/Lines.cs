namespace HoardQuest.Backend.Calls;

/// <summary>A line for each person, in which their work waits its turn. A few people may share one.</summary>
internal sealed class Lines
{
    private readonly SemaphoreSlim[] _lines = [.. Enumerable.Range(0, 256).Select(static _ => new SemaphoreSlim(1))];

    /// <param name="person">An id or a name; upper and lower case are the same.</param>
    /// <param name="work">What is done when it is this person's turn.</param>
    /// <param name="cancellation">Ends the waiting.</param>
    public Task<T> InTurn<T>(string person, Func<Task<T>> work, CancellationToken cancellation) =>
        _lines[(uint)StringComparer.OrdinalIgnoreCase.GetHashCode(person) % _lines.Length].InTurn(work, cancellation);
}
