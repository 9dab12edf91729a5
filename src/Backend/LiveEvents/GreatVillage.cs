using HoardQuest.Backend.Players;

namespace HoardQuest.Backend.LiveEvents;

/// <summary>Promises a player who has come far a present for the next village, once.</summary>
internal static class GreatVillage
{
    public const string RewardId = "GreatVillageReward";
    public const string EventId = "GreatVillageEvent";

    public static void Promise(Player player)
    {
        var events = player.Events;
        if (player.Level >= player.Call.Tuning.Server.Events.GreatVillageLevel && (!events.Knows(EventId) || events.IsOutOfSight(EventId)))
        {
            events.Open(EventId, player.Call.Now);
        }
    }

    /// <summary>Keeps the promise, now that the player moves on.</summary>
    /// <returns>Whether there was one.</returns>
    public static bool Keep(Player player)
    {
        bool isDue = player.Events.Close(EventId);
        player.State.Gifts.GreatVillageIsDue |= isDue;
        return isDue;
    }
}
