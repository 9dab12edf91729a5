using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>The present for signing in: coins, energy or both.</summary>
internal static class ConnectReward
{
    public static IEnumerable<RewardItem> Of(long coins, long energy) =>
        new RewardItem[] { new(ResourceType.Coins, coins), new(ResourceType.Energy, energy) }.Where(static reward => reward.Amount > 0);
}
