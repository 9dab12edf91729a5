namespace HoardQuest.Engine.Motion;

/// <summary>Changes one value over time.</summary>
public sealed class Tween : Motion
{
    private static readonly Func<float, float> UnnamedEase = Easing.Of(Ease.QuadOut);

    private readonly Action<float> _show;
    private Func<float, float> _ease = UnnamedEase;
    private LoopKind _loopKind;
    private bool _isPrepared;

    // `show` gets a share of the way: 0 is the start, 1 the end, and easings may go beyond both.
    internal Tween(Motions motions, float seconds, Action<float> show) : base(motions)
    {
        PassLength = seconds > 0 ? seconds : 0;
        _show = show;
    }

    private protected override double PassLength { get; }

    /// <summary>Called when the tween begins to play, after its delay.</summary>
    internal Action? Beginning { get; init; }

    public Tween SetEase(Ease ease) => SetEase(Easing.Of(ease));

    public Tween SetEase(Curve curve) => SetEase(curve.Evaluate);

    /// <summary>The function turns a share of the time into a share of the way.</summary>
    public Tween SetEase(Func<float, float> ease)
    {
        _ease = ease;
        return this;
    }

    /// <summary>Plays the tween several times over, endlessly with -1.</summary>
    public Tween SetLoops(int count, LoopKind kind)
    {
        _loopKind = kind;
        return this.SetLoops(count);
    }

    internal override void Rewind()
    {
        base.Rewind();
        _isPrepared = false;
    }

    private protected override void Play(double time)
    {
        if (!_isPrepared)
        {
            _isPrepared = true;
            Beginning?.Invoke();
        }

        _show(WayAt(time));
    }

    private protected override int PassAt(double time)
    {
        if (PassLength > 0)
        {
            return (int)Math.Min(time / PassLength, Settings.LastPass);
        }

        return Settings.IsEndless ? 0 : Settings.LastPass;
    }

    private protected override void GoToStart() => _show(0);

    private float WayAt(double time)
    {
        int pass = PassAt(time);
        float share = PassLength > 0 ? (float)Math.Min((time - pass * PassLength) / PassLength, 1) : 1;
        return _ease(_loopKind == LoopKind.BackAndForth && pass % 2 == 1 ? 1 - share : share);
    }
}
