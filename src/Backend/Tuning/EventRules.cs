using System.Text.Json;

namespace HoardQuest.Backend.Tuning;

/// <summary>An event is on for as long as its players are told, and does all that its entries say.</summary>
internal static class EventRules
{
    public static IEnumerable<string> LastAsLongAsTheyShow(TuningSet tuning)
    {
        var triggers = tuning["triggers"]["timeTriggers"].Items.ToLookup(static trigger => trigger["Id"].Text);
        var events = tuning["events"]["gameEvents"].Items.ToLookup(static entry => entry["Id"].Text);
        // Every other interval of a trigger is a pause.
        return
            from entry in tuning["server"]["events"]["schedule"].Items
            from lifeTime in events[entry["event"].Text].Select(static found => found["LifeTime"])
            from trigger in triggers[entry["trigger"].Text]
            from interval in trigger["Intervals"].Items.Where(static (_, index) => index % 2 == 0)
            where interval.Text != lifeTime.Text
            select $"{lifeTime} is {lifeTime.Text}, but {interval} keeps the event open for {interval.Text}.";
    }

    /// <summary>
    /// Refuses what the files can say but the server ignores: only the schedule opens events, and it does so for everybody.
    /// </summary>
    public static IEnumerable<string> HaveAnEffect(TuningSet tuning)
    {
        var events = tuning["events"]["gameEvents"].Items;
        IEnumerable<TuningEntry> lists =
        [
            tuning["events"]["rewardEvents"], tuning["events"]["offerEvents"],
            .. events.Select(static entry => entry["OpenGameEventIds"]),
            .. tuning["triggers"].Members.Where(static list => list.Key != "timeTriggers").Select(static list => list.Value),
        ];
        return
        [
            .. lists.Where(static list => list.Items.Count > 0).Select(static list => $"{list} has no effect and must be empty."),
            .. events.Select(static entry => entry["Probability"]).Where(static chance => chance.Fraction != 1)
                .Select(static chance => $"{chance} has no effect and must be 1."),
            .. events.Select(static entry => entry["IsListenerOnlyRewards"])
                .Where(static flag => flag.Value.ValueKind == JsonValueKind.True)
                .Select(static flag => $"{flag} has no effect and must be false."),
        ];
    }
}
