using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Rewards;

/// <summary>Streamers and confetti that fall in, drift and fade, over and over while there is something to celebrate.</summary>
public sealed class PartyRain : Node
{
    private const float Above = 1100;
    private const float DriftSpeed = 60;
    private const float FadesAt = 3.5f;
    private const float FadeTime = 0.9f;

    private readonly Picture _party = new(Pictures.FxParty) { Width = 1080, Height = 1080, Alpha = 0 };
    private Motion? _fall;

    /// <param name="turn">Degrees by which the picture is turned, so that two of them don't look alike.</param>
    public PartyRain(float turn = 0) => (_party.Rotation, Children) = (turn, [_party]);

    /// <param name="seconds">How long it falls before it drifts.</param>
    public void Fall(float seconds)
    {
        _fall?.Kill();
        float drift = FadesAt + FadeTime - seconds;
        _fall = Motions.Sequence()
            .Append(Motions.To(Above, 0, seconds, y => (_party.Y, _party.Alpha) = (y, 1)))
            .Append(Motions.To(0, -DriftSpeed * drift, drift, y => _party.Y = y).SetEase(Ease.Linear))
            .Insert(FadesAt, Motions.To(1, 0, FadeTime, alpha => _party.Alpha = alpha))
            .SetLoops(-1).OwnedBy(this);
    }

    public void Stop()
    {
        _fall?.Kill();
        _party.Alpha = 0;
    }
}
