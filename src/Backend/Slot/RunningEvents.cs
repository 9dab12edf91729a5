using HoardQuest.Backend.Calls;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.Slot;

/// <summary>The events that run for a player, as the reels feed them.</summary>
internal static class RunningEvents
{
    public static bool PayForThreeSymbols(Call call) => Find(call, Read(call)).Any(running => PaysForThreeSymbols(running.Settings));

    /// <summary>Chooses the event whose chips the reels show: of those that the game knows to run, rather one that pays for them.</summary>
    public static string ChoosePrimary(Call call, IReadOnlyList<string> known)
    {
        GameEventModel[] running =
            [.. Find(call, Read(call)).Select(running => running.Settings).Where(settings => known.Contains(settings.Id))];
        return (running.FirstOrDefault(PaysForThreeSymbols) ?? running.FirstOrDefault())?.Id ?? "";
    }

    /// <summary>Adds to each event the chips that it pays for something.</summary>
    public static void AddChips(Call call, Func<GameEventModel, long> price)
    {
        Dictionary<string, GameEventRecord> records = Read(call);
        foreach ((string key, GameEventModel settings) in Find(call, records).ToArray())
        {
            records[key] = records[key] with { CollectedChips = records[key].CollectedChips + price(settings) };
        }

        call.Documents.Set(PathOf(call), records);
    }

    private static bool PaysForThreeSymbols(GameEventModel settings) => settings.ChipsForHit3Symbols > 0;

    private static IEnumerable<(string Key, GameEventModel Settings)> Find(Call call, Dictionary<string, GameEventRecord> records) =>
        from record in records
        where record.Value.InitialTime > record.Value.FinishTime
        join settings in call.Tuning.Settings<Events>("events").gameEvents on record.Value.EventId equals settings.Id
        where IsInTime(call, record.Value, settings)
        select (record.Key, settings);

    // The event of a tournament lasts as long as the tournament.
    private static bool IsInTime(Call call, GameEventRecord record, GameEventModel settings)
    {
        DateTimeOffset start = record.InitialTime + record.StartDelay;
        return (start <= call.Now && call.Now < start + settings.LifeTime)
            || call.Tuning.Settings<Dictionary<string, TournamentModel>>("tournaments").Values.Any(cup => cup.GameEventId == settings.Id);
    }

    private static Dictionary<string, GameEventRecord> Read(Call call) =>
        call.Documents.Find<Dictionary<string, GameEventRecord>>(PathOf(call)) ?? [];

    private static string PathOf(Call call) => $"events/{call.PlayerId}";
}
