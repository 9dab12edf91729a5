using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.Slot.ScreenButtons;

/// <summary>Leads to the player's village.</summary>
public sealed class VillageButton()
    : RoundButton(RoundStyle.OnFoot, new(862, 1692), Texts.NavVillageCaption, Pictures.IconVillage);
