using HoardQuest.Engine.Figures;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>A shield that flies to the village by itself.</summary>
public sealed class WingedShield : Figure
{
    public WingedShield()
        : base(Figures.FxShield) => Clip = "fly";
}
