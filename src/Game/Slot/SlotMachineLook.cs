using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;

namespace HoardQuest.Game.Slot;

/// <summary>How the reels move, and what they show.</summary>
public sealed record SlotMachineLook
{
    /// <summary>
    /// How far a stopping reel still has to go, over time, as a share of one turn of its strip. It reaches its symbol with a thud.
    /// </summary>
    public Curve DefaultEffect { get; init; } = new(new CurvePoint(0, 1, 0, -1.15f), new CurvePoint(1, 0, -0.62f, 0));

    /// <summary>The length of that curve in time.</summary>
    public float DefaultEffectEnd { get; init; } = 1;

    /// <summary>Units a second.</summary>
    public float RollSpeedMax { get; init; } = 4400;

    /// <summary>Seconds for one unit of time on <see cref="DefaultEffect"/>.</summary>
    public float RollTimeToZeroSpeed { get; init; } = 0.75f;

    public float RollTimeToMaxSpeed { get; init; } = 0.25f;

    public float AutoSpinRollTimeToZeroSpeed { get; init; } = 0.6f;

    public float AutoSpinRollTimeToMaxSpeed { get; init; } = 0.12f;

    /// <summary>The bonus symbol while no event puts its chip there.</summary>
    public PictureId DefaultChipIcon { get; init; } = Pictures.SymbolBonus;
}
