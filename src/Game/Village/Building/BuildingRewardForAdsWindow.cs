using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Village.Building;

/// <summary>Lets the player choose what pays for a building. It does nothing by itself.</summary>
public interface IBuildingRewardForAdsWindow : IWindow
{
    event Action? OnFreeButtonClick;

    event Action? OnNotFreeButtonClick;
}

public abstract class BuildingRewardForAdsWindow<T> : PanelWindow<T>, IBuildingRewardForAdsWindow
{
    private const float ScaleTime = 0.5f;
    private const float PriceSize = 46;

    protected BuildingRewardForAdsWindow(string price, bool canPay, TextKey title, TextKey text, TextKey free, TextKey pay)
        : base(title, panel: Pictures.WindowLetter) =>
        Content.Children =
        [
            new Picture(Pictures.ViewTea) { Width = ContentWidth, Height = 426 },
            Message(text),
            new ButtonRow
            {
                Children =
                [
                    new Button(Buttons.Green.Large(), free) { Pressed = () => Choose(OnFreeButtonClick) },
                    new Button(
                        Buttons.Blue with { Disabled = Pictures.ButtonShort },
                        new Label(pay) { Font = Fonts.CaptionOnPicture, FontSize = 34, Y = 25 },
                        new PriceTag(Pictures.IconCoin, price, PriceSize) { Y = -20, IsWithinReach = canPay })
                    {
                        LooksDisabled = !canPay, Pressed = () => Choose(OnNotFreeButtonClick),
                    },
                ],
            },
        ];

    public event Action? OnFreeButtonClick;

    public event Action? OnNotFreeButtonClick;

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (0, ScaleTime, Ease.QuadOut);

    protected override (float Scale, float Seconds) Exit => (0, ScaleTime);

    // Only its buttons close it.
    protected override void OnBlendClick()
    {
    }

    private void Choose(Action? choice)
    {
        choice?.Invoke();
        Close();
    }
}

/// <summary>An ad or coins for the repair of a building.</summary>
/// <param name="price">The coins, as they are to be shown.</param>
/// <param name="canPay">Whether the player has enough coins.</param>
public sealed class BuildingFixRewardForAdsWindow(string price, bool canPay)
    : BuildingRewardForAdsWindow<BuildingFixRewardForAdsWindow>(
        price, canPay, Texts.WindowAdFixTitle, Texts.WindowAdFixText, Texts.WindowAdFixFree, Texts.WindowAdFixPay);

/// <summary>An ad or coins for the next stage of a building.</summary>
/// <param name="price">The coins, as they are to be shown.</param>
/// <param name="canPay">Whether the player has enough coins.</param>
public sealed class BuildingUpgradeRewardForAdsWindow(string price, bool canPay)
    : BuildingRewardForAdsWindow<BuildingUpgradeRewardForAdsWindow>(
        price, canPay, Texts.WindowAdUpgradeTitle, Texts.WindowAdUpgradeText, Texts.WindowAdUpgradeFree, Texts.WindowAdUpgradePay);
