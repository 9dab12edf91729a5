using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.LiveEvents;

/// <summary>A reward granted to a player, or to all: the entries of the documents "rewards"/{user id} and "rewards"/"game".</summary>
public sealed record RewardRecord
{
    public const string CommonPath = "rewards/game";

    public string RewardId { get; init => field = value ?? ""; } = "";
    public int Multiplier { get; init; }

    /// <summary>The reward has been claimed.</summary>
    public bool IsIssued { get; init; }

    /// <summary>When it was granted or, once claimed, paid.</summary>
    public DateTimeOffset ReceivedAt { get; init; }

    public long RewardReceivedCounter { get; init; }

    public static string PathOf(string? player) => $"rewards/{player}";
}

/// <summary>Claims a reward.</summary>
public sealed class GetRewardRequest(string rewardId) : Request<GetRewardResponse>($"guest/GetReward/{rewardId}");

/// <summary>Whether the reward was there to claim.</summary>
public sealed record GetRewardResponse : IResponse
{
    public bool success { get; init; }
}

/// <summary>Claims the reward for a great village.</summary>
public sealed class GreatVillageCollectRequest() : Request<GreatVillageCollectResponse>($"guest/greatvillage/collect");

/// <summary>Whether the reward was due.</summary>
public sealed record GreatVillageCollectResponse : IResponse
{
    public bool successful { get; init; }
}
