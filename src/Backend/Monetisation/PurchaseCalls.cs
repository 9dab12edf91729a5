/*
 * Credits store purchases and works out the coin pack for a building that the player can't afford.
 * Credit looks for a Receipt under the transaction's id: if there is one, it only compares, and if
 * not, Pay looks for the goods and the receipt is stored. OfferCoins has to come before the
 * purchase of its pack, because it leaves the amount in the player's CoinOffers, where Pay finds
 * it.
 */
using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Village;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Monetisation;

/// <summary>Credits what the store has sold, once for each of its transactions.</summary>
internal static class PurchaseCalls
{
    private const string MissingCoins = "not_enough_coins";
    private const long CoinsInAStep = 100_000;
    private const int LongestTransaction = 64;

    public static void Add(CallMap calls)
    {
        calls.Get("guest/iap/prices", call => new StorePricesResponse { cents = call.Tuning.Server.Store.PricesInCents });
        calls.Play<PurchaseRequest>("guest/iap/purchase", Credit);
        calls.Play("guest/iap/coins/actual/{product}/{building}", OfferCoins);
    }

    // The game may ask again after days, because it never heard the answer.
    private static PurchaseResponse Credit(Player player, PurchaseRequest purchase)
    {
        Receipt receipt = new(player.Uid, purchase.productId ?? throw new BadCallException("A purchase names its product."));
        // A malformed id throws here, before anything is paid.
        string path = PathOf(purchase.transactionId);
        bool isCredited;
        if (player.Call.Documents.Find<Receipt>(path) is { } earlier)
        {
            // A guest may have moved into an account before the game asks again.
            isCredited = earlier == receipt
                || (earlier.Product == receipt.Product && MovedGuests.AccountOf(player.Call.Documents, earlier.Player) == player.Uid);
        }
        else if (isCredited = Pay(player, purchase.productId))
        {
            // Only a purchase that was paid leaves a receipt. One that Pay didn't recognise can be
            // sent again with the same transaction and is then tried afresh.
            player.State.IsPayer = true;
            player.Call.Documents.Set(path, receipt);
        }

        if (!purchase.addsGoods)
        {
            player.Call.SynchroniseBalances();
        }

        return new()
        {
            successful = isCredited,
            coins = player.Coins,
            energy = player.Energy,
            food = player.State.Pets.Food,
            experience = player.State.Pets.Experience,
        };
    }

    /// <summary>
    /// The id becomes part of a document's path, so signs such as slashes and dots must not get in.
    /// Null, empty and more than 64 signs are refused too.
    /// </summary>
    private static string PathOf(string? transaction) =>
        transaction is { Length: > 0 and <= LongestTransaction }
        && transaction.All(static sign => char.IsAsciiLetterOrDigit(sign) || sign == '-')
            ? $"purchases/{transaction}"
            : throw new BadCallException("A transaction's id has letters, digits and hyphens.");

    /// <summary>
    /// The sources are asked in a fixed order: the shop's shelves, the coins promised by
    /// OfferCoins, then the offered packs. The first that knows the product pays, and the result is
    /// false if none does.
    /// </summary>
    private static bool Pay(Player player, string product)
    {
        if (FindOnShelf(player, product) is { } found && RewardItem.Of(found) is { } goods)
        {
            RewardBook.Pay(player, goods);
            return true;
        }

        if (player.State.CoinOffers.TryGetValue(product, out long coins))
        {
            player.AddCoins(coins);
            return true;
        }

        return new OfferBook(player).Sell(product);
    }

    private static DynamicIapProduct? FindOnShelf(Player player, string product)
    {
        var shop = player.Settings<DynamicIapSettings>().shopSettings;
        // Shelves are read at the player's current level, so one product can bring different goods
        // as the player moves on. If it lies on two shelves, the earlier one in this list wins.
        return ((IReadOnlyList<IReadOnlyDictionary<string, DynamicIapProduct>>[])[shop.coins, shop.energy, shop.food, shop.experience])
            .Select(shelf => shelf[player.Level].GetValueOrDefault(product))
            .FirstOrDefault(static found => found is not null);
    }

    // What is shown now is what a purchase brings, whatever the building costs by then.
    private static ActualCoinsResponse? OfferCoins(Player player)
    {
        if (player.Call.Text("product") != MissingCoins)
        {
            return null;
        }

        long price = VillageCalls.PriceOf(player, player.Call.Choice<HouseBonus>("building"));
        // The gap is rounded up to whole steps, and is one step at least. A price of 250000 with
        // 30000 coins lacks 220000 and gives 300000; a player who already has enough still gets
        // 100000.
        long missing = Math.Max(1, (price - player.Coins + CoinsInAStep - 1) / CoinsInAStep) * CoinsInAStep;
        var pack = player.Call.Tuning.Server.Store.PackFor(missing);
        long coins = Math.Max(missing, pack.CoinsFrom);
        // A later offer of the same pack replaces the amount promised before.
        player.State.CoinOffers[pack.Product] = coins;
        return new() { coins = coins, productId = pack.Product };
    }
}

/// <summary>The player who has paid, and the product.</summary>
internal sealed record Receipt(string Player, string Product);
