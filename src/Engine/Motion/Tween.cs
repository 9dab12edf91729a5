namespace HoardQuest.Engine.Motion;

/// <summary>Changes one value over time.</summary>
public sealed class Tween : Motion
{
    private static readonly Func<float, float> UnnamedEase = Easing.Of(Ease.QuadOut);

    private readonly Action<float> _show;
    private float _carried;
    private bool _isPrepared;

    // Shows a share of the way: 0 is the start, 1 the end, and easings may go beyond both.
    internal Tween(Motions motions, float seconds, Action<float> show) : base(motions)
    {
        PassLength = seconds > 0 ? seconds : 0;
        _show = show;
    }

    private protected override double PassLength { get; }

    /// <summary>Runs once before the first step.</summary>
    internal Action? Beginning { get; init; }

    internal override void Rewind()
    {
        base.Rewind();
        (_carried, _isPrepared) = (0, false);
    }

    private protected override double? Play(double time)
    {
        if (!_isPrepared)
        {
            _isPrepared = true;
            Beginning?.Invoke();
        }

        _show(_carried + WayAt(time));
        return null;
    }

    private protected override int PassAt(double time)
    {
        if (PassLength > 0)
        {
            return (int)Math.Min(time / PassLength, Settings.LastPass);
        }

        return Settings.IsEndless ? 0 : Settings.LastPass;
    }

    private protected override void ResetPasses(bool atEnd, int carry)
    {
        float wayOfAll = WayAt(Total);
        _carried += carry * wayOfAll;
        _show(_carried + (atEnd ? wayOfAll : 0));
    }

    private float WayAt(double time)
    {
        if (time < 0)
        {
            return 0;
        }

        int pass = PassAt(time);
        float share = PassLength > 0 ? (float)Math.Min((time - pass * PassLength) / PassLength, 1) : 1;
        Func<float, float> ease = Settings.Ease ?? UnnamedEase;
        return Settings.LoopKind switch
        {
            LoopKind.BackAndForth when pass % 2 == 1 => ease(1 - share),
            LoopKind.Incremental => pass + ease(share),
            _ => ease(share),
        };
    }
}
