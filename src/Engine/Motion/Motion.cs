namespace HoardQuest.Engine.Motion;

/// <summary>
/// Something that runs its course over some seconds, by itself or as part of a sequence.
/// It ends when it completes, when it is killed and when its owner is gone; <c>await</c> goes on in each case.
/// </summary>
public abstract class Motion
{
    private readonly Motions _motions;
    private State _state;
    private bool _stepping;
    private bool _completing;

    // Seconds since the beginning, the delay among them, at the motion's own speed.
    private double _clock;

    private Action? _awaiting;
    private SynchronizationContext? _awaitingThread;

    private protected Motion(Motions motions)
    {
        _motions = motions;
        motions.Add(this);
    }

    private enum State
    {
        Running,
        Completed,
        Killed,
    }

    public bool IsOver => _state != State.Running;

    internal MotionSettings Settings { get; } = new();

    internal Action? Completed { get; set; }

    internal Action? Killed { get; set; }

    // The sequence that plays this motion.
    internal Sequence? PartOf { get; private set; }

    internal bool PlaysAlone { get; set; }

    // The seconds that this takes up in a sequence.
    internal double Span => End / Settings.Speed;

    private protected abstract double PassLength { get; }

    private protected bool HasBegun { get; private set; }

    private protected double Total => Settings.IsEndless ? double.PositiveInfinity : PassLength * (Settings.LastPass + 1);

    private double End => Settings.Delay + Total;

    /// <summary>Ends the motion where it is or, if asked to complete it, at its end.</summary>
    public void Kill(bool complete = false)
    {
        if (complete)
        {
            Complete();
        }
        else
        {
            Finish(State.Killed);
        }
    }

    /// <summary>Plays the rest at once, with all callbacks on the way; an endless motion plays the rest of its pass.</summary>
    public void Complete()
    {
        if (HasEnded())
        {
            return;
        }

        // A motion completed by its own callback ends the step it is in first.
        _completing = true;
        if (!_stepping)
        {
            PlayRest();
        }
    }

    public MotionAwaiter GetAwaiter() => new(this);

    // The code after an await runs from the main thread's queue, not in the middle of whatever ended the motion.
    internal void Continue(Action continuation)
    {
        _awaiting += continuation;
        _awaitingThread = SynchronizationContext.Current;
    }

    internal void WaitForReplay()
    {
        ThrowIfPart();
        _state = State.Killed;
    }

    internal void PlayAgain()
    {
        ThrowIfPart();
        if (!IsOver && !PlaysAlone)
        {
            return;
        }

        if (_stepping)
        {
            throw new InvalidOperationException("A motion can't begin again in the middle of its own step.");
        }

        Kill();
        Rewind();
        PlaysAlone = false;
        _motions.Add(this);
    }

    /// <summary>Resets the motion as if it had never begun. The value that it changes stays as it is.</summary>
    internal virtual void Rewind()
    {
        (_state, _clock) = (State.Running, 0);
        HasBegun = false;
    }

    internal void Advance(double seconds)
    {
        if (!HasEnded())
        {
            MoveTo(_clock + seconds * Settings.Speed);
        }
    }

    internal void BecomePartOf(Sequence whole)
    {
        if (IsOver || HasBegun || PlaysAlone || PartOf is not null || whole == this)
        {
            throw new InvalidOperationException("Only a new motion can become part of a sequence, and of one only.");
        }

        if (!double.IsFinite(Span))
        {
            throw new InvalidOperationException("An endless motion can't be part of a sequence: what follows would never begin.");
        }

        PartOf = whole;
    }

    // A sequence has set aside the time of its parts, so it can't change any more.
    internal void ThrowIfPart()
    {
        if (PartOf is not null)
        {
            throw new InvalidOperationException("Set this before the motion becomes part of a sequence.");
        }
    }

    internal void PlayPart(double seconds)
    {
        if (!HasEnded())
        {
            MoveTo(seconds >= Span ? End : seconds * Settings.Speed);
        }
    }

    /// <summary>Puts a part at its beginning again for the next pass of its sequence, without callbacks.</summary>
    internal void Restart()
    {
        if (_state == State.Killed || !HasBegun)
        {
            return;
        }

        (_state, _clock) = (State.Running, 0);
        GoToStart();
    }

    /// <summary>Goes to a time, counted from the end of the delay. A time beyond the total means the end.</summary>
    private protected abstract void Play(double time);

    private protected abstract void GoToStart();

    private protected abstract int PassAt(double time);

    private protected virtual void KillParts()
    {
    }

    private protected bool HasEnded()
    {
        if (Settings.Owner is { Exists: false })
        {
            Finish(State.Killed);
        }

        return IsOver;
    }

    private void PlayRest()
    {
        if (Settings.IsEndless)
        {
            Settings.LastPass = PassAt(Math.Max(_clock - Settings.Delay, 0));
        }

        MoveTo(End);
    }

    private void MoveTo(double clock)
    {
        _clock = clock;
        if (clock < Settings.Delay)
        {
            return;
        }

        Step(clock - Settings.Delay);
        if (HasEnded())
        {
            return;
        }

        if (clock >= End)
        {
            Finish(State.Completed);
        }
        else if (_completing)
        {
            PlayRest();
        }
    }

    private void Step(double time)
    {
        HasBegun = true;
        _stepping = true;
        try
        {
            Play(time);
        }
        catch (Exception problem)
        {
            Finish(State.Killed);
            _motions.Report(problem);
        }
        finally
        {
            _stepping = false;
        }
    }

    private void Finish(State state)
    {
        if (IsOver)
        {
            return;
        }

        _state = state;
        _completing = false;
        _motions.HasEnded = true;
        if (state == State.Killed)
        {
            KillParts();
        }

        // A handler may play the motion again, so what awaits this end is taken out first.
        var awaiting = _awaiting;
        _awaiting = null;
        Call(state == State.Completed ? Completed : Killed);
        if (_awaitingThread is { } thread && awaiting is not null)
        {
            thread.Post(static waiting => ((Action)waiting!)(), awaiting);
        }
        else
        {
            Call(awaiting);
        }
    }

    // If one handler fails, the others are still called.
    private void Call(Action? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler();
            }
            catch (Exception problem)
            {
                _motions.Report(problem);
            }
        }
    }
}
