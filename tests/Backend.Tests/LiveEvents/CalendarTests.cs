/*
 * Checks the daily calendar against a running test server. Profile loads on different days fill a
 * short marathon of seven days and a long one of thirty, and GetMarathonRewardRequest pays out
 * what has gathered in both. The tests move the server's clock themselves and read the stored
 * calendar through Look, which takes no step by itself. A day counts when the profile is loaded on
 * it, so each load has to come before the clock moves on.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend.Tests.LiveEvents;

public sealed class CalendarTests
{
    [Fact]
    public async Task The_calendar_opens_with_the_second_village_and_steps_on_each_day_played()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join();
        await server.Change(player, _ => { });
        Assert.False((await Look(player)).Enabled);
        await server.Change(player, state => state.State.Village = VillageState.Empty(1));

        // Two loads on the same day must give one reward, which the single entry in first proves.
        await player.Get("guest/profile/load");
        await player.Get("guest/profile/load");
        var first = await Look(player);
        server.Time.Advance(TimeSpan.FromHours(11.9));
        await player.Get("guest/profile/load");
        var sameDay = await Look(player);
        // Five days pass with one load at their end, so the calendar goes from its first day to
        // its second: missed days are neither paid nor skipped over.
        server.Time.Advance(TimeSpan.FromDays(5));
        await player.Get("guest/profile/load");
        var later = await Look(player);

        Assert.True(first.Enabled);
        Assert.Equal(new DateTimeOffset(2026, 5, 5, 0, 0, 0, TimeSpan.Zero), first.TimeOfNextUpdate);
        Assert.Equal("Calendar1Day1", Assert.Single(first.ShortMarathon.Rewards).Id);
        Assert.Equal(ProtocolJson.Write(first), ProtocolJson.Write(sameDay));
        Assert.Equal(["Calendar1Day1", "Calendar1Day2"], later.ShortMarathon.Rewards.Select(reward => reward.Id));
        Assert.Equal(2, later.LongMarathon.Progress);
    }

    [Fact]
    public async Task Every_day_is_paid_once_and_weeks_and_months_begin_anew()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join(village: 1);
        for (int day = 0; day < 31; day++)
        {
            await player.Get("guest/profile/load");
            server.Time.Advance(TimeSpan.FromDays(1));
        }

        var calendar = await Look(player);
        var before = await player.Balances();
        Assert.True((await player.Ask(new GetMarathonRewardRequest()))!.success);
        var after = await player.Balances();
        Assert.False((await player.Ask(new GetMarathonRewardRequest()))!.success);

        // Cycles count from 0. The 31 days are four full weeks and three days, hence cycle 4 of
        // the short marathon. The long one begins anew after 30 days, so the last day is progress
        // 1 of cycle 1. Rewards of finished cycles stay in the list until they are collected.
        Assert.Equal((4, 31), (calendar.ShortMarathon.Cycle, calendar.ShortMarathon.Rewards.Count));
        Assert.Equal((1, 1, 4), (calendar.LongMarathon.Cycle, calendar.LongMarathon.Progress, calendar.LongMarathon.Rewards.Count));
        Assert.Equal(Enumerable.Range(0, 31).Select(day => day % 7), calendar.ShortMarathon.Rewards.Select(reward => reward.Day));
        Assert.Equal([6, 13, 20, 29], calendar.LongMarathon.Rewards.Select(reward => reward.Day));
        Assert.True(after.coins > before.coins + (4 * 2_000_000));
        Assert.Equal(after, await player.Balances());
        Assert.All((await Look(player)).ShortMarathon.Rewards, reward => Assert.True(reward.Collected));
    }

    [Fact]
    public async Task A_present_that_no_longer_exists_keeps_nobody_from_the_others()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // The unknown id comes first on purpose: if it broke off the payment, the known reward
        // behind it would stay unpaid.
        CollectableMarathonRewardModel[] waiting = [new() { Id = "CalendarOfLastYear" }, new() { Day = 1, Id = "Calendar1Day1" }];
        await server.Change(player, state =>
            state.Call.Documents.Set($"marathons/{player.Uid}", new MarathonModel { ShortMarathon = new() { Rewards = waiting } }));
        var before = await player.Balances();

        Assert.True((await player.Ask(new GetMarathonRewardRequest()))!.success);

        Assert.True((await player.Balances()).coins > before.coins);
        Assert.All((await Look(player)).ShortMarathon.Rewards, reward => Assert.True(reward.Collected));
    }

    private static async Task<MarathonModel> Look(TestPlayer player) => (await player.Look<MarathonModel>("marathons"))!;
}
