namespace HoardQuest.Game.Slot.ScreenButtons;

/// <summary>Leads to the player's village.</summary>
public sealed class VillageButton : FootButton
{
    public VillageButton(Action leave)
        : base(850, Texts.NavVillageCaption, Icon(Pictures.IconVillage)) => Button.Clicked += leave;
}
