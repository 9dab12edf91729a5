using HoardQuest.Engine.Particles;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>The colours and the small things in the air that let an outcome be told from afar.</summary>
public sealed record OutcomeMood(Color Dim, Color Rays, ParticleStyle Air, float PerSecond)
{
    private static readonly OutcomeMood Attack = new(
        new Color(0x3E, 0x08, 0x24, 0xD4),
        new Color(0xFF, 0x8A, 0x3C),
        new ParticleStyle(Pictures.FxEmber)
        {
            Speed = (220, 560), Direction = (70, 110), Life = (0.9f, 1.7f), Size = (22, 58), Spin = (-90, 90), Light = 0.6f,
        },
        45);

    private static readonly OutcomeMood Raid = new(
        new Color(0x08, 0x30, 0x2C, 0xD4),
        new Color(0xC4, 0xF5, 0x66),
        new ParticleStyle(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
        {
            Speed = (40, 200), Direction = (250, 290), Gravity = new Vector2(0, -900), Life = (1.2f, 1.8f), Size = (40, 72), EndSize = 1, Spin = (-200, 200), FadeOut = 0.2f,
        },
        16);

    private static readonly OutcomeMood Siege = new(
        new Color(0x1C, 0x0E, 0x54, 0xD4),
        new Color(0xC8, 0x8A, 0xFF),
        new ParticleStyle(Pictures.FxStar, Pictures.FxSpark)
        {
            Speed = (60, 260), Direction = (0, 360), Life = (0.8f, 1.6f), Size = (24, 64), Spin = (-60, 60), Light = 0.4f,
        },
        30);

    public static OutcomeMood Of(SlotGameFxType type) => type switch
    {
        SlotGameFxType.AttackFx => Attack,
        SlotGameFxType.RaidFx => Raid,
        _ => Siege,
    };
}
