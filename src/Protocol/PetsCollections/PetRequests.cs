using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.PetsCollections;

/// <summary>Feeds a pet, from the player's stock or with the free meal.</summary>
public sealed class PetFeedingRequest(string petId, bool feedForFree)
    : Request<PetFeedingResponse>($"guest/pets/{(feedForFree ? "free_feeding" : "feeding")}/{petId}");

/// <summary>The pet after its meal.</summary>
public sealed record PetFeedingResponse : IResponse
{
    public bool petIsFed { get; init; }

    /// <summary>The time from which the remaining time counts, in milliseconds since 1970.</summary>
    public long awakenAt { get; init; }

    /// <summary>What the player has left.</summary>
    public int food { get; init; }

    public long timeCredit { get; init; }

    /// <summary>Milliseconds.</summary>
    public long remainingActivationTime { get; init; }
}

/// <summary>Gives a pet experience.</summary>
public sealed class PetFeedingExperienceRequest(string petId) : Request<PetFeedingExperienceResponse>($"guest/pets/feeding_exp/{petId}");

/// <summary>The pet after its lesson.</summary>
public sealed record PetFeedingExperienceResponse : IResponse
{
    public bool petIsFed { get; init; }
    public long awakenAt { get; init; }
    public long experience { get; init; }
    public long needExperience { get; init; }
    public int level { get; init; }

    /// <summary>What the player has left.</summary>
    public int expBooster { get; init; }

    /// <summary>Milliseconds.</summary>
    public long remainingActivationTime { get; init; }
}

/// <summary>Chooses the pet that comes along.</summary>
public sealed class PetSelectRequest(string petId) : Request<PetSelectResponse>($"guest/pets/select/{petId}");

/// <summary>Whether the pet comes along.</summary>
public sealed record PetSelectResponse : IResponse
{
    public bool successful { get; init; }

    /// <summary>The time from which the remaining time counts, in milliseconds since 1970.</summary>
    public long awakenAt { get; init; }

    /// <summary>Milliseconds.</summary>
    public long remainingActivationTime { get; init; }
}

/// <summary>Remembers that the player has met a new pet.</summary>
public sealed class PetsIsOpeningAnimationPassedRequest(string petId)
    : Request<PetsIsOpeningAnimationPassedResponse>($"guest/setPetsIsOpeningAnimationPassed/{petId}");

/// <summary>Whether it is remembered.</summary>
public sealed record PetsIsOpeningAnimationPassedResponse : IResponse
{
    public bool successful { get; init; }
}
