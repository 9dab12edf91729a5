using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.LiveEvents;

/// <summary>The document "marathons"/{user id}: the player's calendar.</summary>
public sealed record MarathonModel
{
    public ShortMarathonModel ShortMarathon { get; init => field = value ?? new(); } = new();
    public LongMarathonModel LongMarathon { get; init => field = value ?? new(); } = new();
    public bool Enabled { get; init; }
    public DateTimeOffset TimeOfNextUpdate { get; init; }

    public static string PathOf(string? player) => $"marathons/{player}";
}

/// <summary>What the calendar's week and its month have in common.</summary>
public abstract record CommonMarathonModel
{
    public DateTimeOffset LastCheckUp { get; init; }

    /// <summary>The rewards reached in this run, and those of earlier runs that still wait to be claimed.</summary>
    public IReadOnlyList<CollectableMarathonRewardModel> Rewards { get; init => field = value ?? []; } = [];

    /// <summary>The number of the current run, counted from 0.</summary>
    public int Cycle { get; init; }
}

/// <summary>The calendar's week.</summary>
public sealed record ShortMarathonModel : CommonMarathonModel
{
    public DateTimeOffset BeginDate { get; init; }
}

/// <summary>The calendar's month.</summary>
public sealed record LongMarathonModel : CommonMarathonModel
{
    /// <summary>How many of the 30 days the player has reached.</summary>
    public int Progress { get; init; }
}

/// <summary>A day that the player has reached, and its reward.</summary>
public sealed record CollectableMarathonRewardModel
{
    public bool Collected { get; init; }
    public int Cycle { get; init; }

    /// <summary>Counted from 0.</summary>
    public int Day { get; init; }

    /// <summary>The reward's id.</summary>
    public string Id { get; init => field = value ?? ""; } = "";

    public RewardType RewardType { get; init; }
}

/// <summary>Claims every reward of the calendar that the player has reached.</summary>
public sealed class GetMarathonRewardRequest() : Request<GetMarathonRewardResponse>($"guest/marathon/receiveRewards");

/// <summary>Whether there was something to claim.</summary>
public sealed record GetMarathonRewardResponse : IResponse
{
    public bool success { get; init; }
}
