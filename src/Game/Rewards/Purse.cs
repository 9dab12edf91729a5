using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Rewards;

/// <summary>Adds rewards to what the player has, and reports what they were for.</summary>
public sealed class Purse(
    Live<IPlayerController> playerController,
    Live<IGlobalCollectionsController> collections,
    IAnalyticsController analytics)
{
    /// <summary>
    /// Pays a reward; done when its chest is open. Coins, energy and what pets need are only reported: the server sends them with the
    /// balances, and they would count twice.
    /// </summary>
    /// <param name="reward">What the player gets.</param>
    /// <param name="reason">What the reward is for, as reports call it; null for one that isn't reported.</param>
    /// <param name="placement">Where a chest comes from.</param>
    public Task AddBesideBalances(RewardItem reward, ZAnalyticsMovementReasonType? reason, ChestUnlockGamePlacement placement)
    {
        if (reward.ChestId is { } chest)
        {
            return collections.Value.UnlockChest(chest, placement);
        }

        if (reward.Type == ResourceType.Rating)
        {
            playerController.Value.SetRatingValue(playerController.Value.Model.RaitingAmount.CurrentValue + reward.Amount);
        }
        else if (AnalyticsHelper.GoodsTypeOf(reward.Type) is { } goods)
        {
            if (reason == ZAnalyticsMovementReasonType.BuyInApp)
            {
                AnalyticsHelper.LogReceiveFromPaymentGoodEvent(analytics, reward.Amount, goods, reason.Value);
            }
            else if (reason is { } known)
            {
                AnalyticsHelper.LogReceiveRewardGoodEvent(analytics, reward.Amount, goods, known);
            }
        }

        return Task.CompletedTask;
    }
}
