using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.Monetisation.Store;

/// <summary>Compares what something costs elsewhere with what the shop asks for it.</summary>
public static class ShopPrices
{
    /// <summary>
    /// How much cheaper a product's coins are than the shop's, as a share of the shop's price; 0 if they aren't. They are compared with
    /// the smallest pack that holds as many, or else with the largest.
    /// </summary>
    public static double SavedOn(long coins, string productId, IIAPModel shop, ZPurchases store)
    {
        var packs = shop.DynamicProducts.Values
            .Where(static pack => pack.Id.StartsWith(ProductCatalog.CoinPacks, StringComparison.Ordinal) && pack.Value > 0)
            .OrderBy(static pack => pack.Value)
            .ToArray();
        if ((Array.Find(packs, pack => pack.Value >= coins) ?? packs.LastOrDefault()) is not { } pack
            || store.GetPriceInCents(pack.Id) is not (> 0 and var packPrice)
            || store.GetPriceInCents(productId) is not { } price)
        {
            return 0;
        }

        double usual = (double)packPrice * coins / pack.Value;
        return Math.Max(0, 1 - (price / usual));
    }
}
