using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>Works out from the clock's triggers when a tournament ends.</summary>
public static class TournamentClock
{
    /// <summary>Finds when an event ends. Null unless exactly one time trigger decides it, and that trigger is active now.</summary>
    public static DateTimeOffset? FindEnd(string eventId, Events events, Triggers triggers, DateTimeOffset now)
    {
        HashSet<string> ids = [];
        Collect(events.gameEvents.FirstOrDefault(game => game.Id == eventId)?.TerminateGameEventIds ?? [], events, ids, []);
        TimeTriggerModel[] clocks = [.. triggers.timeTriggers.Where(trigger => ids.Contains(trigger.Id))];
        return clocks is [var clock] && clock.PhaseAt(now) is { IsActive: true } phase && phase.End < DateTimeOffset.MaxValue
            ? phase.End
            : null;
    }

    // An event may be ended by other events. Each is followed only once, since they may refer to each other in a circle.
    private static void Collect(IReadOnlyList<string> references, Events events, HashSet<string> triggers, HashSet<string> seen)
    {
        foreach (string id in references.Where(seen.Add))
        {
            if (events.gameEvents.FirstOrDefault(game => game.Id == id) is { } game)
            {
                Collect(game.TerminateGameEventIds, events, triggers, seen);
            }
            else if (events.offerEvents.FirstOrDefault(offer => offer.Id == id) is { } offer)
            {
                Collect(offer.OpenOfferEventIds, events, triggers, seen);
            }
            else if (events.rewardEvents.FirstOrDefault(reward => reward.Id == id) is { } reward)
            {
                triggers.UnionWith(
                    reward.EventCondition.Select(static condition => condition.StartsWith('!') ? condition[1..] : condition));
            }
            else
            {
                triggers.Add(id);
            }
        }
    }
}
