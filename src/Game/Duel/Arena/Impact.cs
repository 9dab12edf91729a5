/*
 * Plays a short burst at a given point, with one weight scaling its pictures and most of its
 * particles. Created prepares a single sequence, and Play sets place and sizes, sends out the
 * particles and replays it. The node therefore shows one flash at a time: a second Play moves the
 * node and restarts it.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>The moment in which something strikes a wall: a flash, stones that fly and fall, and dust.</summary>
public sealed class Impact : Node
{
    private const float PopTime = 0.12f;
    private const float FadeTime = 0.25f;

    private static readonly ParticleStyle Dust = new(Pictures.FxPuff)
    {
        Life = (0.5f, 1.1f), Speed = (80, 320), Size = (60, 130), EndSize = 1.4f, Drag = 2.6f, Spin = (-60, 60), FadeOut = 0.7f,
    };

    /// <summary>
    /// Even the fastest stone thrown straight up stops rising after 1150 / 2300 = 0.5 s, within the
    /// shortest life of 0.9 s, so the stones are seen to fall.
    /// </summary>
    private static readonly ParticleStyle Blocks = new(Pictures.FxBlock1, Pictures.FxBlock2, Pictures.FxBlock3, Pictures.FxBlock4)
    {
        Life = (0.9f, 1.4f), Speed = (500, 1150), Direction = (25, 155),
        Size = (36, 84), EndSize = 0.9f, Gravity = new Vector2(0, -2300), Spin = (-520, 520), FadeOut = 0.2f,
    };

    private static readonly ParticleStyle Sparks = new(Pictures.FxSpark, Pictures.FxStar)
    {
        Life = (0.25f, 0.6f), Speed = (400, 900), Size = (18, 44), Drag = 2, Light = 0.7f,
    };

    private readonly Picture _hit = new(Pictures.DuelHit) { Alpha = 0 };
    private readonly Picture _light = new(Pictures.FxHit) { Alpha = 0, Light = 1 };
    private readonly Emitter _dust = new(Dust) { Size = new Vector2(120, 120) };
    private readonly Emitter _blocks = new(Blocks) { Size = new Vector2(90, 90) };
    private readonly Emitter _sparks = new(Sparks);
    private Sequence _motion = null!;
    private float _weight;

    public Impact() => Children = [_dust, _blocks, _light, _hit, _sparks];

    /// <param name="place">Where the blow lands, from the middle of the parent.</param>
    /// <param name="weight">How hard the blow is; 1 for a catapult's.</param>
    public void Play(Vector2 place, float weight)
    {
        (Position, _weight) = (place, weight);
        // A weight of 1 gives a hit of 290, a light of 700, 13 puffs and 14 stones; 0.5 gives 215,
        // 510, 8 and 8, as the casts cut off fractions.
        _hit.Width = _hit.Height = 140 + (150 * weight);
        _light.Width = _light.Height = 320 + (380 * weight);
        _dust.Burst((int)(4 + (9 * weight)));
        _blocks.Burst((int)(2 + (12 * weight)));
        _sparks.Burst(8);
        _motion.Replay();
    }

    /// <summary>
    /// Built once, but the light's step reads _weight while it runs, so each Play gets its own
    /// brightness: 0.4 + 0.5 = 0.9 at the start for a weight of 1.
    /// </summary>
    protected override void Created() => _motion = Motions.Sequence()
        .Append(_hit.ScaleTo(1.1f, PopTime, from: 0.4f))
        .Join(_hit.FadeTo(1, 0.03f, from: 0.6f))
        .Join(Motions.To(1, 0, PopTime + FadeTime, share => _light.Alpha = share * (0.4f + (0.5f * _weight))))
        .Wait(0.06f)
        .Append(_hit.FadeTo(0, FadeTime, from: 1))
        .OwnedBy(this).Prepare();
}
