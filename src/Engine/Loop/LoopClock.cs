namespace HoardQuest.Engine.Loop;

/// <summary>
/// A clock that moves with the frames. Its timers, and so every delay that names it, fire on the main thread
/// at their place in the frame.
/// </summary>
public sealed class LoopClock(DateTimeOffset start) : TimeProvider
{
    /// <summary>More time than this at once means that the computer slept.</summary>
    private static readonly TimeSpan ShortestLeap = TimeSpan.FromSeconds(1);

    private readonly PriorityQueue<Timer, (long Due, long Number)> _timers = new();
    private readonly Lock _lock = new();
    private long _ticks;
    private long _number;

    /// <summary>Seconds since the loop began.</summary>
    public double Seconds => Interlocked.Read(ref _ticks) / (double)TimeSpan.TicksPerSecond;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public override DateTimeOffset GetUtcNow() => start.AddTicks(Interlocked.Read(ref _ticks));

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    /// <summary>
    /// Moves the clock on and fires what has become due, in order, each at its own time.
    /// After the computer has slept, each overdue timer fires only once, and timers that its callback sets count from now.
    /// </summary>
    internal void Advance(TimeSpan by)
    {
        long until = _ticks + by.Ticks;
        if (by > ShortestLeap)
        {
            Interlocked.Exchange(ref _ticks, until);
        }

        while (NextDue(until) is { } timer)
        {
            // One broken timer must not stop the others.
            try
            {
                timer.Fire();
            }
            catch (Exception problem)
            {
                GameLoop.Current.Report(problem);
            }
        }

        Interlocked.Exchange(ref _ticks, until);
    }

    private Timer? NextDue(long until)
    {
        lock (_lock)
        {
            while (_timers.TryPeek(out var timer, out var key) && key.Due <= until)
            {
                _timers.Dequeue();
                if (!timer.StopsWaitingAs(key.Number))
                {
                    continue;
                }

                Interlocked.Exchange(ref _ticks, Math.Max(_ticks, key.Due));
                return timer;
            }

            return null;
        }
    }

    private sealed class Timer(LoopClock clock, TimerCallback callback, object? state) : ITimer
    {
        private TimeSpan _period;
        private long _waitingAs = -1;

        /// <summary>
        /// Ends the wait with this number; false if the timer was set again or stopped since that wait began.
        /// Called before the timer fires, so that another thread can set it even while it fires.
        /// </summary>
        public bool StopsWaitingAs(long number)
        {
            if (_waitingAs != number)
            {
                return false;
            }

            _waitingAs = -1;
            return true;
        }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (clock._lock)
            {
                _period = period;
                _waitingAs = -1;
                if (dueTime == Timeout.InfiniteTimeSpan)
                {
                    return true;
                }

                _waitingAs = clock._number++;
                clock._timers.Enqueue(this, (clock._ticks + dueTime.Ticks, _waitingAs));
                return true;
            }
        }

        public void Fire()
        {
            if (_period > TimeSpan.Zero)
            {
                Change(_period, _period);
            }

            callback(state);
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
