using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.LiveEvents;

/// <summary>Opens each event to players who call while it is on, and closes it for them afterwards.</summary>
internal static class EventSchedule
{
    public static void Advance(Player player)
    {
        var schedule = player.Call.Tuning.Server.Events.Schedule;
        foreach (var entry in schedule)
        {
            Advance(player, entry.Event, PhaseOf(player.Call, entry.Trigger), mayJoin: player.Level >= entry.FromLevel);
        }

        // An event that has been taken out of the schedule is over for the players who are in it.
        TriggerPhase over = new(IsActive: false, Start: player.Call.Now, End: DateTimeOffset.MaxValue);
        foreach (string cancelled in
            player.Events.FindOpen().Except([.. schedule.Select(static entry => entry.Event), GreatVillage.EventId]))
        {
            Advance(player, cancelled, over, mayJoin: false);
        }

        GreatVillage.Promise(player);
    }

    /// <summary>Where a time trigger stands at a moment; by default now.</summary>
    public static TriggerPhase PhaseOf(Call call, string trigger, DateTimeOffset? moment = null) =>
        call.Tuning.Settings<Triggers>().timeTriggers.First(known => known.Id == trigger).PhaseAt(moment ?? call.Now);

    private static void Advance(Player player, string id, TriggerPhase phase, bool mayJoin)
    {
        if (TournamentRace.Find(player.Call, id) is { } tournament)
        {
            tournament.Advance(player, phase, mayJoin);
        }
        else if (!phase.IsActive)
        {
            player.Events.Close(id);
        }
        else if (mayJoin)
        {
            player.Events.Open(id, phase.Start);
        }
    }
}
