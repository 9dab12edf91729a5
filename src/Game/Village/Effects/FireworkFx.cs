/*
 * Plays a firework as one motion that Created builds a single time: Rise lifts the rocket, the
 * sparks burst, then Burst spreads the picture and fades it. Play only replays that motion, so
 * Play, Stop and IsPlaying need Created to have run.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Effects;

/// <summary>A rocket that rises to where this stands and bursts there.</summary>
/// <param name="burst">What it bursts into.</param>
public sealed class FireworkFx(PictureId burst) : VillageBuildingFx
{
    private const float Climb = 900;
    private const float RiseTime = 0.8f;
    private const float BurstTime = 0.9f;

    private static readonly ParticleStyle Sparks = new(Pictures.FxMoteGold, Pictures.FxSpark)
    {
        Life = (0.7f, 1.4f), Speed = (120, 460), Size = (14, 34), Gravity = new Vector2(0, -260), Drag = 1.2f, Light = 0.6f,
    };

    private readonly Picture _rocket = new(Pictures.FxRocket) { Width = 52, Height = 130, Alpha = 0 };
    private readonly Picture _burst = new(burst) { Alpha = 0 };
    private readonly Emitter _sparks = new(Sparks);
    private Sequence _motion = null!;

    public bool IsPlaying => !_motion.IsOver;

    public override void Play() => _motion.Replay();

    public override void Stop()
    {
        // The motion ends first, so that Rise and Burst can't show again what is hidden below.
        _motion.Kill();
        _sparks.Stop(atOnce: true);
        _rocket.Alpha = _burst.Alpha = 0;
    }

    protected override void Created()
    {
        Children = [_rocket, _burst, _sparks];
        _motion = Motions.Sequence()
            .Append(Motions.To(0, 1, RiseTime, Rise))
            .Call(() => _sparks.Burst(16))
            .Append(Motions.To(0, 1, BurstTime, Burst))
            .OwnedBy(this).Prepare();
    }

    private void Rise(float share)
    {
        // It starts 900 below its place, is 450 below at a share of 0.5, and arrives at 1, where
        // it vanishes to make room for the burst.
        _rocket.Y = (share - 1) * Climb;
        _rocket.Alpha = share < 1 ? 1 : 0;
    }

    private void Burst(float share)
    {
        _burst.Scale = 0.2f + (1.4f * share);
        // The fourth power keeps the picture bright for long: 0.94 at a share of 0.5, 0.34 at 0.9,
        // and 0 at the end, so nothing is left to hide.
        _burst.Alpha = 1 - MathF.Pow(share, 4);
    }
}
