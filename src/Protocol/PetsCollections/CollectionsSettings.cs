/*
 * Holds the settings document "collections" as plain data, set only while an object is
 * initialised. Chests and cards sit in dictionaries with string keys, collections in a list; a
 * card refers to its collection by collectionId, and a collection carries its own rewards. Nothing
 * here checks those links or the ranges of the numbers, so code that uses the document must cope
 * with an id that leads nowhere.
 */
using System.Collections.ObjectModel;
using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.PetsCollections;

/// <summary>Chests, cards, and the collections that they fill.</summary>
public sealed record CollectionsSettings : ISettings
{
    public static string Name => "collections";

    public IReadOnlyDictionary<string, ChestSettings> chests
    {
        get;
        // The guard turns a null from the reader into an empty dictionary; the initializer below
        // covers objects made without this member. Without both, code that looks up a chest could
        // meet null.
        init => field = value ?? ReadOnlyDictionary<string, ChestSettings>.Empty;
    } = ReadOnlyDictionary<string, ChestSettings>.Empty;

    public IReadOnlyDictionary<string, CollectionCardModelSettings> cards
    {
        get;
        init => field = value ?? ReadOnlyDictionary<string, CollectionCardModelSettings>.Empty;
    } = ReadOnlyDictionary<string, CollectionCardModelSettings>.Empty;

    public IReadOnlyList<CollectionModelSettings> collections { get; init => field = value ?? []; } = [];
}

/// <summary>How many cards a chest holds, and how rare they are.</summary>
public sealed record ChestSettings
{
    public string id { get; init => field = value ?? ""; } = "";
    /// <summary>
    /// The four chances pair with the four rarities below by ordinal. The spelling "Forth" is part
    /// of the JSON name: renamed here alone, the member would go unmatched and stay 0.
    /// </summary>
    public int chanceOfDropFirstCard { get; init; }
    public int chanceOfDropSecondCard { get; init; }
    public int chanceOfDropThirdCard { get; init; }
    public int chanceOfDropForthCard { get; init; }
    public int cardCount { get; init; }
    public CardRarity firstCardRarity { get; init; }
    public CardRarity secondCardRarity { get; init; }
    public CardRarity thirdCardRarity { get; init; }
    public CardRarity forthCardRarity { get; init; }
}

/// <summary>How rare a card is.</summary>
[JsonConverter(typeof(EnumByNumber<CardRarity>))]
public enum CardRarity
{
    /// <summary>
    /// A rarity that a document leaves out is 0, and so counts as Normal.
    /// </summary>
    Normal = 0,
    Unusual = 1,
    Rare = 2,
    Immortal = 3,
}

/// <summary>One card.</summary>
public sealed record CollectionCardModelSettings
{
    public long id { get; init; }
    public CardRarity rarity { get; init; }
    public string sprite { get; init => field = value ?? ""; } = "";

    /// <summary>A text key.</summary>
    public string title { get; init => field = value ?? ""; } = "";

    public int count { get; init; }
    public int collectionId { get; init; }
}

/// <summary>One collection.</summary>
public sealed record CollectionModelSettings
{
    public int needCount { get; init; }
    public int id { get; init; }
    public string sprite { get; init => field = value ?? ""; } = "";

    /// <summary>A text key.</summary>
    public string description { get; init => field = value ?? ""; } = "";

    /// <summary>A text key.</summary>
    public string title { get; init => field = value ?? ""; } = "";

    public IReadOnlyList<CollectionRewardSettings> rewards { get; init => field = value ?? []; } = [];
}

/// <summary>A reward for a complete collection.</summary>
public sealed record CollectionRewardSettings
{
    public CollectionDataRewardType type { get; init; }

    /// <summary>An amount, or the id of what is won.</summary>
    public string value { get; init => field = value ?? ""; } = "";
}

/// <summary>What a complete collection can pay.</summary>
[JsonConverter(typeof(EnumByNumber<CollectionDataRewardType>))]
public enum CollectionDataRewardType
{
    /// <summary>
    /// These numbers are what JSON carries, here and in CollectionDataRewardParameters, so a new
    /// kind needs a new number: reusing 3 would change what existing city rewards mean.
    /// </summary>
    UnlockPet = 0,
    Coins = 1,
    Energy = 2,
    UnlockCampaignCity = 3,
    Chest = 4,
    Food = 5,
    PetExperience = 6,
}
