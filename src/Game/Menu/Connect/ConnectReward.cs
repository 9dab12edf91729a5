using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>What signing in brings, on plates. There is none for what it doesn't bring.</summary>
internal static class ConnectReward
{
    public static IEnumerable<RewardItemView> Describe(long coins, long energy, float width, float height) =>
        new RewardItem[] { new(ResourceType.Coins, coins), new(ResourceType.Energy, energy) }
            .Where(static reward => reward.Amount > 0)
            .Select(reward => new RewardItemView(reward, width, height, GoodsPictures.Of(reward)));
}
