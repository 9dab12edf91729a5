/*
 * Gathers the state that a game starts with into one answer, made of a part for each area. Each
 * part begins as an empty object and turns an explicit null back into one, so readers can go
 * through the parts without null checks. Plain numbers and flags have no such guard and stay 0 or
 * false when they aren't set.
 */
using System.Collections.ObjectModel;
using System.Text.Json.Nodes;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.TutorialPages;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Protocol.App;

/// <summary>Asks for everything that a game starts with.</summary>
public sealed class GameModelMainRequest() : Request<GameModelMainResponse>($"guest/gameModel");

/// <summary>The player's whole state when the game starts.</summary>
public sealed record GameModelMainResponse : IResponse
{
    /// <summary>Milliseconds that a step of energy takes.</summary>
    public long IncreaseEnergyTimeout { get; init; }

    /// <summary>
    /// The initializer covers a part that is left out, the init accessor one that is set to null. A
    /// new part of a reference type needs both, or one of the two cases leaves null behind.
    /// </summary>
    public PlayerModelResponse playerModelResponse { get; init => field = value ?? new(); } = new();
    public VillageModelResponse villageResponse { get; init => field = value ?? new(); } = new();
    public PetsModelResponse petModelResponse { get; init => field = value ?? new(); } = new();
    public VictimResponse raidVictimResponse { get; init => field = value ?? new(); } = new();
    public VictimResponse attackVictimResponse { get; init => field = value ?? new(); } = new();
    public GenerateRebelsAndTaxesResponse generateCampaignResponse { get; init => field = value ?? new(); } = new();
    public WheelResponse wheelResponse { get; init => field = value ?? new(); } = new();
    public ParametersOfRewardForAdsResponse adsResponse { get; init => field = value ?? new(); } = new();
    public TutorialGetDataResponse tutorialData { get; init => field = value ?? new(); } = new();
    public RemoteFeaturesResponse remoteFeaturesResponse { get; init => field = value ?? new(); } = new();
    /// <summary>
    /// Left unset, this and the next flag are false, so a missing value can't be told from a
    /// refusal.
    /// </summary>
    public bool startAwardIsAvailable { get; init; }
    public bool showGreatVillageReward { get; init; }
    public AnalyticsResponse analyticsResponse { get; init => field = value ?? new(); } = new();
}

/// <summary>How often the player has played, as the analytics count it.</summary>
public sealed record AnalyticsResponse
{
    public long sessionId { get; init; }
    public long gameplayStarted { get; init; }
    public long gameplayFinished { get; init; }
    public long gameplayCountDuel { get; init; }
    public long gameplayCountVillageAttack { get; init; }
    public long gameplayCountVillageRaid { get; init; }
}

/// <summary>Features that the server switches on or off: feature id, setting, value.</summary>
public sealed record RemoteFeaturesResponse
{
    /// <summary>
    /// Only the outer dictionary is protected from null. A setting's value may be null by its type,
    /// so look up the feature, then the setting, and check the node before reading it.
    /// </summary>
    public IReadOnlyDictionary<string, IReadOnlyDictionary<string, JsonNode?>> Features
    {
        get;
        // The empty dictionary is one shared read-only instance, so nothing is allocated when
        // there are no features.
        init => field = value ?? ReadOnlyDictionary<string, IReadOnlyDictionary<string, JsonNode?>>.Empty;
    } = ReadOnlyDictionary<string, IReadOnlyDictionary<string, JsonNode?>>.Empty;
}
