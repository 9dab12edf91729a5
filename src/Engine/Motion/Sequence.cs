namespace HoardQuest.Engine.Motion;

/// <summary>Plays motions and calls at their times, one after another or together.</summary>
public sealed class Sequence : Motion
{
    // In order of their starts; of equal ones, the one added first comes first.
    private readonly List<SequenceStep> _steps = [];
    private double _length;
    private double _lastAppended;

    private int _pass;
    private double _place;

    // What stands at the very beginning of a pass has yet to play.
    private bool _isNew = true;

    internal Sequence(Motions motions) : base(motions)
    {
    }

    // Seconds from this sequence's start to its next event. The outer sequence stops there, so that a long frame keeps the order.
    internal double NextMomentAsPart =>
        (Settings.Delay + _pass * _length + (_isNew ? _place : Math.Min(NextMoment(), _length))) / Settings.Speed;

    private protected override double PassLength => _length;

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

    internal override void Rewind()
    {
        base.Rewind();
        (_pass, _place, _isNew) = (0, 0, true);
        foreach (var step in _steps)
        {
            step.Rewind();
        }
    }

    private protected override void Play(double time)
    {
        while (!IsOver)
        {
            double inPass = time - _pass * _length;
            if (inPass < _length || _pass == Settings.LastPass)
            {
                GoTo(time >= Total ? _length : Math.Clamp(inPass, 0, _length));
                return;
            }

            GoTo(_length);
            if (IsOver)
            {
                return;
            }

            BeginPass();
            _pass++;

            // An endless sequence that takes no time plays once a frame.
            if (_length == 0 && Settings.IsEndless)
            {
                return;
            }
        }
    }

    private protected override int PassAt(double time) => _pass;

    private protected override void GoToStart()
    {
        _pass = 0;
        BeginPass();
    }

    private protected override void KillParts()
    {
        foreach (var step in _steps)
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

    // Backwards, so that of two steps that set the same value, the first one decides the value at the start.
    private void BeginPass()
    {
        for (int i = _steps.Count - 1; i >= 0; i--)
        {
            _steps[i].Restart();
        }

        (_place, _isNew) = (0, true);
    }

    // Goes from one moment to the next, so that even in a big frame everything happens in its order.
    private void GoTo(double place)
    {
        do
        {
            if (!_isNew)
            {
                _place = Math.Min(place, NextMoment());
            }

            _isNew = false;
            foreach (var step in _steps)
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
            }
        }
        while (_place < place);
    }

    private double NextMoment()
    {
        double next = double.PositiveInfinity;
        foreach (var step in _steps)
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
