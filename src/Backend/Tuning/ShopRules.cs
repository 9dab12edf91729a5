namespace HoardQuest.Backend.Tuning;

/// <summary>Buyers get what they pay for, and as cheaply as the shop says.</summary>
internal static class ShopRules
{
    private static readonly string[] Chests = ["WoodenChest", "SilverChest", "GoldenChest"];

    /// <summary>The game opens one chest of a reward, and the server tells by its price which one is bought.</summary>
    public static IEnumerable<string> ChestsAreToldApart(TuningSet tuning)
    {
        foreach (var reward in tuning["rewards"]["resourceRewards"].Items)
        {
            if (Chests.Contains(reward["ResourceType"].Text) && reward["Amount"].Number != 1)
            {
                yield return $"{reward["Amount"]} must be 1: chests come singly.";
            }
        }

        foreach (var level in tuning["dynamicIapSettings"]["shopSettings"]["chests"].Items)
        {
            if (level.Members.Values.Select(static chest => chest["value"].Number).Distinct().Count() < level.Members.Count)
            {
                yield return $"{level}: two chests have the same price.";
            }
        }
    }

    public static IEnumerable<string> DiscountsAreTrue(TuningSet tuning)
    {
        var rewards = tuning["rewards"];
        var lists = rewards["rewardLists"].Items.ToLookup(static list => list["Id"].Text);
        var resources = rewards["resourceRewards"].Items.ToLookup(static resource => resource["Id"].Text);
        var openings = tuning["server"]["offers"]["firstOpenings"].Items.ToLookup(static opening => opening["offer"].Text);
        // Packs that were withdrawn aren't checked. They stay in the file for those who have just paid for them.
        foreach (var pack in rewards["purchaseRewards"].Items.Where(pack => openings.Contains(pack["StorePackId"].Text)))
        {
            string product = pack["StorePackId"].Text;
            // Chests only become dearer, so a pack is worth least where it is first offered.
            PriceList prices = new(tuning, (int)openings[product].First()["fromLevel"].Number);
            double worth = lists[pack["GoodsRewardId"].Text]
                .SelectMany(static list => list["Rewards"].Items)
                .SelectMany(part => resources[part.Text])
                .Sum(prices.Of);
            double discount = 1 - (prices.Of(product) / worth);
            if (pack["Discount"].Fraction > discount)
            {
                yield return $"{pack["Discount"]} is more than the {discount:0.00} that the pack saves against the shop.";
            }
        }
    }

    /// <summary>What the shop takes in a village, in cents.</summary>
    private sealed class PriceList(TuningSet tuning, int level)
    {
        private readonly TuningEntry _shop = tuning["dynamicIapSettings"]["shopSettings"];
        private readonly TuningEntry _cents = tuning["server"]["store"]["pricesInCents"];

        public long Of(string product) => _cents[product].Number;

        public double Of(TuningEntry reward)
        {
            string type = reward["ResourceType"].Text;
            int chest = Array.IndexOf(Chests, type);
            return chest < 0
                ? Of(type.ToLowerInvariant(), reward["Amount"].Number)
                : Of("coins", _shop["chests"][level][$"chest_{chest + 1}"]["value"].Number);
        }

        // At the rate of the product that comes nearest.
        private double Of(string shelf, long amount)
        {
            (string product, var nearest) = _shop[shelf][level].Members
                .MinBy(product => Math.Abs(Math.Log((double)product.Value["value"].Number / amount)));
            return (double)amount * Of(product) / nearest["value"].Number;
        }
    }
}
