/*
 * Follows a weekend tournament from the first chips to the prizes: how it ranks players and
 * rivals, pays places, and copes with changed tuning, a moving clock, linked accounts and
 * thousands of entries. Collect hands in chips for the tournament, Standing reads its ranking and
 * Prizes lists the places that wait to be claimed. Nearly all of it hangs on the clock: 4.5 days
 * after the start a tournament is on, and 7 days later the next one is. Collect with 0 chips
 * merely lets the server handle the player at the new time.
 */
using System.Diagnostics;
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Storage;
using HoardQuest.Backend.Tests.Accounts;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.Tests.LiveEvents;

/// <summary>
/// For three days everybody's chips count against each other. The server's clock begins on a Monday, a tournament on each Friday.
/// </summary>
public sealed class TournamentTests
{
    private const string Race = "PowerTournamentGameEvent";
    /// <summary>
    /// Holds one document for each participant, with the player's uid as its id, so a place can be
    /// traced to its player.
    /// </summary>
    private const string Ranking = "tournaments/PowerTournament/rating";

    [Fact]
    public async Task A_tournament_that_is_cancelled_pays_the_places_at_once()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join(village: 6);
        server.Time.Advance(TimeSpan.FromDays(4.5));
        await Collect(server, player, 0);
        await Collect(server, player, 5000);

        using ChangedTuning tuning = new();
        // Entry 3 of the schedule is the tournament. It is taken out while still running, and the
        // next profile load must already bring the prize for place 1.
        tuning.Change("server", "events/schedule/3", null);
        server.TuningFolder = tuning.Folder;
        await server.Restart();
        await player.Get("guest/profile/load");

        Assert.Contains("PowerTournamentPlace1", (await player.Look<Dictionary<string, RewardRecord>>("rewards"))!.Keys);
    }

    [Fact]
    public async Task Players_of_a_tournament_that_is_made_longer_are_told_its_new_end()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join(village: 6);
        server.Time.Advance(TimeSpan.FromDays(4.5));
        await Collect(server, player, 0);

        using ChangedTuning tuning = new();
        // Two settings have to agree: the trigger's intervals and the event's LifeTime, both five
        // days. The intervals, 5 + 2, still add up to a week, so the rhythm of the tournaments
        // stays the same.
        tuning.Change("triggers", "timeTriggers/3/Intervals", """["5:00:00:00", "2:00:00:00"]""");
        tuning.Change("events", "gameEvents/3/LifeTime", "\"5:00:00:00\"");
        server.TuningFolder = tuning.Folder;
        await server.Restart();

        await server.Change(player, static state =>
        {
            // The record was stored while the tournament still lasted three days, so the restarted
            // server has to correct it.
            var record = state.Call.Documents.Get<TournamentRecord>("tournaments/PowerTournament");
            Assert.Equal(TimeSpan.FromDays(5), record.EstimatedFinishTime - record.StartTime);
        });
    }

    [Fact]
    public async Task Places_are_as_the_chips_say_and_each_prize_is_paid_once()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        TestPlayer first = await server.Join(village: 6), second = await server.Join(village: 6), idle = await server.Join(village: 6);
        server.Time.Advance(TimeSpan.FromDays(4.5));
        await Collect(server, idle, 0);
        await Collect(server, first, 5000);
        await Collect(server, second, 4000);
        var early = await Standing(server, first);
        server.Time.Advance(TimeSpan.FromDays(2));
        await Collect(server, idle, 0);
        var late = await Standing(server, first);

        // The two players lead a ranking of 31. All those behind them have gained chips in two
        // days, which the idle player with his 0 could not, so the other 29 are rivals and he is
        // not ranked. Zip compares place with place, not rival with rival.
        Assert.Equal([5000L, 4000L], late.Take(2).Select(static entry => entry.Document.coins));
        Assert.Equal(31, late.Count);
        Assert.All(late.Skip(2).Zip(early.Skip(2)), static rival => Assert.True(rival.First.Document.coins > rival.Second.Document.coins));

        // The first player comes for the prize three days after the end, the second only during the next tournament.
        server.Time.Advance(TimeSpan.FromDays(3));
        Assert.Equal(["PowerTournamentPlace1"], await Prizes(server, first));
        // Between two tournaments chips count for nothing: the total stays at 5000.
        await Collect(server, first, 100);
        Assert.Equal(5000, (await first.Look<Dictionary<string, GameEventRecord>>("events"))![Race].CollectedChips);
        server.Time.Advance(TimeSpan.FromDays(3));
        Assert.Equal(["PowerTournamentPlace2"], await Prizes(server, second));
        Assert.Empty(await Prizes(server, idle));
        Assert.Equal(["PowerTournamentPlace1"], await Prizes(server, first));
        // The next tournament is on by now, and neither the 5000 nor the 4000 chips of the last
        // one may appear in it.
        Assert.DoesNotContain(await Standing(server, first), static entry => entry.Document.coins >= 4000);
        // With both prizes paid out, nothing may be left behind in the stored results.
        await server.Change(first, static state =>
            Assert.Empty(state.Call.Documents.Query<Dictionary<string, int>>(new DocumentQuery("results"))));
    }

    [Fact]
    public async Task A_clock_that_is_set_back_ends_no_tournament_and_pays_none_twice()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join(village: 6);
        DateTimeOffset begin = new(2026, 5, 8, 0, 0, 0, TimeSpan.Zero), end = begin.AddDays(3);

        // The first and last times lie within the tournament, the two between them before its
        // beginning, one by 26 years. None of these jumps may count as its end.
        foreach (var time in (DateTimeOffset[])[begin.AddHours(1), begin.AddHours(-2), begin.AddYears(-26), begin.AddHours(2)])
        {
            server.Time.AdjustTime(time);
            await Collect(server, player, 2000);
            Assert.Empty(await Prizes(server, player));
        }

        // Four visits brought 2000 chips each, but just the two within the tournament count: 2 *
        // 2000 = 4000.
        Assert.Equal(4000, (await Standing(server, player))[0].Document.coins);
        // The clock passes the end, falls back before it and passes it again. The claim in each
        // round makes sure that a prize already taken is not granted anew, so the counter stays at
        // 1.
        foreach (var time in (DateTimeOffset[])[end.AddHours(1), end.AddHours(-2), end.AddHours(2)])
        {
            server.Time.AdjustTime(time);
            await Collect(server, player, 100);
            await server.Change(player, state => RewardBook.Claim(state, "PowerTournamentPlace1"));
            Assert.Equal(
                1,
                (await player.Look<Dictionary<string, RewardRecord>>("rewards"))!["PowerTournamentPlace1"].RewardReceivedCounter);
        }
    }

    /// <summary>
    /// After 1 day the tournament is still running when the guest moves; after 3 days it is over
    /// but not yet paid to him.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public async Task A_guest_who_moves_into_an_account_keeps_his_place(int daysUntilHeMoves)
    {
        await using var server = await TestServer.StartForDevelopers(TimeSpan.FromDays(100));
        TestPlayer guest = await server.Join(village: 6), rival = await server.Join(village: 6);
        server.Time.Advance(TimeSpan.FromDays(4.5));
        await Collect(server, guest, 5000);
        await Collect(server, rival, 4000);
        server.Time.Advance(TimeSpan.FromDays(daysUntilHeMoves));
        // Lets the server handle the rival at the new time before the guest moves, so that in the
        // second case the move follows a visit made after the end.
        await Collect(server, rival, 0);
        var user = await server.Join(ProviderVisit.Facebook, ProviderVisit.Ann);
        Assert.True((await user.Send(new LinkGuestToCurrentAccountRequest(guest.Token)))!.successful);

        // The place now belongs to the account's uid, and the guest's own uid must not stand
        // beside it.
        Assert.Equal([user.Uid, rival.Uid], (await Standing(server, rival)).Take(2).Select(static entry => entry.Id));
        server.Time.Advance(TimeSpan.FromDays(2));
        Assert.Equal(["PowerTournamentPlace1"], await Prizes(server, user));
        Assert.Equal(["PowerTournamentPlace2"], await Prizes(server, rival));
    }

    [Fact]
    public async Task A_tournament_of_thousands_is_read_quickly_and_leaves_nobody_in_the_next_one()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join(village: 6);
        server.Time.Advance(TimeSpan.FromDays(4.5));
        await Collect(server, player, 0);
        // Writes 11,000 entries with 5000 to 15,999 chips in eleven changes of 1000 each.
        foreach (int[] chips in Enumerable.Range(5000, 11_000).Chunk(1000))
        {
            await Join(server, player, chips);
        }

        // By their names, all have to be looked at.
        var (byCoins, byName) = await server.Booked(player, static state => (TimeToRead(state, "coins"), TimeToRead(state, "name")));
        Assert.InRange(byCoins, TimeSpan.Zero, byName / 10);
        server.Time.Advance(TimeSpan.FromDays(7));
        await Collect(server, player, 0);
        // Each entry written above has at least 5000 chips, so one carried over would show here.
        Assert.DoesNotContain(await Standing(server, player), static entry => entry.Document.coins >= 5000);

        // Takes the shortest of five runs, since the first run and chance delays would blur the
        // comparison. The limit of 100 is the same for both orders, so the difference lies in
        // finding the entries.
        static TimeSpan TimeToRead(Player player, string order) => Enumerable.Range(0, 5).Min(_ =>
        {
            long start = Stopwatch.GetTimestamp();
            player.Call.Documents.QueryStored(new DocumentQuery(Ranking, order, Descending: true, Limit: 100));
            return Stopwatch.GetElapsedTime(start);
        });
    }

    [Fact]
    public async Task Once_a_tournament_is_over_its_ranking_shrinks_to_the_part_that_games_show()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join();
        server.Time.Advance(TimeSpan.FromDays(4.5));
        await Collect(server, player, 0);
        await Join(server, player, [.. Enumerable.Range(5000, 110)]);
        server.Time.Advance(TimeSpan.FromDays(2.5));
        await Collect(server, player, 0);

        var left = await Standing(server, player);
        // No request waits for the shrinking, so the loop moves the clock an hour at a time and
        // gives the server 20 ms of real time to work. It ends once 100 or fewer are left, or
        // after 48 hours, when the check below fails.
        for (int hour = 0; hour < 48 && left.Count > 100; hour++)
        {
            server.Time.Advance(TimeSpan.FromHours(1));
            await Task.Delay(20, TestServer.Cancellation);
            left = await Standing(server, player);
        }

        // Of the 110 entries from 5000 to 5109 the best 100 remain, 5109 down to 5010.
        Assert.Equal(Enumerable.Range(5010, 100).Reverse(), left.Select(static entry => (int)entry.Document.coins));
    }

    /// <summary>Lets a player with each of these numbers of chips take part.</summary>
    private static Task Join(TestServer server, TestPlayer player, int[] chips) =>
        server.Change(player, state => Array.ForEach(chips, number => state.Call.Documents.Set(
            $"{Ranking}/{number}", new TournamentUserRecord { coins = number, name = $"{number}" })));

    /// <summary>
    /// Other events get 0, so no steps of theirs mix in with the tournament.
    /// </summary>
    private static Task Collect(TestServer server, TestPlayer player, long chips) =>
        server.Change(player, state => new GameEventBook(state).AddChips(game => game.Id == Race ? chips : 0));

    /// <summary>
    /// Sets no limit, as the tests also count the entries.
    /// </summary>
    private static Task<IReadOnlyList<Found<TournamentUserRecord>>> Standing(TestServer server, TestPlayer player) =>
        server.Booked(player, static state => state.Call.Documents.Query<TournamentUserRecord>(
            new DocumentQuery(Ranking, "coins", Descending: true)));

    private static async Task<IEnumerable<string>> Prizes(TestServer server, TestPlayer player)
    {
        // The empty change lets the server handle the player, which is when a finished tournament
        // is paid; without it the stored rewards could be out of date.
        await server.Change(player, static _ => { });
        return (await player.Look<Dictionary<string, RewardRecord>>("rewards"))!.Values
            .Where(static reward => reward is { IsIssued: false } && reward.RewardId.Contains("Place"))
            .Select(static reward => reward.RewardId);
    }
}
