namespace HoardQuest.Engine.Motion;

// A motion or a call at its place in a sequence.
internal sealed class SequenceStep(double start, Motion? motion, Action? call)
{
    private bool _called;

    public double Start => start;

    public double End => start + (motion?.Span ?? 0);

    // When something happens next in this step, on the sequence's clock.
    public double NextMoment => motion is Sequence sequence ? start + sequence.NextMomentAsPart : End;

    public void Play(double time)
    {
        motion?.PlayPart(time >= End ? motion.Span : time - start);
        if (call is null || _called)
        {
            return;
        }

        _called = true;
        call();
    }

    public void Restart()
    {
        _called = false;
        motion?.Restart();
    }

    public void Rewind()
    {
        _called = false;
        motion?.Rewind();
    }

    public void Kill() => motion?.Kill();
}
