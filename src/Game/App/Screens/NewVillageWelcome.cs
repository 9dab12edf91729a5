using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents;
using HoardQuest.Game.Village;

namespace HoardQuest.Game.App.Screens;

/// <summary>Receives a player who comes home from the campaign with a new village: a chest waits there for him.</summary>
public sealed class NewVillageWelcome(
    CampaignStateHolder campaignState,
    IPlayerController playerController,
    IVillageModel village,
    IAnalyticsController analytics,
    GreatVillageGameEventService greatVillageService,
    IWindowManager windowManager)
{
    private const string ChestWindowId = "NewLocationChestWindow";

    /// <summary>Does nothing for those who bring no village, and greets each village once.</summary>
    public void Show()
    {
        if (campaignState.State != CampaignExitState.CityCaptured)
        {
            return;
        }

        campaignState.State = CampaignExitState.Default;
        HoldEnergyBack();
        Report();
        windowManager.ShowWindow(ChestWindowId, [campaignState.Energy]);
        greatVillageService.ShowRewardWindow();
    }

    // The server has added it already; here it comes out of the chest.
    private void HoldEnergyBack()
    {
        var player = playerController.Model;
        playerController.SetEnergyValue(player.EnergyAmount.CurrentValue - campaignState.Energy);
        player.RemainingTimeRestoreEnergy.Value = player.RemainingTimeRestoreEnergy.Value;
    }

    private void Report()
    {
        if (village.Level == 1)
        {
            analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishCapturedCity);
        }
        else if (village.Level == 2)
        {
            analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishEnteredThirdVillage);
        }

        analytics.LogAppEvent(AnalyticsAppEvent.OBSStartBonusFromNewVillage);
        if (campaignState.Energy != 0)
        {
            AnalyticsHelper.LogReceiveRewardGoodEvent(
                analytics, campaignState.Energy, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.VillageChest);
        }
    }
}
