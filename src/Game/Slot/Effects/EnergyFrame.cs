namespace HoardQuest.Game.Slot.Effects;

/// <summary>What stands on the energy bar, beside the number.</summary>
[Flags]
public enum EnergyFrame
{
    /// <summary>How much more there is than the bar holds.</summary>
    Overflow = 1,

    /// <summary>When more will come.</summary>
    Recovery = 2,

    Full = 4,
}
