using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.PetsCollections;

/// <summary>The player's pets, their food, and what their levels bring.</summary>
public sealed record PetsModelResponse : IResponse
{
    public IReadOnlyList<PetResponseParameters> pets { get; init => field = value ?? []; } = [];
    public IReadOnlyList<PetsLevelSettings> attackPetsLevels { get; init => field = value ?? []; } = [];
    public IReadOnlyList<PetsLevelSettings> defencePetsLevels { get; init => field = value ?? []; } = [];
    public IReadOnlyList<PetsLevelSettings> raidPetsLevels { get; init => field = value ?? []; } = [];
    public int food { get; init; }
    public int expBooster { get; init; }

    /// <summary>Milliseconds that a fed pet stays awake.</summary>
    public long durationOfAwakening { get; init; }

    public long freeFeedDelaySeconds { get; init; }
}

/// <summary>One pet.</summary>
public sealed record PetResponseParameters
{
    /// <summary>The pet's id.</summary>
    public string name { get; init => field = value ?? ""; } = "";

    public int level { get; init; }
    public int experience { get; init; }
    public int needExperience { get; init; }
    public PetStatus status { get; init; }

    /// <summary>Milliseconds.</summary>
    public long remainingActivationTime { get; init; }

    public bool isOpeningAnimationPassed { get; init; }
    public bool isSelected { get; init; }
    public long timeCredit { get; init; }
}

/// <summary>Whether a pet is awake, asleep or not yet found.</summary>
[JsonConverter(typeof(EnumByNumber<PetStatus>))]
public enum PetStatus
{
    Active = 0,
    Inactive = 1,
    None = 2,
}

/// <summary>What a level brings, and the experience that leads a pet to the next one.</summary>
public sealed record PetsLevelSettings
{
    public long level { get; init; }
    public long experience { get; init; }
    public int bonusPercent { get; init; }
}
