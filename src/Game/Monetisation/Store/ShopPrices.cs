using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.Monetisation.Store;

/// <summary>Compares what something costs elsewhere with what the shop asks for it.</summary>
public static class ShopPrices
{
    /// <summary>
    /// The share of the shop's price that a product saves on its coins, 0 where it saves nothing. In the shop a coin costs what it costs in
    /// the smallest pack that holds as many.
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
