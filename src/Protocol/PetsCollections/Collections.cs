using System.Collections.ObjectModel;
using System.Text.Json.Nodes;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.PetsCollections;

/// <summary>The player's cards and the collections that are open, by their ids.</summary>
public sealed record CollectionsParameters : IResponse
{
    public IReadOnlyDictionary<string, CollectionParameters> collections
    {
        get;
        init => field = value ?? ReadOnlyDictionary<string, CollectionParameters>.Empty;
    } = ReadOnlyDictionary<string, CollectionParameters>.Empty;

    public IReadOnlyDictionary<string, CollectionCardParameters> cards
    {
        get;
        init => field = value ?? ReadOnlyDictionary<string, CollectionCardParameters>.Empty;
    } = ReadOnlyDictionary<string, CollectionCardParameters>.Empty;
}

/// <summary>A collection that is open to the player.</summary>
public sealed record CollectionParameters
{
    public int id { get; init; }
    public bool collected { get; init; }
}

/// <summary>A card that the player holds.</summary>
public sealed record CollectionCardParameters
{
    public int count { get; init; }
    public int collectionId { get; init; }
    public int id { get; init; }
}

/// <summary>Books the cards that a chest has given; a card may be named more than once.</summary>
public sealed class CardsGiveRequest(IEnumerable<int> cardsId) : Request<CardsGiveResponse>($"guest/collections/cards/give/{cardsId}");

/// <summary>All cards that the player holds, with their new counts.</summary>
public sealed record CardsGiveResponse : IResponse
{
    public bool successful { get; init; }
    public IReadOnlyList<CollectionCardParameters> cardModels { get; init => field = value ?? []; } = [];
}

/// <summary>Claims the rewards of a complete collection. The player keeps the cards.</summary>
public sealed class CollectRequest(int collectionId) : Request<CollectResponse>($"guest/collections/collection/collect/{collectionId}");

/// <summary>The collection's cards, and the rewards.</summary>
public sealed record CollectResponse : IResponse
{
    public bool successful { get; init; }

    public IReadOnlyDictionary<string, CollectionCardParameters> cards
    {
        get;
        init => field = value ?? ReadOnlyDictionary<string, CollectionCardParameters>.Empty;
    } = ReadOnlyDictionary<string, CollectionCardParameters>.Empty;

    public IReadOnlyList<CollectionDataRewardParameters> rewards { get; init => field = value ?? []; } = [];
}

/// <summary>A reward for a complete collection.</summary>
public sealed record CollectionDataRewardParameters
{
    public CollectionDataRewardType type { get; init; }

    /// <summary>An amount, a chest's id, or what a new pet helps with: "Raid", "Attack" or "Defense".</summary>
    public string value { get; init => field = value ?? ""; } = "";

    public JsonNode? additionalData { get; init; }
    public int collectionId { get; init; }
}

/// <summary>Opens a collection, for developers.</summary>
public sealed class CollectionUnlockRequest(int collectionId)
    : Request<CollectionUnlockResponse>($"guest/collections/collection/unlock/{collectionId}");

/// <summary>The opened collection.</summary>
public sealed record CollectionUnlockResponse : IResponse
{
    public bool successful { get; init; }
    public CollectionParameters collectionModel { get; init => field = value ?? new(); } = new();
}
