/*
 * Plays the flash under which one wheel is exchanged for another. Play lets rays and flash swell
 * to full strength, calls the exchange at that moment, and then fades everything while a ring
 * spreads. The three pictures are disabled outside a run, and the node can't be touched, so it may
 * lie over the wheel all the time.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>A flash that swallows the wheel and gives another one back.</summary>
public sealed class WheelTransformation : Node
{
    private const float GrowTime = 0.5f;
    private const float FadeTime = 0.7f;

    private static readonly Color Violet = new(0xE6, 0xB8, 0xFF);

    private static readonly ParticleStyle Stars = new(Pictures.FxStar, Pictures.FxSpark)
    {
        Speed = (300, 1100),
        Life = (0.6f, 1.3f),
        Size = (40, 100),
        Drag = 1.4f,
        Spin = (-160, 160),
        Light = 0.5f,
    };

    private readonly Spinner _rays = new(Pictures.FxRaysWhite) { Width = 2200, Height = 2200, DegreesPerSecond = 60, Color = Violet };
    private readonly Picture _flash = new(Pictures.FxMoteGold) { Width = 2600, Height = 2600, Light = 1 };
    private readonly Picture _ring = new(Pictures.FxRing) { Width = 1000, Height = 1000, Light = 0.8f };
    private readonly Emitter _stars = new(Stars) { Width = 500, Height = 500 };

    public WheelTransformation()
    {
        // The same rectangle as WheelPlace in WheelView; the two have to change together, or the
        // flash misses the wheel.
        Place = (60, 340, 960, 960);
        Touchable = false;
        Children = [_rays, _flash, _ring, _stars];
        (_rays.Enabled, _flash.Enabled, _ring.Enabled) = (false, false, false);
    }

    /// <param name="exchange">Called while the flash hides the wheel.</param>
    public Motion Play(Action exchange)
    {
        (_rays.Enabled, _flash.Enabled) = (true, true);
        return Motions.Sequence()
            .Append(Motions.To(0, 1, GrowTime, Grow).SetEase(Ease.CubicIn))
            .Call(() =>
            {
                exchange();
                // Grow doesn't touch the ring, so it stays disabled until Fade can set its scale
                // and alpha.
                _ring.Enabled = true;
                _stars.Burst(60);
            })
            .Append(Motions.To(0, 1, FadeTime, Fade))
            .OwnedBy(this)
            .OnComplete(() => _rays.Enabled = _flash.Enabled = _ring.Enabled = false);
    }

    /// <summary>
    /// The cubic ease makes the share only 0.125 at half time, so most of the growth comes just
    /// before the exchange.
    /// </summary>
    private void Grow(float share) => (_rays.Scale, _flash.Scale, _rays.Alpha, _flash.Alpha) = (share, share, share, share);

    private void Fade(float share)
    {
        (_rays.Alpha, _flash.Alpha, _ring.Alpha) = (1 - share, 1 - share, 1 - share);
        // The ring grows from 0.6 to 2 and is fully transparent when it gets there.
        _ring.Scale = 0.6f + (1.4f * share);
    }
}
