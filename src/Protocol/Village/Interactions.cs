using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Village;

/// <summary>Asks what others have done to the village since the game last asked.</summary>
public sealed class VillageInteractionsRequest() : Request<VillageInteractionsResponse>($"guest/interactions");

/// <summary>What others have done to the village.</summary>
public sealed record VillageInteractionsResponse : IResponse
{
    public IReadOnlyList<InteractionParameters> interactions { get; init => field = value ?? []; } = [];
}

/// <summary>Says that the player has read about the reported visits. Until then the server repeats them whenever the game starts.</summary>
public sealed class VillageInteractionsReadRequest() : Request<VillageInteractionsReadResponse>($"guest/interactions/read");

/// <summary>The server won't report these visits again.</summary>
public sealed record VillageInteractionsReadResponse : IResponse;

/// <summary>One visit to the player's village.</summary>
public sealed record InteractionParameters
{
    public InteractionType type { get; init; }
    public string name { get; init => field = value ?? ""; } = "";

    /// <summary>Milliseconds since the visit.</summary>
    public long leftTime { get; init; }

    /// <summary>The number of a built-in picture, or an address.</summary>
    public string avatar { get; init => field = value ?? ""; } = "";
}

/// <summary>How a visit went.</summary>
[JsonConverter(typeof(EnumByNumber<InteractionType>))]
public enum InteractionType
{
    AttackSuccessful = 0,
    AttackFailed = 1,
    Raid = 2,
}
