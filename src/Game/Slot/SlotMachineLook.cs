using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;

namespace HoardQuest.Game.Slot;

/// <summary>How the reels move, and what they show.</summary>
public sealed record SlotMachineLook
{
    /// <summary>
    /// The way of a stopping reel: from one turn of the strip above its symbol to the symbol, which it reaches with a thud.
    /// </summary>
    public Curve DefaultEffect { get; init; } = new(new CurvePoint(0, 1, 0, -1.15f), new CurvePoint(1, 0, -0.62f, 0));

    /// <summary>The length of that curve in time.</summary>
    public float DefaultEffectEnd { get; init; } = 1;

    /// <summary>Units a second.</summary>
    public float RollSpeedMax { get; init; } = 4400;

    /// <summary>Seconds that stretch the way of a stopping reel.</summary>
    public float RollTimeToZeroSpeed { get; init; } = 0.75f;

    public float RollTimeToMaxSpeed { get; init; } = 0.25f;

    public float AutoSpinRollTimeToZeroSpeed { get; init; } = 0.6f;

    public float AutoSpinRollTimeToMaxSpeed { get; init; } = 0.12f;

    /// <summary>The bonus symbol while no event puts its chip there.</summary>
    public PictureId DefaultChipIcon { get; init; } = Pictures.SymbolBonus;
}
