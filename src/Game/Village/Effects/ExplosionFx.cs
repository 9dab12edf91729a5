using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Effects;

/// <summary>A building is hit: a flash, flying stones, and dust that hides the moment in which it breaks.</summary>
public sealed class ExplosionFx : VillageBuildingFx
{
    private const float FlashTime = 0.3f;

    private static readonly ParticleStyle Dust = new(Pictures.FxPuff)
    {
        Life = (0.6f, 1.1f), Speed = (60, 300), Size = (90, 170), EndSize = 1.3f, Drag = 2.4f, Spin = (-60, 60), FadeOut = 0.6f,
    };

    private static readonly ParticleStyle Stones = new(Pictures.BattleStone)
    {
        Life = (0.6f, 1), Speed = (320, 640), Direction = (30, 150), Size = (16, 34), EndSize = 0.8f, Gravity = new Vector2(0, -1500), Spin = (-400, 400),
    };

    private readonly Picture _flash = new(Pictures.FxHit) { Anchor = Anchor.At(0.5f, 0.42f), Alpha = 0 };
    private readonly Emitter _dust = new(Dust) { Anchor = Anchor.At(0.5f, 0.36f) };
    private readonly Emitter _stones = new(Stones) { Anchor = Anchor.At(0.5f, 0.4f) };

    public ExplosionFx() => Children = [_stones, _dust, _flash];

    public override void Play()
    {
        _dust.Size = new Vector2(Width * 0.5f, Height * 0.35f);
        _dust.Burst(14);
        _stones.Burst(10);
        Motions.To(0, 1, FlashTime, share =>
        {
            _flash.Scale = 0.4f + (0.8f * share);
            _flash.Alpha = 1 - share;
        }).OwnedBy(this);
    }

    public override void Stop()
    {
        _dust.Stop();
        _stones.Stop();
    }
}
