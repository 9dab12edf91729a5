using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.LiveEvents;

/// <summary>Opens events to the players who call while the clock has them on, and closes them afterwards.</summary>
internal static class EventSchedule
{
    public static void Advance(Player player)
    {
        Call call = player.Call;
        GameEventBook events = player.Events;
        foreach (ScheduledEventTuning entry in call.Tuning.Server.Events.Schedule)
        {
            TriggerPhase phase = PhaseOf(call, entry.Trigger);
            if (TournamentRace.Find(call, entry.Event) is { } tournament)
            {
                tournament.Advance(player, events, phase, mayJoin: player.Level >= entry.FromLevel);
            }
            else if (!phase.IsActive)
            {
                events.Close(entry.Event);
            }
            else if (player.Level >= entry.FromLevel)
            {
                events.Open(entry.Event, phase.Start);
            }
        }

        GreatVillage.Promise(player, events);
    }

    /// <summary>Where a time trigger stands now.</summary>
    public static TriggerPhase PhaseOf(Call call, string trigger) =>
        call.Tuning.Settings<Triggers>().timeTriggers.First(known => known.Id == trigger).PhaseAt(call.Now);
}
