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

    // It only tells.
    protected override void OnBlendClick() => Close();
}
