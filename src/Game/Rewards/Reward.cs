using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Rewards;

/// <summary>A reward that waits for the player.</summary>
public sealed class Reward(RewardRecord record, IRewardSettings settings, IEventsService eventsService)
{
    public string Id => record.RewardId;

    public DateTimeOffset ReceivedAt => record.ReceivedAt;

    public IReadOnlyDictionary<ResourceType, long> GetResources() => RewardHelper.GetResources(settings, record, eventsService);
}
