using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Slot.Bets;

/// <summary>Draws the eye to the bet button now and then, while the player has energy for high bets.</summary>
public sealed class BetButtonAnimationViewController : Node
{
    private const int Loops = 3;
    private const float AnimationDelay = 15;
    private const float LoopTime = 0.8f;
    private const float Growth = 0.45f;

    private readonly Picture _ring = new(Pictures.FxRing) { Anchor = Anchor.Stretch, Light = 0.6f, Alpha = 0 };
    private Motion? _tween;
    private bool _enabled;

    public BetButtonAnimationViewController()
    {
        Touchable = false;
        Children = [_ring];
    }

    public void Enable(bool isAnimateAvailable)
    {
        if (_enabled == isAnimateAvailable)
        {
            return;
        }

        _enabled = isAnimateAvailable;
        if (_enabled)
        {
            Play();
        }
    }

    // If the energy no longer allows high bets, the present loop still plays to its end.
    private void Play(int loop = 0)
    {
        _tween?.Kill();
        if (!_enabled)
        {
            return;
        }

        _tween = loop < Loops
            ? Motions.To(0, 1, LoopTime, Pulse).OnComplete(() => Play(loop + 1)).OwnedBy(this)
            : Motions.Wait(AnimationDelay, () => Play()).OwnedBy(this);
    }

    private void Pulse(float share)
    {
        _ring.Scale = 1 + (Growth * share);
        _ring.Alpha = MathF.Sin(MathF.PI * share);
    }
}
