namespace HoardQuest.Backend.Tuning;

/// <summary>An event is on for as long as its players are told.</summary>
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
}
