namespace HoardQuest.Engine.Motion;

/// <summary>
/// Plays motions and calls at their times, one after another or together. Where it runs backwards, calls run too,
/// while its parts complete only on the way forward.
/// </summary>
public sealed class Sequence : Motion
{
    // In order of their starts; of equal ones, the one added first comes first.
    private readonly List<SequenceStep> _steps = [];
    private double _length;
    private double _lastAppended;

    private int _pass;
    private double _place;

    // Set at a beginning and when a callback pauses the sequence: steps at this very place have yet to play.
    private bool _hasMoreHere = true;

    internal Sequence(Motions motions) : base(motions)
    {
    }

    // When something happens next that a big frame must not pass out of order.
    internal double NextMomentAsPart
    {
        get
        {
            double next = _hasMoreHere ? _place : IsPlain ? Math.Min(NextMoment(), _length) : _length;
            return (Settings.Delay + _pass * _length + next) / Settings.Speed;
        }
    }

    private protected override double PassLength => _length;

    private bool IsReversed => Settings.LoopKind == LoopKind.BackAndForth && _pass % 2 == 1;

    private bool IsPlain => !IsReversed && Settings.Ease is null;

    // The time of a pause is known only where the sequence's time runs evenly forward.
    private bool CanStopHere => IsPlain && (PartOf?.CanStopHere ?? true);

    /// <summary>Adds a motion after everything that is there.</summary>
    public Sequence Append(Motion motion) => Append(motion, null);

    /// <summary>Adds a motion that starts together with the step appended last.</summary>
    public Sequence Join(Motion motion) => Add(_lastAppended, motion, null);

    public Sequence Insert(float at, Motion motion) => Add(at, motion, null);

    public Sequence InsertCall(float at, Action call) => Add(at, null, call);

    public Sequence Call(Action call) => Append(null, call);

    public Sequence Wait(float seconds)
    {
        ThrowIfBegun();
        _lastAppended = _length;
        _length += Math.Max(seconds, 0);
        return this;
    }

    /// <summary>Puts a motion before everything that is there.</summary>
    public Sequence Prepend(Motion motion)
    {
        ThrowIfBegun();
        motion.BecomePartOf(this);
        foreach (SequenceStep step in _steps)
        {
            step.Start += motion.Span;
        }

        _lastAppended += motion.Span;
        _length += motion.Span;
        _steps.Insert(0, new SequenceStep(0, motion, null));
        return this;
    }

    internal override void Rewind()
    {
        base.Rewind();
        (_pass, _place, _hasMoreHere) = (0, 0, true);
        foreach (SequenceStep step in _steps)
        {
            step.Rewind();
        }
    }

    private protected override double? Play(double time)
    {
        while (true)
        {
            double inPass = time - _pass * _length;
            if (inPass < 0 && _pass > 0)
            {
                GoTo(0);
                if (!IsOver)
                {
                    ChangePass(-1);
                }
            }
            else if (inPass < _length || _pass == Settings.LastPass)
            {
                GoTo(time >= Total ? _length : Math.Clamp(inPass, 0, _length));
                return PausedAt();
            }
            else
            {
                GoTo(_length);
                if (IsOver || _hasMoreHere)
                {
                    return PausedAt();
                }

                ChangePass(1);

                // An endless sequence that takes no time plays once a frame.
                if (_length == 0 && Settings.IsEndless)
                {
                    return null;
                }
            }

            if (IsOver)
            {
                return null;
            }
        }
    }

    private protected override int PassAt(double time) => _pass;

    private protected override void ResetPasses(bool atEnd, int carry)
    {
        int pass = atEnd ? Settings.LastPass : 0;
        if (Settings.LoopKind == LoopKind.Incremental)
        {
            carry += pass - _pass;
        }

        _pass = pass;
        ResetSteps(atEnd != IsReversed, carry);
    }

    private protected override void KillParts()
    {
        foreach (SequenceStep step in _steps)
        {
            step.Kill();
        }
    }

    private Sequence Append(Motion? motion, Action? call)
    {
        double end = _length;
        Add(end, motion, call);
        _lastAppended = end;
        return this;
    }

    private Sequence Add(double at, Motion? motion, Action? call)
    {
        ThrowIfBegun();
        motion?.BecomePartOf(this);
        SequenceStep step = new(Math.Max(at, 0), motion, call);
        int next = _steps.FindIndex(other => other.Start > step.Start);
        _steps.Insert(next < 0 ? _steps.Count : next, step);
        _length = Math.Max(_length, step.End);
        return this;
    }

    private void ThrowIfBegun()
    {
        if (HasBegun || IsOver || PartOf is not null)
        {
            throw new InvalidOperationException("A sequence must be filled before it begins and before it becomes part of another.");
        }
    }

    private double? PausedAt() => _hasMoreHere ? _pass * _length + _place : null;

    private void ChangePass(int direction)
    {
        if (Settings.LoopKind == LoopKind.BackAndForth)
        {
            foreach (SequenceStep step in _steps)
            {
                step.TurnAt(_place);
            }
        }
        else
        {
            ResetSteps(atEnd: direction < 0, Settings.LoopKind == LoopKind.Incremental ? direction : 0);
        }

        _pass += direction;
    }

    // Against the order when going to the start: of two steps that set the same value, the first has the last word there.
    private void ResetSteps(bool atEnd, int carry)
    {
        for (int i = 0; i < _steps.Count; i++)
        {
            _steps[atEnd ? i : _steps.Count - 1 - i].Reset(atEnd, carry);
        }

        _place = atEnd ? _length : 0;
        _hasMoreHere = true;
    }

    private void GoTo(double inPass)
    {
        double place = inPass;
        if (Settings.Ease is { } ease && inPass > 0 && inPass < _length)
        {
            place = Math.Clamp(ease((float)(inPass / _length)), 0, 1) * _length;
        }

        if (IsReversed)
        {
            place = _length - place;
        }

        if (place < _place)
        {
            GoBack(place);
        }
        else
        {
            GoOn(place);
        }
    }

    // Goes from one moment to the next, so that even in a big frame everything happens in its order.
    private void GoOn(double place)
    {
        do
        {
            if (!_hasMoreHere)
            {
                _place = Math.Min(place, NextMoment());
            }

            _hasMoreHere = false;
            foreach (SequenceStep step in _steps)
            {
                if (step.Start > _place)
                {
                    break;
                }

                step.Play(_place);
                if (HasEnded())
                {
                    return;
                }

                if (IsHeld && CanStopHere)
                {
                    _hasMoreHere = true;
                    return;
                }
            }
        }
        while (_place < place);
    }

    private void GoBack(double place)
    {
        double from = _place;
        _place = place;
        _hasMoreHere = false;
        for (int i = _steps.Count - 1; i >= 0 && !HasEnded(); i--)
        {
            _steps[i].PlayBack(from, place);
        }
    }

    private double NextMoment()
    {
        double next = double.PositiveInfinity;
        foreach (SequenceStep step in _steps)
        {
            if (step.Start > _place)
            {
                return Math.Min(next, step.Start);
            }

            if (step.NextMoment > _place)
            {
                next = Math.Min(next, step.NextMoment);
            }
        }

        return next;
    }
}
