using System.Text.Json.Serialization;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.App;

/// <summary>The player within the game model.</summary>
public sealed record PlayerModelResponse : IResponse
{
    public PlayerModelParameters playerModel { get; init => field = value ?? new(); } = new();
}

/// <summary>The player's balances, profile and collected cards.</summary>
public sealed record PlayerModelParameters
{
    public long coins { get; init; }
    public IReadOnlyList<OneSignalIdRecord> oneSignalId { get; init => field = value ?? []; } = [];
    public int energy { get; init; }
    public long rating { get; init; }
    public int food { get; init; }

    /// <summary>Milliseconds until the next step of energy.</summary>
    public long energyRestoringTime { get; init; }

    public int maxEnergy { get; init; }
    public long numSpins { get; init; }
    public CampaignParameters? campaign { get; init; }
    public CollectionsParameters collections { get; init => field = value ?? new(); } = new();
    public UserType userType { get; init; }
    public string name { get; init => field = value ?? ""; } = "";

    /// <summary>The number of a built-in picture, or an address.</summary>
    public string avatarUrl { get; init => field = value ?? ""; } = "";

    public bool receivedConnectReward { get; init; }

    /// <summary>When a pet was last fed for free.</summary>
    public DateTimeOffset freeFeedTime { get; init; }

    public bool payer { get; init; }
    public bool zeroEnergyRewardReceived { get; init; }
}

/// <summary>Whether the player has signed in with Facebook.</summary>
[JsonConverter(typeof(EnumByNumber<UserType>))]
public enum UserType
{
    Guest = 0,
    Facebook = 1,
}

/// <summary>A device that may receive messages, and their language.</summary>
public sealed record OneSignalIdRecord
{
    public string id { get; init => field = value ?? ""; } = "";
    public string language { get; init => field = value ?? ""; } = "";
}
