using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>A sky full of confetti that falls in from above, drifts on slowly, and is gone.</summary>
public sealed class Party : Node
{
    private const float Above = 1100;
    private const float Drift = 60;
    private const float FadeTime = 0.6f;

    private readonly Picture _confetti = new(Pictures.FxParty) { Anchor = Anchor.Stretch };
    private Motion? _fall;

    public Party()
    {
        (Touchable, Enabled) = (false, false);
        Children = [_confetti];
    }

    /// <param name="seconds">How long it falls.</param>
    /// <param name="stays">How long it drifts after that.</param>
    public void Fall(float seconds, float stays)
    {
        Enabled = true;
        (_confetti.Alpha, _confetti.Y) = (1, Above);
        _fall?.Kill();
        _fall = Motions.Sequence()
            .Append(Motions.To(Above, 0, seconds, y => _confetti.Y = y))
            .Append(Motions.To(0, -Drift * (stays + FadeTime), stays + FadeTime, y => _confetti.Y = y).SetEase(Ease.Linear))
            .Insert(seconds + stays, _confetti.FadeTo(0, FadeTime, from: 1))
            .OwnedBy(this)
            .OnComplete(() => Enabled = false);
    }

    public void Stop()
    {
        _fall?.Kill();
        Enabled = false;
    }
}
