using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>All collections, cards and chests that there are, by their ids.</summary>
public sealed record BaseCollectionsData(
    IReadOnlyDictionary<int, CollectionModelData> Collections,
    IReadOnlyDictionary<long, CollectionCardModelSettings> Cards,
    IReadOnlyDictionary<string, ChestSettings> Chests);

/// <summary>A collection, with the village level that opens it.</summary>
public sealed record CollectionModelData(CollectionModelSettings Settings, int VillageLevel);

/// <summary>Makes the catalogue of collections from the server's settings.</summary>
public static class CollectionsDataResponseToBaseCollectionsDataAdapter
{
    /// <summary>The village level for a collection that no city opens.</summary>
    private const int Nowhere = 1000;

    public static BaseCollectionsData Convert(CollectionsSettings collections, CampaignSettings campaign) => new(
        collections.collections.ToDictionary(
            static collection => collection.id,
            collection => new CollectionModelData(collection, FindVillage(campaign.cities, collection.id))),
        collections.cards.Values.ToDictionary(static card => card.id),
        collections.chests.Values.ToDictionary(static chest => chest.id));

    private static int FindVillage(IReadOnlyList<CampaignCitySettings> cities, int collectionId) =>
        cities.Index().Where(city => city.Item.unlockCollections.Contains(collectionId))
            .Select(static city => city.Index + 1).FirstOrDefault(Nowhere);
}
