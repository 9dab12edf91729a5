/*
 * Checks how players are brought together before a duel: who shares a room, when the server steps
 * in as the rival, and what becomes of the token that a search takes. Most tests let one or two
 * Duelists search, move the server's clock up to or past the eight seconds of searching, and then
 * compare the room with what both sides were told. The moment at which someone leaves decides the
 * outcome, so the order of Advance, FindRival, Ready and the exit call is the point of those
 * tests. A few go around the Duelist and work on the player's state directly.
 */
using HoardQuest.Backend.Duel;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Backend.Tests.Duel;

public sealed class DuelSearchTests
{
    /// <summary>
    /// Once this has passed since the first player began, a search without a partner gets a rival
    /// from the server.
    /// </summary>
    private static readonly TimeSpan SearchTime = TimeSpan.FromSeconds(8);

    [Fact]
    public async Task Two_who_search_at_the_same_time_get_each_other()
    {
        await using var server = await TestServer.Start();
        var first = await Duelist.Search(server);
        // The second player arrives after five of the eight seconds and must join the waiting room
        // with its start time and prize unchanged.
        server.Time.Advance(TimeSpan.FromSeconds(5));
        var second = await Duelist.Search(server);

        Assert.Equal(
            (first.Room, first.Joined.startTime, first.Joined.guaranteedReward),
            (second.Room, second.Joined.startTime, second.Joined.guaranteedReward));
        Assert.Equal(Duelist.Tokens - 1, (await second.Balances()).duelTokens);
        // Five and three seconds make up the full search time, counted from the first player's
        // start and not from the second's.
        server.Time.Advance(TimeSpan.FromSeconds(3));
        var room = await second.Look();
        // The order of searching fixes the sides, and the first side also has the first turn.
        Assert.Equal([first.Uid, second.Uid], room.players.Select(side => side.userId));
        Assert.Equal(second.In(room).playerName, (await first.FindRival()).name);
        Assert.Equal(first.In(room).playerName, (await second.FindRival()).name);
        Assert.Equal(first.Uid, (await second.Ready(1)).activePlayerUid);

        // The room already holds two, so a third player has to get another one.
        var third = await Duelist.Search(server);
        Assert.NotEqual(first.Room, third.Room);
    }

    [Fact]
    public async Task Who_finds_nobody_gets_a_rival_at_the_start()
    {
        await using var server = await TestServer.Start();
        var player = await Duelist.Search(server);
        server.Time.Advance(SearchTime);

        var rival = await player.FindRival();

        // The rival's name is given out before the player enters; the room must then show that
        // same name.
        var room = await player.Ready(0);
        Assert.Equal((rival.name, true), (room.players[1].playerName, room.players[1].isBot));
        Assert.NotEmpty(rival.name);
        Assert.Equal(player.Uid, (await player.Ready(1)).activePlayerUid);
    }

    [Fact]
    public async Task A_rival_whom_the_server_plays_never_looks_like_the_player()
    {
        await using var server = await TestServer.Start();
        // A single duel could miss a matching picture by luck, so thirty are tried. Advancing past
        // the search time in each pass keeps the next new player from landing in the previous
        // one's room.
        for (int i = 0; i < 30; i++)
        {
            var player = await Duelist.Search(server);
            server.Time.Advance(SearchTime);
            await player.FindRival();
            var room = await player.Look();
            Assert.NotEqual(room.players[0].avatarUrl, room.players[1].avatarUrl);
        }
    }

    [Fact]
    public async Task One_token_is_enough_for_a_search_and_without_one_there_is_none()
    {
        await using var server = await TestServer.Start();
        // These two join without Duelist.Search, which would give each of them five tokens.
        TestPlayer player = await server.Join(), other = await server.Join();
        await server.Change(player, static state => state.AddDuelTokens(1));

        Assert.NotNull((await player.Get(new JoinToDuelQueueRequest("1").Address)).Body);
        Assert.Null((await other.Get(new JoinToDuelQueueRequest("1").Address)).Body);
        Assert.Equal(0, (await player.Balances()).duelTokens);
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(6, true)]
    public async Task Only_those_who_know_pets_duel_for_what_pets_need(int level, bool knowsPets)
    {
        await using var server = await TestServer.Start();
        await server.Change(await server.Join(), player =>
        {
            player.State.Village = VillageState.Empty(level);
            player.AddDuelTokens(1);
            // Sixty draws make it very likely that a pet prize turns up at level 6, while a single
            // one at level 3 is a failure. ToArray runs all the joins before the prizes are looked
            // at, and a join that returned null would end the test with an exception.
            var prizes = Enumerable.Range(0, 60).Select(_ => DuelSearch.Join(player, isGuided: false)!.guaranteedReward).ToArray();
            Assert.Equal(knowsPets, prizes.Any(static prize => prize is DuelReward.Food or DuelReward.PetExp));
        });
    }

    [Fact]
    public async Task Who_stops_searching_keeps_his_token_and_the_other_one_goes_on()
    {
        await using var server = await TestServer.Start();
        (var first, var second) = await Duelist.SearchTogether(server);

        await first.Ask(new ExitDuelQueueRequest(first.Room));

        Assert.Equal(Duelist.Tokens, (await first.Balances()).duelTokens);
        var third = await Duelist.Search(server);
        // The room outlives the one who opened it. The second player now counts as the longest
        // waiting and gets the first turn.
        Assert.Equal(second.Room, third.Room);
        Assert.Equal(second.Uid, (await third.Ready(1)).activePlayerUid);
    }

    [Fact]
    public async Task Who_leaves_after_he_was_seen_is_played_by_the_server()
    {
        await using var server = await TestServer.Start();
        (var first, var second) = await Duelist.SearchTogether(server);
        server.Time.Advance(SearchTime);
        // From here on the rival's name is known to the second player, so the first one can no
        // longer vanish from the room without being noticed.
        string name = (await second.FindRival()).name;

        await first.Ask(new ExitDuelQueueRequest(first.Room));

        Assert.Equal(Duelist.Tokens, (await first.Balances()).duelTokens);
        var room = await second.Ready(1);
        Assert.Equal((name, true), (first.In(room).playerName, first.In(room).isBot));
        // Round 1 belongs to the side that was left, and its move is now accepted on request,
        // which is refused for a real player.
        Assert.NotNull(await second.Ask(new DuelMoveBotRequest(second.Room)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Who_leaves_a_duel_that_has_begun_early_locks_nobody_in(bool leaverHasBegun)
    {
        await using var server = await TestServer.Start();
        (var first, var second) = await Duelist.SearchTogether(server);
        // No search time has passed. Either the leaver himself or his rival has reported ready,
        // and both cases must end alike.
        await (leaverHasBegun ? first.Ready(1) : second.Ready(0));

        await first.Ask(new ExitDuelQueueRequest(first.Room));

        // The side keeps the leaver's user id although the server plays it; In could not find it
        // otherwise.
        Assert.True(first.In(await second.Look()).isBot);
        Assert.NotEmpty((await second.SearchAgain()).Room);
    }

    [Fact]
    public async Task Who_stops_searching_after_the_rival_has_fled_can_open_the_chest_at_once()
    {
        await using var server = await TestServer.Start();
        (var first, var second) = await Duelist.SearchTogether(server);
        server.Time.Advance(SearchTime);
        await second.Ready(0);
        // The prize is drawn by chance, so a chest is put in its place and the table saved before
        // the rival flees and the prize falls due.
        await first.Change(static player =>
        {
            var table = DuelTable.Find(player)!;
            table.Room = table.Room with { duelGameRewards = [DuelReward.Chest1] };
            table.Save();
        });
        await second.Ask(new DuelExitRequest(second.Room));

        await first.Ask(new ExitDuelQueueRequest(first.Room));

        // Starts as false, so the test also fails if the change below should not run.
        bool isWaiting = false;
        await first.Change(player => isWaiting = RewardBook.IsWaiting(player, RewardBook.RewardOf("chest_1")));
        Assert.True(isWaiting);
    }

    [Fact]
    public async Task Who_closes_the_game_while_searching_has_his_token_when_he_comes_back()
    {
        await using var server = await TestServer.Start();
        var player = await Duelist.Search(server);
        // A minute is far beyond the search time, yet he never reported ready. Coming back
        // therefore returns the token and removes the room, unlike leaving a duel that has begun.
        server.Time.Advance(TimeSpan.FromMinutes(1));

        await player.StartGameAgain();

        Assert.Equal(Duelist.Tokens, (await player.Balances()).duelTokens);
        await player.AssertCleared();
    }
}
