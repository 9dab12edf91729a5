using HoardQuest.Backend.Calls;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.Slot;

/// <summary>The events that are open to a player, as the reels feed them.</summary>
internal static class RunningEvents
{
    public static bool PayForThreeSymbols(Call call) => Open(call).Any(PaysForThreeSymbols);

    /// <summary>Chooses the event whose chips the reels show: of those that the game knows to run, rather one that pays for them.</summary>
    public static string ChoosePrimary(Call call, IReadOnlyList<string> known)
    {
        GameEventModel[] open = [.. Open(call).Where(running => known.Contains(running.Id))];
        return (open.FirstOrDefault(PaysForThreeSymbols) ?? open.FirstOrDefault())?.Id ?? "";
    }

    /// <summary>Adds to each open event the chips that it pays for something.</summary>
    public static void AddChips(Call call, Func<GameEventModel, long> price)
    {
        Dictionary<string, GameEventRecord> records = Read(call);
        foreach (GameEventModel running in Open(call))
        {
            string key = records.First(record => record.Value.EventId == running.Id).Key;
            records[key] = records[key] with { CollectedChips = records[key].CollectedChips + price(running) };
        }

        call.Documents.Set(PathOf(call), records);
    }

    private static bool PaysForThreeSymbols(GameEventModel settings) => settings.ChipsForHit3Symbols > 0;

    private static IEnumerable<GameEventModel> Open(Call call)
    {
        Dictionary<string, GameEventRecord> records = Read(call);
        return records.Count == 0
            ? []
            : call.Tuning.Settings<Events>("events").gameEvents.Where(settings => records.Values.Any(record =>
                record.EventId == settings.Id && record.InitialTime > record.FinishTime));
    }

    private static Dictionary<string, GameEventRecord> Read(Call call) =>
        call.Documents.Find<Dictionary<string, GameEventRecord>>(PathOf(call)) ?? [];

    private static string PathOf(Call call) => $"events/{call.PlayerId}";
}
