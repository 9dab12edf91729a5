/*
 * Takes the tutorial pages and the marks that the game sends as JSON within a call, checks them
 * and puts them into the player's state. Each handler checks the whole message before it writes,
 * so a refused one changes nothing and gets an empty response. Pages replace the stored list,
 * except for finished ones that the game didn't report as finished; marks are added to those
 * already stored or overwrite them by key.
 */
using System.Text.Json;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.TutorialPages;

namespace HoardQuest.Backend.TutorialPages;

/// <summary>Remembers how far the tutorial has led a player, and which parts of the game have opened.</summary>
internal static class TutorialCalls
{
    private const int MostRecords = 100;
    private const int LongestId = 64;

    public static void Add(CallMap calls)
    {
        calls.Play("guest/tutor/setdata/{pages}", StorePages);
        calls.Play("guest/meta/set/{records}", StoreMarks);
    }

    private static TutorialSetDataResponse StorePages(Player player)
    {
        // Text that can't be read comes back as null and fails this pattern too. An empty list
        // passes, and then only the finished pages already stored remain.
        if (Read<CompletedTutorialPagesData>(player.Call.Text("pages")) is not { CompletedPages: { Count: <= MostRecords } pages }
            || !pages.All(page => page?.PageId is { Length: > 0 and <= LongestId }))
        {
            return new();
        }

        // The game may not know of pages that the player has finished on another computer, so those are kept.
        HashSet<string> told = [.. pages.Where(static page => page.IsFinished).Select(static page => page.PageId)];
        // Pages sent by the game go first: if it sends 98, at most 2 stored ones are kept, so the
        // list stays within the limit.
        CompletedTutorialPagesDataRecord[] learnt =
        [
            .. player.State.TutorialPages
                .Where(page => page.IsFinished && !told.Contains(page.PageId))
                .Take(MostRecords - pages.Count),
        ];
        // If the game sends "raid" as unfinished and it is stored as finished, the sent record is
        // dropped and the stored one stays. ExceptBy also keeps just the first of several sent
        // pages with the same id.
        player.State.TutorialPages = [.. pages.ExceptBy(learnt.Select(static page => page.PageId), static page => page.PageId), .. learnt];
        return new() { success = true };
    }

    private static MetadataResponse StoreMarks(Player player)
    {
        var marks = player.State.Marks;
        // The limit covers stored and sent marks together, so it still holds after the loop below.
        if (Read<SetMetadataRecords>(player.Call.Text("records")) is not { records: { Count: <= MostRecords } records }
            || marks.Count + records.Count > MostRecords
            || !records.All(IsMark))
        {
            return new();
        }

        foreach (var record in records)
        {
            marks[record.key] = record.value!.GetValue<bool>();
        }

        return new() { success = true };
    }

    /// <summary>
    /// Only true and false are let through, which is what lets StoreMarks call GetValue&lt;bool&gt;
    /// without a check of its own.
    /// </summary>
    private static bool IsMark(Metadata? record) =>
        record is { key.Length: > 0 and <= LongestId, value: not null }
        && record.value.GetValueKind() is JsonValueKind.True or JsonValueKind.False;

    private static T? Read<T>(string json)
        where T : class
    {
        try
        {
            return WireJson.Read<T>(json);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
