/*
 * Maps each product id to what its purchase adds. Create builds a new dictionary on each call,
 * from four shelves of amounts and a list of packs. Shelf derives the ids from the places in the
 * arrays, so their order is part of the catalogue.
 */
namespace HoardQuest.Game.Monetisation;

/// <summary>What each product brings where the server's shop doesn't say otherwise.</summary>
internal static class ProductCatalog
{
    /// <summary>The server itself hands out what these hold.</summary>
    private static readonly string[] Packs =
    [
        "first_time_sale_pack", "common_sale_pack", "gamer_sale_pack2", "mega_sale_pack2", "sweet_feeling_pack", "dream_pack",
        "charming_pets", "sultans_treasures", "pleasant_journey", "oasis_pack", "wild_jungle_pack", "conquerors_pack",
        "treasure_cave_pack", "treasure_hunt_pack", "enchanted_pack", "not_enough_coins_sale_pack", "not_enough_coins_offer_small",
        "not_enough_coins_offer_medium",
    ];

    /// <summary>
    /// The place makes the id: 3,500,000 belongs to gold_1 and 450,000,000 to gold_6. An amount put
    /// in the middle would shift what the later ids bring, so new ones go at the end.
    /// </summary>
    private static readonly long[] Coins = [3_500_000, 10_000_000, 24_000_000, 60_000_000, 180_000_000, 450_000_000];
    private static readonly long[] Energy = [30, 90, 260, 525, 1_600, 3_600];
    private static readonly long[] Food = [1, 3, 15, 30, 50];
    private static readonly long[] Experience = [9_000, 15_000, 24_000, 60_000];

    /// <summary>
    /// Packs get a default value, so their ids are known without an amount. Ids must differ,
    /// because the dictionary's constructor throws on a duplicate key.
    /// </summary>
    public static Dictionary<string, PurchaseSuccessAddParameters> Create() => new(
    [
        .. Shelf("gold_", Coins, static amount => new(AddCoin: amount)),
        .. Shelf("energy_", Energy, static amount => new(AddEnergy: amount)),
        .. Shelf("pet_food_", Food, static amount => new(AddFood: amount)),
        .. Shelf("pet_experience_", Experience, static amount => new(AddExperience: amount)),
        .. Packs.Select(static id => KeyValuePair.Create(id, default(PurchaseSuccessAddParameters))),
    ]);

    private static IEnumerable<KeyValuePair<string, PurchaseSuccessAddParameters>> Shelf(
        string prefix, long[] amounts, Func<long, PurchaseSuccessAddParameters> add) =>
        amounts.Select((amount, place) => KeyValuePair.Create($"{prefix}{place + 1}", add(amount)));
}
