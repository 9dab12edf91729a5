namespace HoardQuest.Engine.Motion;

// A motion or a call at its place in a sequence.
internal sealed class SequenceStep(double start, Motion? motion, Action? call)
{
    private bool _called;

    public double Start { get; set; } = start;

    public double End => Start + (motion?.Span ?? 0);

    // Where something happens next in the sequence's time, as far as it is known.
    public double NextMoment => motion is Sequence sequence ? Start + sequence.NextMomentAsPart : End;

    public void Play(double time)
    {
        motion?.PlayPart(time >= End ? motion.Span : time - Start);
        if (call is null || _called)
        {
            return;
        }

        _called = true;
        call();
    }

    public void PlayBack(double from, double to)
    {
        if (from >= Start && to < End)
        {
            motion?.PlayPartBack(to - Start);
        }

        if (call is null || !_called || Start < to)
        {
            return;
        }

        _called = false;
        call();
    }

    public void Reset(bool atEnd, int carry)
    {
        _called = atEnd;
        motion?.Reset(atEnd, carry);
    }

    public void Rewind()
    {
        _called = false;
        motion?.Rewind();
    }

    // Where a sequence turns round, a call that has just run doesn't run again.
    public void TurnAt(double time)
    {
        if (Start == time)
        {
            _called = !_called;
        }
    }

    public void Kill() => motion?.Kill();
}
