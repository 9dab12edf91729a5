using HoardQuest.Backend.Calls;
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Monetisation;
using HoardQuest.Backend.Village;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Players;

/// <summary>Gives the players who call what time has brought them: energy, a new day of the calendar, events, visitors.</summary>
internal static class PlayerClock
{
    // Hardly anybody is away for longer. But a computer with a flat battery starts in another century, until its clock is set.
    private static readonly TimeSpan LongestAbsence = TimeSpan.FromDays(100);

    public static void Add(CallMap calls) => calls.BeforeEachCall(Advance);

    private static void Advance(Call call)
    {
        if (Player.Find(call) is not { } player)
        {
            return;
        }

        bool hasLeapt = FollowLeap(player);
        EventSchedule.Advance(player);
        new OfferBook(player).Open();
        if (hasLeapt | player.RestoreEnergy() | Calendar.Advance(player) | ShortenWaits(player) | Absence.EndLong(player))
        {
            player.Save();
        }
    }

    // When the clock leaps, no time has really passed: rivals, visitors and offers go on from where they were.
    private static bool FollowLeap(Player player)
    {
        var leap = player.Call.Now - player.State.SeenAt;
        if (leap.Duration() <= LongestAbsence)
        {
            return false;
        }

        player.State.Began += leap;
        player.State.SeenAt = player.Call.Now;
        new OfferBook(player).Move(leap);
        return true;
    }

    // Free turns, chests and meals come back after their pause at the latest, even if the clock was set back.
    private static bool ShortenWaits(Player player)
    {
        var state = player.State;
        long latestTurn = player.Call.NowMilliseconds + player.Settings<WheelSettings>().freeSpinCooldownInMilliseconds;
        long latestChest = player.Call.NowMilliseconds + (player.Settings<CampaignSettings>().chestCoolDown * 1000L);
        int[] lateChests = [.. state.Campaign.ChestsAt.Where(chest => chest.Value > latestChest).Select(static chest => chest.Key)];
        if (state.Began <= player.Call.Now
            && state.Pets.FedForFreeAt <= player.Call.Now
            && state.FreeWheelTurnAt <= latestTurn
            && lateChests.Length == 0)
        {
            return false;
        }

        Array.ForEach(lateChests, quad => state.Campaign.ChestsAt[quad] = latestChest);
        state.FreeWheelTurnAt = Math.Min(state.FreeWheelTurnAt, latestTurn);
        state.Pets.FedForFreeAt = Earlier(state.Pets.FedForFreeAt, player.Call.Now);
        // The days until the first offers are counted from here, and so is the rivals' fame.
        state.Began = Earlier(state.Began, player.Call.Now);
        return true;
    }

    private static DateTimeOffset Earlier(DateTimeOffset time, DateTimeOffset other) => time < other ? time : other;
}
