/*
 * Sends up one burst of stars and arrows while a beam of light grows from the building's foot and
 * fades. The beam hangs under Light, which is not among this node's own children, so whoever uses
 * the effect has to put Light into the tree. Play takes its sizes from Width and Height and needs
 * them set beforehand.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Effects;

/// <summary>A building has grown: light rises behind it, with arrows and stars before it.</summary>
public sealed class LevelUpFx : VillageBuildingFx
{
    private const float RiseTime = 0.4f;
    private const float LeaveTime = 0.7f;

    private static readonly ParticleStyle Stars = new(Pictures.FxStar, Pictures.FxSpark, Pictures.FxMoteGold)
    {
        Life = (0.7f, 1.2f), Speed = (160, 420), Direction = (40, 140), Size = (22, 56), Gravity = new Vector2(0, -320), Spin = (-160, 160),
    };

    private static readonly ParticleStyle Arrows = new(Pictures.FxArrowUp)
    {
        Life = (0.8f, 1.1f), Speed = (200, 340), Direction = 90, Size = (44, 76), EndSize = 0.9f, Drag = 0.8f,
    };

    private readonly Picture _light = new(Pictures.FxBeam)
    {
        Anchor = Anchor.At(0.5f, HouseView.Foot.Y - 0.06f), Pivot = new Vector2(0.5f, 0), Alpha = 0,
    };

    private readonly Emitter _stars = new(Stars) { Anchor = Anchor.At(0.5f, 0.3f) };
    private readonly Emitter _arrows = new(Arrows) { Anchor = Anchor.At(0.5f, 0.35f) };

    public LevelUpFx()
    {
        Light = new Node { Anchor = Anchor.Stretch, Children = [_light] };
        Children = [_stars, _arrows];
    }

    /// <summary>Belongs behind the building.</summary>
    public Node Light { get; }

    /// <summary>
    /// The beam's height is worked out from left to right in floats, so 560 / 480 is not cut down
    /// to 1: a Width of 300 gives a beam of 360 by 420.
    /// </summary>
    public override void Play()
    {
        (_light.Width, _light.Height) = (Width * 1.2f, Width * 1.2f * 560 / 480);
        _stars.Size = new Vector2(Width * 0.6f, Height * 0.2f);
        _stars.Burst(18);
        _arrows.Size = new Vector2(Width * 0.8f, Height * 0.3f);
        _arrows.Burst(5);
        Motions.Sequence()
            .Append(Motions.To(0, 1, RiseTime, share =>
            {
                // Fully lit at a share of 0.5, when the beam has half its height and nine tenths
                // of its width.
                _light.Alpha = Math.Min(1, share * 2);
                _light.Stretching = new Vector2(0.8f + (0.2f * share), share);
            }))
            .Append(_light.FadeTo(0, LeaveTime, from: 1))
            .OwnedBy(this);
    }

    public override void Stop()
    {
        // Only the emitters are stopped here; the light's motion ends by itself with an alpha of
        // 0.
        _stars.Stop();
        _arrows.Stop();
    }
}
