using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Rewards;

/// <summary>Works out what a reward holds.</summary>
public static class RewardHelper
{
    /// <summary>The amounts of all that the reward is made of; empty if nobody knows it.</summary>
    public static IReadOnlyDictionary<ResourceType, long> GetResources(IRewardSettings? reward, RewardRecord? record, IEventsService eventsService)
    {
        Dictionary<ResourceType, long> resources = [];
        Add(reward, record?.Multiplier ?? 1, eventsService, resources);
        return resources;
    }

    /// <summary>What a reward shows where there is room for one thing only; null if nobody knows it.</summary>
    public static RewardItem? GetFirst(string? rewardId, IEventsService eventsService) => GetGoods(rewardId, eventsService) is [var first, ..] ? first : null;

    /// <summary>All that a reward holds, thing by thing; nothing if nobody knows it.</summary>
    public static RewardItem[] GetGoods(string? rewardId, IEventsService eventsService) =>
        [.. GetResources(eventsService.RewardsSettings.FirstOrDefault(reward => reward.Id == rewardId), null, eventsService).Select(static entry => new RewardItem(entry.Key, entry.Value))];

    private static void Add(IRewardSettings? reward, int multiplier, IEventsService eventsService, Dictionary<ResourceType, long> resources)
    {
        switch (reward)
        {
            case ResourceRewardModel resource:
                resources[resource.ResourceType] = resources.GetValueOrDefault(resource.ResourceType) + (multiplier * resource.Amount);
                break;
            case PurchaseRewardModel { StorePackId.Length: > 0 } pack:
                Add(Find(pack.GoodsRewardId), multiplier, eventsService, resources);
                break;
            case RewardListModel list:
                foreach (string id in list.Rewards)
                {
                    Add(Find(id), multiplier, eventsService, resources);
                }

                break;
        }

        IRewardSettings Find(string id) => eventsService.RewardsSettings.Single(other => other.Id == id);
    }
}
