/*
 * Compares ids across the tuning files, first for duplicates and then for references that lead
 * nowhere. AreUnique groups the ids of each family by name, while Exist gathers the places that
 * name an id and hands them to Missing together with the ids that are defined. Both go through
 * NameOf, so that ids written as numbers or as strings compare as the same text. Complaints begin
 * with the place of the offending entry where there is one; an entry that can't be reached at all
 * throws a TuningException instead.
 */
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tuning;

/// <summary>An id means one thing, and every id that is named exists.</summary>
internal static class IdRules
{
    /// <summary>
    /// Exist demands these whether or not an entry names them, so renaming one in rewards.json is a
    /// complaint even if all references there follow.
    /// </summary>
    private static readonly string[] PaidByName = ["StartAwardReward", "GreatVillageReward"];

    public static IEnumerable<string> AreUnique(TuningSet tuning)
    {
        // Ids must differ only within a family: a card 5 and a collection 5 don't clash. The last
        // two families hold references rather than definitions, which limits an event to one line
        // of the schedule and an offer to one first opening.
        IEnumerable<IEnumerable<TuningEntry>> families =
        [
            Rewards(tuning), Events(tuning), TimeTriggers(tuning),
            tuning["collections"]["cards"].Members.Values.Select(card => card["id"]),
            tuning["collections"]["collections"].Items.Select(collection => collection["id"]),
            tuning["offers"]["offers"].Items.Select(offer => offer["Id"]),
            tuning["server"]["events"]["schedule"].Items.Select(entry => entry["event"]),
            tuning["server"]["offers"]["firstOpenings"].Items.Select(opening => opening["offer"]),
        ];
        // Grouping happens inside each family, before they are joined. A group gives one complaint
        // however large it is, naming its last and its first place.
        foreach (var twins in families.SelectMany(ids => ids.GroupBy(NameOf)).Where(ids => ids.Count() > 1))
        {
            yield return $"{twins.Last()}: \"{twins.Key}\" is already the id of {twins.First()}.";
        }

        // Cards are stored under a key and repeat it as their id: the card under "12" must have
        // the id 12.
        foreach ((string key, var card) in tuning["collections"]["cards"].Members)
        {
            if (NameOf(card["id"]) != key)
            {
                yield return $"{card} must have the id {key}.";
            }
        }
    }

    public static IEnumerable<string> Exist(TuningSet tuning)
    {
        var server = tuning["server"];
        IReadOnlyList<TuningEntry> tournaments = [.. tuning["tournaments"].Members.Values];
        var events = tuning["events"]["gameEvents"].Items;
        var schedule = server["events"]["schedule"].Items;
        var collections = tuning["collections"];
        // Kept as an array because cards and cities are both checked against it.
        TuningEntry[] collectionIds = [.. collections["collections"].Items.Select(collection => collection["id"])];

        // The whole list is built before anything is returned, so an entry that throws here leaves
        // none of this method's complaints. Some rules are easy to miss: TerminateGameEventIds
        // must name time triggers, a message template may be empty, a fromLevel must equal the
        // level of a listed village, and a skin must match a HouseSkin name including its case.
        return
        [
            .. Missing("reward", RewardsNamed(tuning), Rewards(tuning)),
            .. PaidByName.Except(Rewards(tuning).Select(NameOf))
                .Select(reward => $"rewards.json: the reward \"{reward}\" is missing."),
            .. Missing("event", tournaments.Select(tournament => tournament["GameEventId"]), Events(tuning)),
            .. Missing("event", schedule.Select(entry => entry["event"]), Events(tuning)),
            .. Missing("time trigger", schedule.Select(entry => entry["trigger"]), TimeTriggers(tuning)),
            .. Missing("time trigger", events.SelectMany(entry => entry["TerminateGameEventIds"].Items), TimeTriggers(tuning)),
            .. Missing("collection", collections["cards"].Members.Values.Select(card => card["collectionId"]), collectionIds),
            .. Missing("collection", tuning["campaign"]["cities"].Items.SelectMany(city => city["unlockCollections"].Items), collectionIds),
            .. Missing(
                "chest",
                server["raid"]["chests"].Items.Select(chest => chest["id"]),
                collections["chests"].Members.Values.Select(chest => chest["id"])),
            .. Missing(
                "offer",
                server["offers"]["firstOpenings"].Items.Select(opening => opening["offer"]),
                tuning["offers"]["offers"].Items.Select(offer => offer["Id"])),
            .. Missing(
                "message",
                tuning["oneSignalSettings"].Members
                    .Where(static entry => entry.Key.EndsWith("TemplateId", StringComparison.Ordinal) && NameOf(entry.Value).Length > 0)
                    .Select(static entry => entry.Value),
                [.. server["messages"].Members.Keys]),
            .. Missing(
                "village",
                server["offers"]["firstOpenings"].Items.Concat(schedule).Select(opening => opening["fromLevel"]),
                server["villages"].Items.Select(village => village["level"])),
            .. Missing(
                "village skin",
                tuning["village"]["levelSettings"].Items
                    .Select(level => level["skin"])
                    .Append(server["building"]["nextSkinAfterLastVillage"]),
                [.. Enum.GetNames<HouseSkin>()]),
        ];
    }

    /// <summary>
    /// Takes every list in rewards.json, whatever its key, so the same id in two different lists
    /// counts as a duplicate. Each entry of a new list there needs an "Id" too.
    /// </summary>
    private static IEnumerable<TuningEntry> Rewards(TuningSet tuning) =>
        tuning["rewards"].Members.Values.SelectMany(list => list.Items).Select(reward => reward["Id"]);

    private static IEnumerable<TuningEntry> Events(TuningSet tuning) => tuning["events"]["gameEvents"].Items.Select(entry => entry["Id"]);

    private static IEnumerable<TuningEntry> TimeTriggers(TuningSet tuning) =>
        tuning["triggers"]["timeTriggers"].Items.Select(trigger => trigger["Id"]);

    /// <summary>
    /// Gathers the references to rewards from all the files that Exist checks. A new kind of entry
    /// that pays a reward has to be added here, or its misspelt ids go unnoticed. Repeated
    /// references stay, so that each wrong place gets its own complaint.
    /// </summary>
    private static IEnumerable<TuningEntry> RewardsNamed(TuningSet tuning) =>
    [
        .. tuning["rewards"]["rewardLists"].Items.SelectMany(list => list["Rewards"].Items),
        .. tuning["rewards"]["purchaseRewards"].Items.Select(purchase => purchase["GoodsRewardId"]),
        .. tuning["events"]["gameEvents"].Items.SelectMany(entry => entry["Steps"].Items).Select(step => step["RewardId"]),
        .. tuning["tournaments"].Members.Values.SelectMany(tournament => tournament["RewardIds"].Items),
        .. tuning["offers"]["offers"].Items.Select(offer => offer["RewardId"]),
        .. tuning["marathons"]["ShortMarathon"]["Levels"].Items.SelectMany(level => level["DaysRewardListId"].Items),
        .. tuning["marathons"]["LongMarathon"]["Levels"].Items.SelectMany(level => level["DayRewards"].Members.Values),
    ];

    private static IEnumerable<string> Missing(string kind, IEnumerable<TuningEntry> named, IEnumerable<TuningEntry> existing) =>
        Missing(kind, named, [.. existing.Select(NameOf)]);

    /// <summary>
    /// Compares exactly, including case, and keeps the order of the references.
    /// </summary>
    private static IEnumerable<string> Missing(string kind, IEnumerable<TuningEntry> named, HashSet<string> existing) =>
        named.Where(id => !existing.Contains(NameOf(id))).Select(id => $"{id}: there is no {kind} \"{NameOf(id)}\".");

    /// <summary>
    /// Unlike Text and Number, this accepts any kind of value: 7 and "7" both become 7, and a JSON
    /// null becomes an empty name.
    /// </summary>
    private static string NameOf(TuningEntry id) => id.Value.ToString();
}
