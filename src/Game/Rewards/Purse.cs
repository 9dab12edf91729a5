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
        switch (reward.Type)
        {
            case ResourceType.Coins:
                Report(ZAnalyticsGoodsType.Coins);
                break;
            case ResourceType.Energy:
                Report(ZAnalyticsGoodsType.Energy);
                break;
            case ResourceType.Food:
                Report(ZAnalyticsGoodsType.PetFood);
                break;
            case ResourceType.Experience:
                Report(ZAnalyticsGoodsType.PetExp);
                break;
            case ResourceType.Rating:
                playerController.Value.SetRatingValue(playerController.Value.Model.RaitingAmount.CurrentValue + reward.Amount);
                break;
            default:
                return reward.ChestId is { } chest ? collections.Value.UnlockChest(chest, placement) : Task.CompletedTask;
        }

        return Task.CompletedTask;

        void Report(ZAnalyticsGoodsType goods)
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
    }
}
