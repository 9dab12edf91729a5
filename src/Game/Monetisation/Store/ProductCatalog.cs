/*
 * Builds the goods of each product from shelves, which pair an id prefix with one type of goods
 * and a list of amounts, and from packs, which are listed by id alone. IAPModel starts with the
 * table from Create and overwrites it with the server's values, while GoodsOf goes by the prefix
 * and the product's own amount.
 */
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Monetisation.Store;

/// <summary>What each product brings where the server's shop doesn't say otherwise.</summary>
internal static class ProductCatalog
{
    /// <summary>The products that don't bring a fixed amount of one thing.</summary>
    private static readonly string[] Packs =
    [
        "first_time_sale_pack", "common_sale_pack", "gamer_sale_pack2", "mega_sale_pack2", "sweet_feeling_pack", "dream_pack",
        "charming_pets", "sultans_treasures", "pleasant_journey", "oasis_pack", "wild_jungle_pack", "conquerors_pack",
        "treasure_cave_pack", "treasure_hunt_pack", "enchanted_pack", "not_enough_coins_sale_pack", "not_enough_coins_offer_small",
        "not_enough_coins_offer_medium",
    ];

    /// <summary>
    /// GoodsOf takes the first shelf whose prefix fits. The last shelf has no amounts, so it adds
    /// no products to ShelfProducts or Create and only serves that search.
    /// </summary>
    private static readonly Shelf[] Shelves =
    [
        new("gold_", ResourceType.Coins, GoodsPictures.PacksOf(ResourceType.Coins)),
        new("energy_", ResourceType.Energy, GoodsPictures.PacksOf(ResourceType.Energy)),
        new("pet_food_", ResourceType.Food, GoodsPictures.PacksOf(ResourceType.Food)),
        new("pet_experience_", ResourceType.Experience, GoodsPictures.PacksOf(ResourceType.Experience)),
        new("not_enough_coins_", ResourceType.Coins, []),
    ];

    /// <summary>What the shop sells for money.</summary>
    public static IEnumerable<string> ShelfProducts => Shelves.SelectMany(static shelf => shelf.Products);

    /// <summary>
    /// Makes a new dictionary at each call, so the caller may change it. An id that occurs twice,
    /// on the shelves or among the packs, makes the constructor throw. Packs get an entry that adds
    /// nothing.
    /// </summary>
    public static Dictionary<string, PurchaseSuccessAddParameters> Create() => new(
    [
        .. Shelves.SelectMany(static shelf => shelf.Products.Zip(
            shelf.Amounts,
            (id, amount) => KeyValuePair.Create(id, PurchaseSuccessAddParameters.Of(new(shelf.Goods, amount))))),
        .. Packs.Select(static id => KeyValuePair.Create(id, default(PurchaseSuccessAddParameters))),
    ]);

    /// <summary>What a product is made of; null for a pack of several things.</summary>
    public static RewardItem? GoodsOf(ProductInfo product) =>
        Array.Find(Shelves, shelf => product.ProductId.StartsWith(shelf.Prefix, StringComparison.Ordinal)) is { } found
            ? new RewardItem(found.Goods, product.Amount ?? 0)
            : null;

    private sealed record Shelf(string Prefix, ResourceType Goods, long[] Amounts)
    {
        /// <summary>
        /// Numbers start at 1: the prefix "gold_" with two amounts gives "gold_1" and "gold_2", in
        /// the order of the amounts.
        /// </summary>
        public IEnumerable<string> Products => Enumerable.Range(1, Amounts.Length).Select(place => $"{Prefix}{place}");
    }
}
