/*
 * Animates the light and the rays behind the wheel. Turn, Pulse and Rest share _motion and kill
 * the running one first, so two of them never drive the light at once. A pulse has no end of its
 * own and goes on until another call stops it; Rest brings back the light's size and calm
 * brightness.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>The light behind the wheel: it grows while the wheel turns, and pulses for a win.</summary>
public sealed class WheelGlow : Node
{
    private const float Calm = 0.7f;
    private const float PulseTime = 0.45f;

    private readonly WheelEliteSwitcher _light = new(Pictures.WheelGlow, Pictures.WheelGlowElite) { Anchor = Anchor.Stretch, Alpha = Calm };
    private readonly Spinner _rays = new(Pictures.FxRaysWhite)
    {
        Width = 1500, Height = 1500, DegreesPerSecond = 24, Light = 0.6f, Scale = 0, Enabled = false,
    };

    private Motion? _motion;

    public WheelGlow()
    {
        Place = (0, 280, 1080, 1080);
        Children = [_rays, _light];
    }

    /// <summary>Lets rays grow behind the turning wheel, or takes them back.</summary>
    public void Turn(bool isTurning)
    {
        _rays.Enabled = true;
        _motion?.Kill();
        // Starts from the present scale, so a change of direction halfway doesn't jump. The light
        // follows the rays: scale 0 gives alpha 0.7, 0.5 gives 0.85 and 1 gives 1. The rays are
        // hidden only once they have shrunk.
        _motion = Motions.To(_rays.Scale, isTurning ? 1 : 0, 1, scale =>
        {
            _rays.Scale = scale;
            _light.Alpha = Calm + ((1 - Calm) * scale);
        }).OwnedBy(this).OnComplete(() => _rays.Enabled = isTurning);
    }

    public void Pulse()
    {
        _motion?.Kill();
        _rays.Enabled = false;
        _motion = _light.ScaleTo(1.12f, PulseTime, from: 1).SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
    }

    public void Rest()
    {
        _motion?.Kill();
        (_light.Scale, _light.Alpha) = (1, Calm);
    }
}
