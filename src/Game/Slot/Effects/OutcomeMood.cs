/*
 * Pairs each announced outcome with a fixed set of colours and an endless particle stream.
 * ShowBanner picks the mood through Of, tints the night with its Glory, and hands it to the banner
 * panel, which colours the rays and starts an emitter at PerSecond. The four moods are shared
 * static instances, so a change to one shows in every later banner that uses it.
 */
using HoardQuest.Engine.Particles;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>The light and the particles by which an outcome is recognised at a glance.</summary>
public sealed record OutcomeMood(Glory Glory, ParticleStyle Air, float PerSecond)
{
    private static readonly OutcomeMood Attack = new(
        Glory.Battle,
        new ParticleStyle(Pictures.FxEmber)
        {
            Speed = (220, 560), Direction = (70, 110), Life = (0.9f, 1.7f), Size = (34, 70), Spin = (-90, 90), Light = 0.3f,
        },
        60);

    /// <summary>
    /// Coins start downwards and gravity speeds them up. At 16 a second, living 1.2 to 1.8 seconds,
    /// about 19 to 29 are in the air at once.
    /// </summary>
    private static readonly OutcomeMood Raid = new(
        Glory.Raid,
        new ParticleStyle(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
        {
            Speed = (40, 200), Direction = (250, 290), Gravity = new Vector2(0, -900), Life = (1.2f, 1.8f),
            Size = (40, 72), EndSize = 1, Spin = (-200, 200), FadeOut = 0.2f,
        },
        16);

    private static readonly OutcomeMood Siege = new(
        Glory.Siege,
        new ParticleStyle(Pictures.FxStar, Pictures.FxSpark)
        {
            Speed = (60, 260), Direction = (0, 360), Life = (0.8f, 1.6f), Size = (24, 64), Spin = (-60, 60), Light = 0.4f,
        },
        45);

    private static readonly OutcomeMood Duel = new(
        Glory.Duel,
        new ParticleStyle(Pictures.FxSpark, Pictures.FxEmber)
        {
            Speed = (120, 420), Direction = (0, 360), Life = (0.7f, 1.4f), Size = (26, 62), Spin = (-120, 120), Light = 0.4f,
        },
        45);

    /// <summary>
    /// Types without an arm of their own get the siege look, just as ShowBanner gives them the
    /// siege sound.
    /// </summary>
    public static OutcomeMood Of(SlotGameFxType type) => type switch
    {
        SlotGameFxType.AttackFx => Attack,
        SlotGameFxType.RaidFx => Raid,
        SlotGameFxType.DuelTokenFX => Duel,
        _ => Siege,
    };
}
