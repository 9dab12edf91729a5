using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Campaign;

/// <summary>Tells that a city has mended its walls since the player's last attack.</summary>
public sealed class VillageRepairedMessageWindow : DialogWindow<VillageRepairedMessageWindow>
{
    public VillageRepairedMessageWindow(int cityId)
        : base(
            $"campaign/city-{cityId}-enemy",
            Texts.CampaignRepairedTitle,
            Texts.CampaignRepairedText,
            Pictures.WindowCushion,
            Pictures.WindowLetter) =>
        AddButton(Texts.CommonOk, () => Close());

    // The window only informs, so a press beside it is enough to close it.
    protected override void OnBlendClick() => Close();
}
