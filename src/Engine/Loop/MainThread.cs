using System.Collections.Concurrent;

namespace HoardQuest.Engine.Loop;

/// <summary>Brings every continuation back to the game's one thread, which runs them at its place in the frame.</summary>
public sealed class MainThread : SynchronizationContext, IDisposable
{
    private readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> _posted = new();
    private readonly ManualResetEventSlim _somethingPosted = new();
    private readonly int _threadId = Environment.CurrentManagedThreadId;

    /// <summary>Hears what a posted piece of work threw.</summary>
    public Action<Exception>? Failed { get; set; }

    public bool IsCurrent => Environment.CurrentManagedThreadId == _threadId;

    public override void Post(SendOrPostCallback d, object? state)
    {
        _posted.Enqueue((d, state));
        _somethingPosted.Set();
    }

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (!IsCurrent)
        {
            throw new InvalidOperationException("Other threads post to the main thread; waiting for it would stop them both.");
        }

        d(state);
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Runs what has been posted, and what that posts in turn.</summary>
    public void RunPosted()
    {
        _somethingPosted.Reset();
        while (_posted.TryDequeue(out var next))
        {
            try
            {
                next.Work(next.State);
            }
            catch (Exception problem) when (Failed is not null)
            {
                Failed(problem);
            }
        }
    }

    public void Dispose() => _somethingPosted.Dispose();

    /// <summary>Sleeps until work is posted or the time is up; true if there is work.</summary>
    internal bool WaitForWork(TimeSpan atMost) => _somethingPosted.Wait(atMost);
}
