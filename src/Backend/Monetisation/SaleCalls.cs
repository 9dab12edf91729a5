/*
 * Answers the game's questions about sales and hands out the energy gift for sieges that found no
 * city. The gifts still owed are counted in the player's SiegesWithoutCity. OfferGift only
 * describes the gift, TakeGift pays one and lowers the count, and PayLeftGifts pays the rest at
 * once and clears it, so that no gift is paid by both.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Monetisation;

/// <summary>Packs that the game offers when something runs out: coins for money, and a gift where no city is left.</summary>
internal static class SaleCalls
{
    private const string NoCityGift = "no_cities_gift";

    public static void Add(CallMap calls)
    {
        calls.Play("guest/sales/active", TellSales);
        calls.Play("guest/village/notenough", OfferCoins);
        calls.Play("guest/campaign/nocitiestoattacksale", OfferGift);
        calls.Play("guest/sales/purchase/{sale}", TakeGift);
    }

    /// <summary>Pays the gifts that were still waiting when the last game was closed.</summary>
    public static void PayLeftGifts(Player player)
    {
        // The count is widened to long before it is multiplied, so the product can't overflow an
        // int.
        player.AddEnergy((long)player.State.Gifts.SiegesWithoutCity * player.Call.Tuning.Server.Campaign.NoCityGiftEnergy);
        player.State.Gifts.SiegesWithoutCity = 0;
    }

    // Offers come with the player's offer document; a sale of this older kind is never on.
    private static SalesDataResponse TellSales(Player player)
    {
        player.Call.SynchroniseBalances();
        return new();
    }

    private static VillageNotEnoughCoinsSaleResponse OfferCoins(Player player)
    {
        VillageRecords records = new(player.Call.Tuning);
        // The cheapest upgrade that costs anything sets the size of the pack. Costs of 0, 300 and
        // 120 give 120, and with 50 coins a pack for 70 is looked up. If no building has a cost,
        // the result is 0 and the amount asked for is 0 or less.
        long next = Enum.GetValues<HouseBonus>()
            .Select(building => records.UpgradeCost(player.State.Village, building))
            .Where(cost => cost > 0)
            .Order()
            .FirstOrDefault();
        var offer = player.Call.Tuning.Server.Store.PackFor(next - player.Coins);
        return new()
        {
            sale = new()
            {
                id = offer.Product,
                productId = offer.Product,
                type = SaleType.Common,
                enabled = true,
                items = [new() { type = SaleItemType.Coins, value = offer.CoinsUpTo }],
            },
        };
    }

    private static CampaignNoCitiesToAttackSaleResponse OfferGift(Player player) => new()
    {
        sale = new()
        {
            id = NoCityGift,
            type = SaleType.Common,
            enabled = true,
            items = [new() { type = SaleItemType.Energy, value = player.Call.Tuning.Server.Campaign.NoCityGiftEnergy }],
        },
    };

    private static BuyResponse TakeGift(Player player)
    {
        var gifts = player.State.Gifts;
        // An unknown sale and a player without a waiting gift are both refused, which also keeps
        // the count from falling below 0.
        if (player.Call.Text("sale") != NoCityGift || gifts.SiegesWithoutCity == 0)
        {
            return new();
        }

        gifts.SiegesWithoutCity--;
        player.AddEnergy(player.Call.Tuning.Server.Campaign.NoCityGiftEnergy);
        return new() { successful = true };
    }
}
