using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.LiveEvents;

/// <summary>What starts and ends events. Of these kinds, the server watches only time triggers.</summary>
public sealed record Triggers : ISettings
{
    public static string Name => "triggers";

    public IReadOnlyList<ActionTriggerModel> actionTriggers { get; init => field = value ?? []; } = [];
    public IReadOnlyList<InAppPurchaseTriggerModel> inAppPurchaseTriggers { get; init => field = value ?? []; } = [];
    public IReadOnlyList<ContentOpenedTriggerModel> contentOpenedTriggers { get; init => field = value ?? []; } = [];
    public IReadOnlyList<ResourceTriggerModel> resourceTriggers { get; init => field = value ?? []; } = [];
    public IReadOnlyList<MetadataTriggerModel> metadataTriggers { get; init => field = value ?? []; } = [];
    public IReadOnlyList<TimeTriggerModel> timeTriggers { get; init => field = value ?? []; } = [];
}

/// <summary>Fires when the player has done something often enough.</summary>
public sealed record ActionTriggerModel
{
    public string Id { get; init => field = value ?? ""; } = "";
    public ActionType ActionType { get; init; }
    public IReadOnlyList<string> ProcessCondition { get; init => field = value ?? []; } = [];
    public long ReferenceValue { get; init; }
    public Match Match { get; init; }
}

/// <summary>Fires when the player has bought a pack.</summary>
public sealed record InAppPurchaseTriggerModel
{
    public string Id { get; init => field = value ?? ""; } = "";
    public string StorePackId { get; init => field = value ?? ""; } = "";
    public IReadOnlyList<string> ProcessCondition { get; init => field = value ?? []; } = [];
    public long ReferenceValue { get; init; }
    public Match Match { get; init; }
}

/// <summary>Fires when a part of the game opens to the player.</summary>
public sealed record ContentOpenedTriggerModel
{
    public string Id { get; init => field = value ?? ""; } = "";
    public ContentType ContentType { get; init; }
}

/// <summary>Fires when the player holds enough of something.</summary>
public sealed record ResourceTriggerModel
{
    public string Id { get; init => field = value ?? ""; } = "";
    public ResourceType ResourceType { get; init; }
    public long ReferenceValue { get; init; }
    public Match Match { get; init; }
}

/// <summary>Fires when one of the player's marks matches a value.</summary>
public sealed record MetadataTriggerModel
{
    public string Id { get; init => field = value ?? ""; } = "";
    public string MetaName { get; init => field = value ?? ""; } = "";
    public JsonNode? ReferenceValue { get; init; }
    public ValueType ValueType { get; init; }
    public Match Match { get; init; }
}

/// <summary>Fires by the clock. The first interval is active, the second isn't, and so on in turn.</summary>
public sealed record TimeTriggerModel
{
    public string Id { get; init => field = value ?? ""; } = "";
    public DateTimeOffset InitialTime { get; init; }

    /// <summary>How often the intervals run; 0 for ever.</summary>
    public int Repeat { get; init; }

    public IReadOnlyList<TimeSpan> Intervals { get; init => field = value ?? []; } = [];

    /// <summary>Finds the interval that a moment belongs to. On the border of two intervals of a cycle, that is the earlier one.</summary>
    public TriggerPhase PhaseAt(DateTimeOffset now)
    {
        if (now < InitialTime)
        {
            return new(IsActive: false, DateTimeOffset.MinValue, InitialTime);
        }

        var cycle = Intervals.Aggregate(TimeSpan.Zero, static (sum, interval) => sum + interval);
        if (cycle <= TimeSpan.Zero)
        {
            return new(IsActive: true, InitialTime, DateTimeOffset.MaxValue);
        }

        long cycles = (now - InitialTime).Ticks / cycle.Ticks;
        if (Repeat > 0 && cycles >= Repeat)
        {
            return new(IsActive: false, InitialTime + TimeSpan.FromTicks(cycle.Ticks * Repeat), DateTimeOffset.MaxValue);
        }

        TriggerPhase phase = new(IsActive: false, InitialTime, InitialTime + TimeSpan.FromTicks(cycle.Ticks * cycles));
        foreach (var interval in Intervals)
        {
            phase = new(!phase.IsActive, phase.End, phase.End + interval);
            if (now <= phase.End)
            {
                break;
            }
        }

        return phase;
    }
}

/// <summary>An interval of a time trigger.</summary>
public readonly record struct TriggerPhase(bool IsActive, DateTimeOffset Start, DateTimeOffset End);

/// <summary>What a player can do.</summary>
[JsonConverter(typeof(EnumByName<ActionType>))]
public enum ActionType
{
    Spin = 0,
    Raid = 1,
    Attack = 2,
    Wheel = 3,
    CampaignAttack = 4,
    CampaignConquer = 5,
    CampaignSuppressed = 6,
}

/// <summary>How a value is compared with its reference.</summary>
[JsonConverter(typeof(EnumByName<Match>))]
public enum Match
{
    NotEquals = 0,
    Equals = 1,
    Less = 2,
    LessOrEquals = 3,
    More = 4,
    MoreOrEquals = 5,
}

/// <summary>What can open to a player.</summary>
[JsonConverter(typeof(EnumByName<ContentType>))]
public enum ContentType
{
    RaidPet = 0,
    AttackPet = 1,
    DefensePet = 2,
    Wheel = 3,
    Collections = 4,
}

/// <summary>What kind of value a mark has.</summary>
[JsonConverter(typeof(EnumByName<ValueType>))]
public enum ValueType
{
    String = 0,
    Bool = 1,
    Long = 2,
    Double = 3,
}
