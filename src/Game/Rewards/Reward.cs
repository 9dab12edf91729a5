using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Rewards;

/// <summary>A reward that waits for the player.</summary>
public sealed class Reward(RewardRecord record, IRewardSettings settings, IEventsService eventsService)
{
    public string Id => record.RewardId;

    public DateTimeOffset ReceivedAt => record.ReceivedAt;

    /// <summary>It already waited when the player came.</summary>
    public bool IsLeftOver { get; init; }

    /// <summary>Its claim is on the way, so nobody needs to show it any more.</summary>
    public bool IsClaimed { get; internal set; }

    /// <summary>Whether the reward holds a chest, which opens in a window of its own.</summary>
    public bool HasChest => GetResources().ToGoods().Any(static item => item.ChestId is not null);

    /// <summary>Whether this is the reward of that record. The next one of the same kind has another number.</summary>
    public bool Holds(RewardRecord other) =>
        (other.RewardId, other.RewardReceivedCounter) == (record.RewardId, record.RewardReceivedCounter);

    public IReadOnlyDictionary<ResourceType, long> GetResources() => RewardHelper.GetResources(settings, record, eventsService);
}
