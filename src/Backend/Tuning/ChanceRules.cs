/*
 * Checks tuning numbers that only make sense together: the wheel's sectors, the slot's outcome
 * weights, and the cards that raid chests can drop. Both checks are iterators, so they work while
 * the caller enumerates them and yield one message per broken rule. An entry that is missing or of
 * the wrong kind ends the enumeration with a TuningException from TuningEntry.
 */
namespace HoardQuest.Backend.Tuning;

/// <summary>The chances of the wheel and of the reels add up, and there are cards for every chest.</summary>
internal static class ChanceRules
{
    private static readonly long[] Sectors = [0, 1, 2, 3, 4, 5, 6, 7];

    private static readonly string[] Outcomes =
    [
        "nothingWeight", "singleCoinWeight", "doubleCoinWeight", "coinsWeight", "singleChestWeight", "doubleChestWeight", "chestWeight",
        "energyWeight", "defenceWeight", "attackWeight", "raidWeight", "campaignWeight", "bonusWeight",
    ];

    /// <summary>
    /// Both entry names of a card are built from these, so the spelling must match the settings:
    /// "forth" leads to forthCardRarity and chanceOfDropForthCard.
    /// </summary>
    private static readonly string[] CardPlaces = ["first", "second", "third", "forth"];

    public static IEnumerable<string> AddUp(TuningSet tuning)
    {
        var wheel = tuning["wheel"];
        // The wheel's own sectors pass the same two tests as those of each level row.
        foreach (var sectors in wheel["levelSectorsSettings"].Items.Prepend(wheel).Select(row => row["sectorsSettings"]))
        {
            if (!sectors.Items.Select(sector => sector["item"].Number).SequenceEqual(Sectors))
            {
                yield return $"{sectors} must hold the items 0 to 7 in order.";
            }

            if (sectors.Items.Sum(sector => sector["possibility"].Number) is not 100 and var sum)
            {
                yield return $"{sectors}: the possibilities add up to {sum} instead of 100.";
            }
        }

        // The duel's weight stands in server.json but shares the total: if it is 40, the slot's
        // weights must add up to 960.
        TuningEntry[] weights = [.. Outcomes.Select(outcome => tuning["slot"][outcome]), tuning["server"]["spin"]["duelWeight"]];
        if (weights.Sum(weight => weight.Number) is not 1000 and var total)
        {
            yield return $"slot.json: the outcome weights and spin.duelWeight of server.json add up to {total} instead of 1000.";
        }
    }

    public static IEnumerable<string> ChestsFindTheirCards(TuningSet tuning)
    {
        var cities = tuning["campaign"]["cities"].Items;
        var rarities = tuning["collections"]["cards"].Members.Values
            .ToLookup(card => card["collectionId"].Number, card => card["rarity"].Number);
        foreach (var found in tuning["server"]["raid"]["chests"].Items)
        {
            int level = (int)found["fromLevel"].Number;
            // Cities count from the start of the list: a chest from level 3 draws on the
            // collections of the first three.
            var collections = cities.Take(level).SelectMany(city => city["unlockCollections"].Items);
            HashSet<long> open = [.. collections.SelectMany(id => rarities[id.Number])];
            var chest = tuning["collections"]["chests"][found["id"].Text];
            foreach (string place in CardPlaces)
            {
                var rarity = chest[place + "CardRarity"];
                string chance = $"chanceOfDrop{char.ToUpperInvariant(place[0])}{place[1..]}Card";
                // A card with chance 0 may have a rarity that isn't open yet.
                if (chest[chance].Number > 0 && !open.Contains(rarity.Number))
                {
                    yield return $"{rarity}: no card of rarity {rarity.Number} is open at level {level}, where this chest first appears.";
                }
            }
        }
    }
}
