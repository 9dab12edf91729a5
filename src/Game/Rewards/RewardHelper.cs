using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Rewards;

/// <summary>Works out what a reward holds.</summary>
public static class RewardHelper
{
    /// <summary>The amounts of all that the reward is made of; empty if there is no such reward.</summary>
    public static IReadOnlyDictionary<ResourceType, long> GetResources(
        IRewardSettings? reward, RewardRecord? record, IEventsService eventsService)
    {
        Dictionary<ResourceType, long> resources = [];
        foreach (var part in eventsService.RewardsSettings.PartsOf(reward))
        {
            resources[part.ResourceType] = resources.GetValueOrDefault(part.ResourceType) + ((record?.Multiplier ?? 1) * part.Amount);
        }

        return resources;
    }

    /// <summary>What a reward shows where there is room for one thing only; null if there is no such reward.</summary>
    public static RewardItem? GetFirst(string? rewardId, IEventsService eventsService) =>
        GetGoods(rewardId, eventsService) is [var first, ..] ? first : null;

    /// <summary>All that a reward holds, thing by thing; empty if there is no such reward.</summary>
    public static RewardItem[] GetGoods(string? rewardId, IEventsService eventsService) =>
        GetResources(eventsService.RewardsSettings.FirstOrDefault(reward => reward.Id == rewardId), null, eventsService).ToGoods();

    public static RewardItem[] ToGoods(this IReadOnlyDictionary<ResourceType, long> resources) =>
        [.. resources.Select(static resource => new RewardItem(resource.Key, resource.Value))];

    /// <summary>How much of one thing there is among goods.</summary>
    public static long AmountOf(this IEnumerable<RewardItem> goods, ResourceType type) =>
        goods.Where(item => item.Type == type).Sum(static item => item.Amount);
}
