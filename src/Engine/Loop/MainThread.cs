using System.Collections.Concurrent;
using System.Diagnostics;

namespace HoardQuest.Engine.Loop;

/// <summary>Brings every continuation back to the game's one thread, which runs it during a frame or while waiting for the next.</summary>
public sealed class MainThread : SynchronizationContext, IDisposable
{
    private readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> _posted = new();
    private readonly ManualResetEventSlim _somethingPosted = new();
    private readonly int _threadId = Environment.CurrentManagedThreadId;
    private TimeSpan _share = TimeSpan.MaxValue;
    private TimeSpan _worked;

    /// <summary>Called with each exception that posted work throws.</summary>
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

    /// <summary>
    /// Begins a frame: once posted work has taken this long, the rest waits for the next frame. Long work should call
    /// <see cref="Task.Yield"/> between its steps, so that it doesn't delay the picture.
    /// </summary>
    public void BeginFrame(TimeSpan share) => (_share, _worked) = (share, TimeSpan.Zero);

    /// <summary>Runs what has been posted, and what that posts in turn, as far as the frame has room for it.</summary>
    public void RunPosted()
    {
        _somethingPosted.Reset();
        while (_worked < _share && _posted.TryDequeue(out var next))
        {
            long began = Stopwatch.GetTimestamp();
            try
            {
                next.Work(next.State);
            }
            catch (Exception problem) when (Failed is not null)
            {
                Failed(problem);
            }

            _worked += Stopwatch.GetElapsedTime(began);
        }
    }

    public void Dispose() => _somethingPosted.Dispose();

    /// <summary>Sleeps until work is posted or the time is up; true if work was posted.</summary>
    internal bool WaitForWork(TimeSpan atMost) => _somethingPosted.Wait(atMost);
}
