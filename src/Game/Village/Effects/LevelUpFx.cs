using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Effects;

/// <summary>A building has grown: light rises from its foot, with stars.</summary>
public sealed class LevelUpFx : VillageBuildingFx
{
    private const float RiseTime = 0.6f;
    private const float LeaveTime = 0.5f;
    private const float Brightness = 0.75f;

    private static readonly ParticleStyle Stars = new(Pictures.FxStar, Pictures.FxSpark, Pictures.FxMoteGold)
    {
        Life = (0.7f, 1.2f), Speed = (160, 420), Direction = (40, 140), Size = (22, 56), Gravity = new Vector2(0, -320), Spin = (-160, 160),
    };

    private readonly Picture _light = new(Pictures.FxLevelUp) { Anchor = Anchor.At(0.5f, HouseView.Foot.Y - 0.06f), Pivot = new Vector2(0.5f, 0), Alpha = 0 };
    private readonly Emitter _stars = new(Stars) { Anchor = Anchor.At(0.5f, 0.3f) };

    public LevelUpFx() => Children = [_light, _stars];

    public override void Play()
    {
        (_light.Width, _light.Height) = (Width, Width * 560 / 480);
        _stars.Size = new Vector2(Width * 0.6f, Height * 0.2f);
        _stars.Burst(18);
        Motions.Sequence()
            .Append(Motions.To(0, 1, RiseTime, share =>
            {
                _light.Alpha = Math.Min(Brightness, share * 2);
                _light.Stretching = new Vector2(0.8f + (0.2f * share), share);
            }))
            .Append(_light.FadeTo(0, LeaveTime, from: Brightness))
            .OwnedBy(this);
    }

    public override void Stop() => _stars.Stop();
}
