/*
 * Holds the lists of several tuning files against each other, with the villages of the server file
 * as the measure. TuningRules runs the three public methods one by one and gathers the sentences
 * they yield; nothing is yielded where all fits. They are iterators, so their work is done only
 * while the caller reads on, and a TuningException from an entry of the wrong shape ends that
 * method's remaining checks. They share no state and can run in any order.
 */
using HoardQuest.Backend.Players;

namespace HoardQuest.Backend.Tuning;

/// <summary>Every village has all that belongs to it, and a city leads to the next one.</summary>
internal static class VillageRules
{
    private const long DaysOfWeek = 7;

    private static readonly string[] ShopLists = ["chests", "coins", "energy", "food", "experience"];

    public static IEnumerable<string> EveryVillageIsCovered(TuningSet tuning)
    {
        var villages = tuning["server"]["villages"];
        var shop = tuning["dynamicIapSettings"]["shopSettings"];
        // The order counts: the first three lists are those whose entries carry a level, and the
        // check below takes them by position. A new list without levels belongs after them.
        TuningEntry[] lists =
        [
            villages,
            tuning["village"]["levelSettings"],
            tuning["wheel"]["levelSectorsSettings"],
            tuning["marathons"]["ShortMarathon"]["Levels"],
            tuning["marathons"]["LongMarathon"]["Levels"],
            .. ShopLists.Select(list => shop[list]),
        ];
        foreach (var list in lists)
        {
            if (list.Items.Count != villages.Items.Count)
            {
                yield return $"{list} has {list.Items.Count} entries for {villages.Items.Count} villages.";
            }
        }

        // With three villages the levels must read 0, 1, 2. A list of 0, 2, 1 has the right
        // length, yet gives two complaints here.
        foreach (var entry in lists[..3].SelectMany(list => list.Items.Where((entry, index) => entry["level"].Number != index)))
        {
            yield return $"{entry} must have the level of its place in the list, counted from 0.";
        }
    }

    /// <summary>Each stage has its price and its share, each pit its part of the coins, each day of a week its present.</summary>
    public static IEnumerable<string> RowsAreComplete(TuningSet tuning)
    {
        var server = tuning["server"];
        long stages = server["building"]["stages"].Number;
        // The lengths follow from how the lists are read. AttackCalls looks up stageShare by a
        // building's stage, which starts at 0, so 5 stages need 6 shares. RaidCalls spreads the
        // shares over the pits and picks the chest's pit among the digs, so there must be as many
        // shares as digs.
        IEnumerable<(TuningEntry List, long Length)> rows =
        [
            .. server["villages"].Items.SelectMany(village => village["costs"].Members.Values).Select(prices => (prices, stages)),
            .. tuning["marathons"]["ShortMarathon"]["Levels"].Items.Select(level => (level["DaysRewardListId"], DaysOfWeek)),
            (server["attack"]["stageShare"], stages + 1),
            (server["raid"]["shares"], server["raid"]["digs"].Number),
        ];
        foreach ((var list, long length) in rows.Where(row => row.List.Items.Count != row.Length))
        {
            yield return $"{list} has {list.Items.Count} entries instead of {length}.";
        }
    }

    public static IEnumerable<string> CitiesLeadOn(TuningSet tuning)
    {
        int villages = tuning["server"]["villages"].Items.Count;
        var cities = tuning["campaign"]["cities"];
        foreach (var list in new[] { cities, tuning["server"]["campaign"]["cityQuads"] })
        {
            if (list.Items.Count != villages - 1)
            {
                yield return $"{list} has {list.Items.Count} entries; there is one city between two villages, so {villages - 1}.";
            }
        }

        for (int i = 0; i < cities.Items.Count; i++)
        {
            var opened = cities.Items[i]["unlockCities"];
            // With three cities, the first must open [1], the second [2] and the last nothing.
            long[] next = i + 1 < cities.Items.Count ? [i + 1] : [];
            if (!opened.Items.Select(city => city.Number).SequenceEqual(next))
            {
                yield return $"{opened} must be [{string.Join(", ", next)}]: each city opens the next.";
            }
        }

        var collections = tuning["collections"]["collections"].Items;
        // A lookup gives an empty group for an id it doesn't hold, so a collection that no city
        // opens is counted as 0 and reported, where a dictionary would throw.
        var openings = cities.Items.SelectMany(city => city["unlockCollections"].Items).ToLookup(id => id.Number);
        foreach (var collection in collections.Where(collection => openings[collection["id"].Number].Count() != 1))
        {
            yield return $"{collection} is opened by {openings[collection["id"].Number].Count()} cities of campaign.json instead of one.";
        }

        string[] pets = [.. collections.SelectMany(collection => collection["rewards"].Items)
            .Where(reward => reward["type"].Number == 0)
            .Select(reward => reward["value"].Text)];
        // Both sides are sorted, so the order of the collections doesn't matter, but a missing,
        // unknown or repeated pet does.
        if (!pets.Order().SequenceEqual(PetsState.Names.Order()))
        {
            yield return $"collections.json: the collections bring the pets {string.Join(", ", pets)}; "
                + $"each of {string.Join(", ", PetsState.Names)} must come once.";
        }
    }
}
