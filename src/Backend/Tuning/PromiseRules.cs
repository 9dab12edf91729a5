/*
 * Compares amounts in the tuning files with fixed ones that are written down here. AreKept checks
 * the bets, then the free bets, then a table that pairs entries with the amounts they must hold,
 * into which Amounts unfolds the shop's products. Changing such an amount in the files alone
 * therefore gives a complaint.
 */
namespace HoardQuest.Backend.Tuning;

/// <summary>Amounts that the game's own windows and store entries show, whatever the files say.</summary>
internal static class PromiseRules
{
    private static readonly int[] Bets = [1, 2, 3, 5, 10, 20, 40, 80, 100];

    /// <summary>
    /// The position of an amount gives the product's number, counted from 1: gold_3 must bring
    /// 24,000,000. Inserting an amount shifts all that follow it.
    /// </summary>
    private static readonly (string List, string Product, long[] Amounts)[] Products =
    [
        ("coins", "gold_", [3_500_000, 10_000_000, 24_000_000, 60_000_000, 180_000_000, 450_000_000]),
        ("energy", "energy_", [30, 90, 260, 525, 1600, 3600]),
        ("food", "pet_food_", [1, 3, 15, 30, 50]),
        ("experience", "pet_experience_", [9000, 15_000, 24_000, 60_000]),
    ];

    public static IEnumerable<string> AreKept(TuningSet tuning)
    {
        var server = tuning["server"];
        var gift = server["gifts"]["zeroEnergy"];
        var shop = tuning["dynamicIapSettings"]["shopSettings"];
        // The order counts as well as the values, and no further bet may be added.
        if (!server["spin"]["bets"].Items.Select(bet => (int)bet.Number).SequenceEqual(Bets))
        {
            yield return $"{server["spin"]["bets"]} must be {string.Join(", ", Bets)}.";
        }

        // The game offers these to everybody.
        if (Bets[..3].Except(server["spin"]["freeBets"].Items.Select(static bet => (int)bet.Number)).Any())
        {
            // Further free bets are allowed, in any order; only a lack of one of these three is
            // reported.
            yield return $"{server["spin"]["freeBets"]} must hold 1, 2 and 3.";
        }

        (TuningEntry Entry, long Amount)[] promises =
        [
            (gift["energy"], 50),
            (gift["coins"], 3_500_000),
            (server["duel"]["adEnergy"], 30),
            (server["leaderboard"]["rows"], 29),
            (tuning["adsSettings"]["energyRewardOnEmptyEnergy"], 30),
            .. Products.SelectMany(product => Amounts(shop[product.List], product.Product, product.Amounts)),
        ];
        foreach ((var entry, long amount) in promises.Where(promise => promise.Entry.Number != promise.Amount))
        {
            yield return $"{entry} is {entry.Number}, but the game promises {amount}.";
        }
    }

    /// <summary>
    /// Pairs each level of a shop list with each amount, so two levels with six coin products give
    /// twelve promises. A product that a level lacks throws when it is looked up.
    /// </summary>
    private static IEnumerable<(TuningEntry Entry, long Amount)> Amounts(TuningEntry levels, string product, long[] amounts) =>
        levels.Items.SelectMany(level => amounts.Select((amount, index) => (level[$"{product}{index + 1}"]["value"], amount)));
}
