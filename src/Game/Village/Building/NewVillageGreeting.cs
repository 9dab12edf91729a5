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

        int energy = campaign.Energy;
        (campaign.State, campaign.Energy) = (CampaignExitState.Default, 0);
        ReportArrival();
        using var turn = turns.TakeNow();

        // A city that was taken on another computer has paid there, and brings no chest here.
        if (energy > 0)
        {
            BringChest(energy);
        }

        greatVillage.ShowRewardWindow();
    }

    private void ReportArrival()
    {
        if (village.Level is SecondVillage or ThirdVillage)
        {
            analytics.LogAppEvent(village.Level == SecondVillage
                ? AnalyticsAppEvent.OBSFinishCapturedCity
                : AnalyticsAppEvent.OBSFinishEnteredThirdVillage);
        }
    }

    private void BringChest(int energy)
    {
        // The counter leaves out the energy that was won until the player has seen it come out of the chest.
        player.SetEnergyValue(player.Model.EnergyAmount.CurrentValue - energy);
        analytics.LogAppEvent(AnalyticsAppEvent.OBSStartBonusFromNewVillage);
        AnalyticsHelper.LogReceiveRewardGoodEvent(
            analytics, energy, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.VillageChest);
        windows.Show(new NewLocationChestWindow(villages.Find(village.Skin).Name, energy), container);
    }
}
