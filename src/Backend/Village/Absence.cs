using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Village;

/// <summary>What rivals have done to a village while its player was away. It is worked out when the player comes back.</summary>
internal static class Absence
{
    // After a shorter pause, visitors only come at the game's next start.
    private static readonly TimeSpan LongPause = TimeSpan.FromHours(1);

    /// <summary>
    /// Ends the absence of a player who calls for the first time in an hour or more, whatever the call is. A player whose game was open
    /// wasn't away.
    /// </summary>
    /// <returns>Whether the player was away for so long.</returns>
    public static bool EndLong(Player player)
    {
        var latest = player.State.SeenAt + LongPause;
        if (player.Call.Now < latest || player.Call.Services.Streams.IsOpenSince(player.Uid, latest))
        {
            return false;
        }

        End(player);
        player.State.SeenAt = player.Call.Now;
        return true;
    }

    public static void End(Player player)
    {
        var rules = player.Call.Tuning.Server.Absence;
        var left = player.State.SeenAt;
        if (left >= player.Call.Now || player.Level < rules.FromLevel)
        {
            return;
        }

        var village = player.State.Village;
        IEnumerable<(DateTimeOffset Time, bool IsRaid)> visits =
        [
            .. DrawTimes(player.Call, left, rules.HoursPerAttack, rules.MaxAttacks).Select(time => (time, false)),
            .. DrawTimes(player.Call, left, rules.HoursPerRaid, rules.MaxRaids).Select(time => (time, true)),
        ];
        foreach ((var time, bool isRaid) in visits.Order())
        {
            if (isRaid)
            {
                Raid(player, time);
            }
            else
            {
                Attack(player, village, time);
            }
        }
    }

    private static IEnumerable<DateTimeOffset> DrawTimes(Call call, DateTimeOffset left, int hoursEach, int most)
    {
        var away = call.Now - left;
        int count = (int)Math.Min(most, (away.TotalHours / hoursEach) + call.Random.NextDouble());
        return Enumerable.Range(0, count).Select(_ => left + (away * call.Random.NextDouble()));
    }

    private static void Attack(Player player, VillageState left, DateTimeOffset time)
    {
        if (Visits.GuardOf(player, time) is var guard and not Guard.None)
        {
            player.State.Shields -= guard == Guard.Shield ? 1 : 0;
            Tell(player, InteractionType.AttackFailed, time);
            return;
        }

        var building = player.Call.Random.GetItems(Enum.GetValues<HouseBonus>(), 1)[0];
        var village = player.State.Village;
        // A building that broke during this absence isn't struck again. Only one that the player left broken loses stages.
        if (village[building].Stage > 0 && (left[building].IsBroken || !village[building].IsBroken))
        {
            player.State.Village = village.With(building, Visits.Strike(village[building]));
            Tell(player, InteractionType.AttackSuccessful, time);
        }
    }

    private static void Raid(Player player, DateTimeOffset time)
    {
        if (Visits.Rob(player))
        {
            Tell(player, InteractionType.Raid, time);
        }
    }

    private static void Tell(Player player, InteractionType type, DateTimeOffset time)
    {
        var bots = player.Call.Tuning.Server.Bots;
        var rival = Rival.Of(bots[player.Call.Random.Next(bots.Count)]);
        Visits.Tell(player, new NewsState(type, rival.Name, rival.Avatar, time));
    }
}
