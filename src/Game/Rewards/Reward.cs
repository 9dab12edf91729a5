using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Rewards;

/// <summary>A reward that waits for the player.</summary>
public sealed class Reward(RewardRecord record, IRewardSettings settings, IEventsService eventsService)
{
    public string Id => record.RewardId;

    public DateTimeOffset ReceivedAt => record.ReceivedAt;

    /// <summary>Its claim is on the way, so nobody needs to show it any more.</summary>
    public bool IsClaimed { get; internal set; }

    /// <summary>A window opens when it is paid.</summary>
    public bool HasChest => GetResources().Any(static resource => new RewardItem(resource.Key, resource.Value).ChestId is not null);

    /// <summary>Whether this is the reward that the record lays ready. Another one of the same kind is counted on.</summary>
    public bool Holds(RewardRecord other) =>
        (other.RewardId, other.RewardReceivedCounter) == (record.RewardId, record.RewardReceivedCounter);

    public IReadOnlyDictionary<ResourceType, long> GetResources() => RewardHelper.GetResources(settings, record, eventsService);
}
