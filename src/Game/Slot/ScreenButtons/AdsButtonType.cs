namespace HoardQuest.Game.Slot.ScreenButtons;

/// <summary>Where the button at the lower left leads.</summary>
public enum AdsButtonType
{
    Wheel = 0,
    Ads = 1,
}
