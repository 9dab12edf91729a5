using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Village;

/// <summary>The player's village, half built.</summary>
public sealed class OwnVillage : OwnVillageScene;

/// <summary>What the next step of a building brings.</summary>
public sealed class OwnVillageHint : OwnVillageScene
{
    protected override void Opened() => Overlay(HouseBonus.Home).UpgradeButton.Click();
}
