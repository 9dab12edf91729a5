using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Counts the energy that the bar has no room for; without any it stays blank.</summary>
public sealed class EnergyAnimatedCounter : AnimatedCounter
{
    public long EnergyValue
    {
        set
        {
            Value = Math.Max(0, value);
            if (value <= 0)
            {
                SetKey(Texts.EmptyTextFieldParam1, "");
            }
        }
    }

    protected override void ShowText(ReadOnlySpan<char> number) => SetKey(Texts.SlotPlusSpins, number.ToString());
}
