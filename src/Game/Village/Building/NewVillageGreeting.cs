using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GreatVillage;
using HoardQuest.Game.Player;

namespace HoardQuest.Game.Village.Building;

/// <summary>Welcomes the player who has just won a city, and with it a new village.</summary>
public sealed class NewVillageGreeting(
    Container container,
    CampaignStateHolder campaign,
    VillageModel village,
    ScriptableVillageSettings villages,
    IPlayerController player,
    IWindowManagerExt windows,
    Turns turns,
    GreatVillageGameEventService greatVillage,
    IAnalyticsController analytics)
{
    private const int SecondVillage = 1;
    private const int ThirdVillage = 2;

    public void Greet()
    {
        if (campaign.State != CampaignExitState.CityCaptured)
        {
            return;
        }

        campaign.State = CampaignExitState.Default;

        // The counter leaves out the energy that was won until the player has seen it come out of the chest.
        player.SetEnergyValue(player.Model.EnergyAmount.CurrentValue - campaign.Energy);
        Report();
        using var turn = turns.TakeNow();
        windows.Show(new NewLocationChestWindow(villages.Find(village.Skin).Name, campaign.Energy), container);
        greatVillage.ShowRewardWindow();
    }

    private void Report()
    {
        if (village.Level is SecondVillage or ThirdVillage)
        {
            analytics.LogAppEvent(village.Level == SecondVillage
                ? AnalyticsAppEvent.OBSFinishCapturedCity
                : AnalyticsAppEvent.OBSFinishEnteredThirdVillage);
        }

        analytics.LogAppEvent(AnalyticsAppEvent.OBSStartBonusFromNewVillage);
        if (campaign.Energy != 0)
        {
            AnalyticsHelper.LogReceiveRewardGoodEvent(
                analytics, campaign.Energy, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.VillageChest);
        }
    }
}
