using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>The collections that are open to the player and the player's cards, by their ids.</summary>
public sealed record CollectionsModel(
    IReadOnlyDictionary<int, CollectionParameters> Collections, IReadOnlyDictionary<long, CollectionCardParameters> Cards);

/// <summary>Makes the player's collections from the server's response.</summary>
public static class PlayerModelResponseToCollectionsModelAdapter
{
    public static CollectionsModel Convert(CollectionsParameters collections) => new(
        collections.collections.Values.ToDictionary(static collection => collection.id),
        collections.cards.Values.ToDictionary(static card => (long)card.id));
}
