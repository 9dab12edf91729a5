/*
 * Runs one collection of taxes: it pauses syncing, asks the server for the sum, lets coins fly to
 * the purse, and resumes syncing. End closes the animation with the model's coins and refreshes
 * the next steps, either when the delivery calls back or at once if there was nothing to collect.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Campaign;

/// <summary>Brings the taxes from their tower to the player's purse.</summary>
public sealed class Taxes(
    CampaignHud hud, CampaignModel model, CampaignRequests requests, NextSteps steps, ISyncDataManager sync, IAudioManager audio,
    GameLoop loop)
{
    private const float CoinFlightTime = 0.8f;
    private const int CoinsInTaxes = 15;

    public async Task Collect()
    {
        if (hud.CollectAnimation.CollectionStart)
        {
            return;
        }

        hud.CollectAnimation.Ask();
        // Shown again here because the way home and attacks depend on whether a collection runs.
        steps.Show();
        sync.PauseForSync();
        long taxes = await requests.CollectTaxes();
        if (taxes > 0)
        {
            audio.PlaySound(Sounds.TaxesCollected);
            hud.CollectAnimation.Collect();
            hud.Deliver(ResourceType.Coins, CoinsInTaxes, hud.CollectAnimation.Top, CoinFlightTime, () =>
            {
                hud.TellSum(taxes);
                End();
            });

            // The balance rises when the first coin arrives.
            await loop.Motions.Wait(UIRewardDeliverySystem.GrowTime + CoinFlightTime);
        }
        else
        {
            End();
        }

        // Reached on both paths. With taxes it comes GrowTime plus 0.8 after the coins set off,
        // without waiting for End.
        sync.RestoreSyncing();
    }

    private void End()
    {
        hud.CollectAnimation.End(model.Coins);
        steps.Show();
    }
}
