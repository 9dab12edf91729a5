using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.LiveEvents;

/// <summary>All events. The server runs only those in which players collect chips.</summary>
public sealed record Events : ISettings
{
    public static string Name => "events";

    public IReadOnlyList<RewardEventModel> rewardEvents { get; init => field = value ?? []; } = [];
    public IReadOnlyList<OfferEventModel> offerEvents { get; init => field = value ?? []; } = [];
    public IReadOnlyList<GameEventModel> gameEvents { get; init => field = value ?? []; } = [];
}

/// <summary>An event that pays a reward when its triggers fire.</summary>
public sealed record RewardEventModel
{
    public string Id { get; init => field = value ?? ""; } = "";
    public int Repeat { get; init; }
    public string RewardId { get; init => field = value ?? ""; } = "";
    public IReadOnlyList<string> EventCondition { get; init => field = value ?? []; } = [];
}

/// <summary>An event that opens and closes an offer.</summary>
public sealed record OfferEventModel
{
    public string Id { get; init => field = value ?? ""; } = "";
    public string OfferId { get; init => field = value ?? ""; } = "";
    public IReadOnlyList<string> OpenOfferEventIds { get; init => field = value ?? []; } = [];
    public IReadOnlyList<string> CloseOfferEventIds { get; init => field = value ?? []; } = [];
}

/// <summary>An event in which players collect chips.</summary>
public sealed record GameEventModel
{
    public string Id { get; init => field = value ?? ""; } = "";
    public IReadOnlyList<OpenGameEvent> OpenGameEventIds { get; init => field = value ?? []; } = [];
    public IReadOnlyList<string> TerminateGameEventIds { get; init => field = value ?? []; } = [];
    public TimeSpan LifeTime { get; init; }
    public long ChipsForAttack { get; init; }
    public long ChipsForBlockedAttack { get; init; }
    public long ChipsForRaid { get; init; }
    public long ChipsForPerfectRaid { get; init; }
    public long ChipsForHit3Symbols { get; init; }
    public long ChipsForConquerCity { get; init; }
    public bool ShowBar { get; init; }
    public float Probability { get; init; }
    public IReadOnlyList<GameEventStep> Steps { get; init => field = value ?? []; } = [];
    public bool IsListenerOnlyRewards { get; init; }

    /// <summary>The steps that a player with this many chips has completed.</summary>
    public IEnumerable<GameEventStep> StepsReached(long chips)
    {
        foreach (var step in Steps)
        {
            chips -= step.Condition;
            if (chips < 0)
            {
                yield break;
            }

            yield return step;
        }
    }
}

/// <summary>An event that another one opens.</summary>
public sealed record OpenGameEvent
{
    public string EventId { get; init => field = value ?? ""; } = "";
    public TimeSpan StartDelay { get; init; }
}

/// <summary>A step of an event, and its reward.</summary>
public sealed record GameEventStep
{
    /// <summary>The chips it takes after all earlier steps.</summary>
    public long Condition { get; init; }

    public string RewardId { get; init => field = value ?? ""; } = "";
    public string GroupId { get; init => field = value ?? ""; } = "";
}

/// <summary>An event opened for a player: the entries of the document "events"/{user id}.</summary>
public sealed record GameEventRecord
{
    public string EventId { get; init => field = value ?? ""; } = "";
    public DateTimeOffset InitialTime { get; init; }

    /// <summary>The event is open while this is earlier than <see cref="InitialTime"/>.</summary>
    public DateTimeOffset FinishTime { get; init; }

    public long CollectedChips { get; init; }
    public TimeSpan StartDelay { get; init; }

    [JsonIgnore]
    public bool IsOpen => InitialTime > FinishTime;

    [JsonIgnore]
    public DateTimeOffset Start => InitialTime + StartDelay;

    public bool IsInTime(GameEventModel settings, DateTimeOffset now) => Start <= now && now < Start + settings.LifeTime;

    public static string PathOf(string? player) => $"events/{player}";
}
