using HoardQuest.Backend.Players;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.LiveEvents;

/// <summary>The calendar of daily rewards: one step on each day played, for a week and a month that both begin anew.</summary>
internal static class Calendar
{
    private const int Week = 7;
    private const int Month = 30;

    /// <summary>Reaches the next day, if the player hasn't played today yet.</summary>
    /// <returns>Whether anything has changed.</returns>
    public static bool Advance(Player player)
    {
        var call = player.Call;
        var day = TimeSpan.FromHours(call.Tuning.Server.Calendar.DayHours);
        var left = player.State.CalendarDayAt - call.Now;
        // More than one day is left if the clock was set back by some hours, to a day that the player has already had.
        if (player.Level < call.Tuning.Server.Calendar.FromLevel || (left > TimeSpan.Zero && left <= 2 * day))
        {
            return false;
        }

        player.State.CalendarDayAt = new DateTimeOffset(call.Now.UtcTicks - (call.Now.UtcTicks % day.Ticks), TimeSpan.Zero) + day;
        var calendar = Read(player);
        if (left > TimeSpan.Zero)
        {
            // The clock had run far ahead and was set right. The rewards stay, and the next day comes without waiting for the old date.
            Write(player, calendar with { TimeOfNextUpdate = player.State.CalendarDayAt });
            return true;
        }

        var settings = call.Tuning.Settings<MarathonSettings>();
        Write(player, new()
        {
            Enabled = true,
            TimeOfNextUpdate = player.State.CalendarDayAt,
            ShortMarathon = Advance(calendar.ShortMarathon, settings.ShortMarathon.Levels[player.Level], call.Now),
            LongMarathon = Advance(calendar.LongMarathon, settings.LongMarathon.Levels[player.Level], call.Now),
        });
        return true;
    }

    /// <summary>Pays every day that was reached and not collected yet.</summary>
    /// <returns>Whether there was one.</returns>
    public static bool Collect(Player player)
    {
        var calendar = Read(player);
        CollectableMarathonRewardModel[] due =
            [.. calendar.ShortMarathon.Rewards.Concat(calendar.LongMarathon.Rewards).Where(reward => !reward.Collected)];
        foreach (var reward in due)
        {
            RewardBook.Pay(player, reward.Id);
        }

        Write(player, calendar with
        {
            ShortMarathon = calendar.ShortMarathon with { Rewards = Collected(calendar.ShortMarathon.Rewards) },
            LongMarathon = calendar.LongMarathon with { Rewards = Collected(calendar.LongMarathon.Rewards) },
        });
        return due.Length > 0;
    }

    private static ShortMarathonModel Advance(ShortMarathonModel week, ShortMarathonLevelSettings settings, DateTimeOffset now)
    {
        int day = week.Rewards.Count(reward => reward.Cycle == week.Cycle);
        if (day == Week)
        {
            (week, day) = (week with { Cycle = week.Cycle + 1 }, 0);
        }

        return week with
        {
            LastCheckUp = now,
            BeginDate = day == 0 ? now : week.BeginDate,
            Rewards = Reach(week, day, settings.DaysRewardListId[day]),
        };
    }

    private static LongMarathonModel Advance(LongMarathonModel month, LongMarathonLevelSettings settings, DateTimeOffset now)
    {
        if (month.Progress == Month)
        {
            month = month with { Cycle = month.Cycle + 1, Progress = 0 };
        }

        string? reward = settings.DayRewards.GetValueOrDefault($"{month.Progress}");
        return month with
        {
            LastCheckUp = now,
            Progress = month.Progress + 1,
            Rewards = reward is null ? month.Rewards : Reach(month, month.Progress, reward),
        };
    }

    // Of earlier runs only what still waits for the player is of interest.
    private static IReadOnlyList<CollectableMarathonRewardModel> Reach(CommonMarathonModel calendar, int day, string rewardId) =>
    [
        .. calendar.Rewards.Where(reward => reward.Cycle == calendar.Cycle || !reward.Collected),
        new() { Cycle = calendar.Cycle, Day = day, Id = rewardId },
    ];

    private static IReadOnlyList<CollectableMarathonRewardModel> Collected(IReadOnlyList<CollectableMarathonRewardModel> rewards) =>
        [.. rewards.Select(reward => reward with { Collected = true })];

    private static MarathonModel Read(Player player) =>
        player.Call.Documents.Find<MarathonModel>(MarathonModel.PathOf(player.Uid)) ?? new();

    private static void Write(Player player, MarathonModel calendar) =>
        player.Call.Documents.Set(MarathonModel.PathOf(player.Uid), calendar);
}
