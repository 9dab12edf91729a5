using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.PetsCollections;
using HoardQuest.Game.Player;

namespace HoardQuest.Game.Rewards;

/// <summary>Adds rewards to what the player has, and reports what they were for.</summary>
public sealed class Purse(
    Live<IPlayerController> playerController, Live<IPetsController> petsController, Live<IPetsModel> petsModel, IAnalyticsController analytics)
{
    public void Add(ZAnalyticsGoodsType goods, long amount, ZAnalyticsMovementReasonType reason)
    {
        var player = playerController.Value;
        switch (goods)
        {
            case ZAnalyticsGoodsType.Coins:
                player.SetCoinsValue(player.Model.MoneyAmount.CurrentValue + amount);
                break;
            case ZAnalyticsGoodsType.Energy:
                player.SetEnergyValue(player.Model.EnergyAmount.CurrentValue + amount);
                break;
            case ZAnalyticsGoodsType.PetFood:
                petsController.Value.SetFood(Sum(petsModel.Value.CountFeed.CurrentValue, amount));
                break;
            case ZAnalyticsGoodsType.PetExp:
                petsController.Value.SetBoostExperience(Sum(petsModel.Value.CountBoosters.CurrentValue, amount));
                break;
            default:
                throw new ArgumentException($"Nobody rewards with {goods}.", nameof(goods));
        }

        AnalyticsHelper.LogReceiveRewardGoodEvent(analytics, amount, goods, reason);
    }

    private static int Sum(int count, long amount) => (int)Math.Clamp(count + amount, 0, int.MaxValue);
}
