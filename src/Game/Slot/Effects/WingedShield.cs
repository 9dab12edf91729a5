using HoardQuest.Engine.Figures;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>A won shield, with wings to fly to its place.</summary>
public sealed class WingedShield : Figure
{
    public WingedShield()
        : base(Figures.FxShield) => Clip = "fly";
}
