/*
 * Drives duels through a test server and checks what a round does to castles, coins, turns and the
 * end of the game. A test gets its duelists from Begin, BeginLesson or a bare search, sends ready,
 * throw and check calls, and then reads the room document that both sides share. Begin and
 * BeginLesson bring a duel as far as round 1, and Play runs a list of chosen faces through
 * alternating rounds. Deadlines pass when a test advances the server's clock, so the order of
 * Advance and the calls around it matters. Where chance or a long game would be in the way, a test
 * writes the room itself.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.Monetisation;

namespace HoardQuest.Backend.Tests.Duel;

public sealed class DuelRoundTests
{
    private static readonly TimeSpan Round = TimeSpan.FromSeconds(10);
    /// <summary>
    /// Round 1 lasts four seconds longer than the later ones, so a test that lets it run out has to
    /// advance by this value and not by Round.
    /// </summary>
    private static readonly TimeSpan FirstRound = TimeSpan.FromSeconds(14);

    [Fact]
    public async Task The_next_round_begins_once_the_dice_have_fallen()
    {
        await using var server = await TestServer.Start();
        (var first, var second) = await Begin(server);
        // Asking for round 2 early changes nothing: the first player has not thrown, so the room
        // stays in round 1.
        Assert.Equal(1, (await second.Ready(2)).round);
        Assert.Null(await second.Ask(new DuelDiceRequest(second.Room)));
        // The server refuses to move a rival who is a real player; otherwise one side could throw
        // for the other.
        Assert.Null(await second.Ask(new DuelMoveBotRequest(second.Room)));

        var thrown = await first.Throw();
        Assert.NotEqual(DiceResult.WaitingToDice, first.In(thrown).result);
        // One throw uses up the turn, even though round 2 has not been opened yet.
        Assert.Null(await first.Ask(new DuelDiceRequest(first.Room)));

        var next = await second.Ready(2);
        Assert.Equal((2, second.Uid), (next.round, next.activePlayerUid));
        Assert.All(next.players, side => Assert.Equal(DiceResult.WaitingToDice, side.result));
        // The deadline is counted from the moment round 2 opens. Exact equality works because no
        // test step moves the clock in between.
        Assert.Equal(server.Time.GetUtcNow() + Round, next.roundEndTimestamp);
        // The second player has already opened round 2, so the same request from the first one
        // must find it and not move on to round 3.
        Assert.Equal(2, (await first.Ready(2)).round);
    }

    /// <summary>
    /// Faces at even places are the player's and those at odd places the rival's. Catapults take
    /// 50, Rider 35 and Warrior 20. In the row with three faces Warrior leaves 80 and Lamp heals
    /// 10, which gives 90 and no coins; at full health Lamp pays 0.02 instead. In the row with
    /// four, Gates stop the Catapults and are used up, so the later Warrior leaves 80. A second
    /// Gates while the first still stands pays 0.02.
    /// </summary>
    [Theory]
    [InlineData(new[] { DiceResult.Catapults }, 100, 50, 0)]
    [InlineData(new[] { DiceResult.Rider }, 100, 65, 0)]
    [InlineData(new[] { DiceResult.Warrior }, 100, 80, 0)]
    [InlineData(new[] { DiceResult.Money }, 100, 100, 0.05)]
    [InlineData(new[] { DiceResult.Nothing }, 100, 100, 0.01)]
    [InlineData(new[] { DiceResult.Lamp }, 100, 100, 0.02)]
    [InlineData(new[] { DiceResult.Money, DiceResult.Warrior, DiceResult.Lamp }, 90, 100, 0.05)]
    [InlineData(new[] { DiceResult.Gates, DiceResult.Catapults, DiceResult.Rider, DiceResult.Warrior }, 80, 65, 0)]
    [InlineData(new[] { DiceResult.Gates, DiceResult.Nothing, DiceResult.Gates }, 100, 100, 0.02)]
    public async Task Each_face_does_its_own(DiceResult[] faces, int own, int others, double paid)
    {
        await using var server = await TestServer.Start();
        var player = await BeginLesson(server);
        var before = await player.Balances();

        var room = await Play(player, faces);

        Assert.Equal((own, others), (room.players[0].hp, room.players[1].hp));
        var after = await player.Balances();
        // The pay is a share of the town hall's cost, cut down to whole coins by the cast.
        Assert.Equal((long)(paid * room.players[0].townHallCost), after.coins - before.coins);
        // The room carries its own copy of the player's coins, which has to follow the real
        // balance.
        Assert.Equal(after.coins, room.players[0].coins);
    }

    [Fact]
    public async Task A_fallen_castle_ends_the_duel_and_the_lesson_pays_once()
    {
        await using var server = await TestServer.Start();
        var player = await BeginLesson(server);
        // Sets the count of finished duels to a known start, so that the check for 1 further down
        // means exactly one more.
        await player.Change(state => state.State.Counts.Duels = 0);
        var before = await player.Balances();
        var bot = (await player.Look()).players[1];

        // Two Catapults take 50 each and bring the rival from 100 to 0. His Nothing in between
        // earns him a hundredth of his town hall's cost, which is why his coins are read
        // beforehand.
        var room = await Play(player, [DiceResult.Catapults, DiceResult.Nothing, DiceResult.Catapults]);

        Assert.Equal((true, player.Uid, 0), (room.sessionEnd, room.winnerUid, room.players[1].hp));
        Assert.Equal(bot.coins + (bot.townHallCost / 100), room.players[1].coins);
        Assert.Equal(before.coins + 2_000_000, (await player.Balances()).coins);
        // The room must still be in round 3: a duel that has ended opens no round 4.
        Assert.Equal(4, (await player.Ready(4)).round + 1);
        Assert.Null(await player.Ask(new DuelDiceRequest(player.Room)));

        var again = await player.SearchAgain(isGuided: true);
        await again.Change(state => Assert.Equal(1, state.State.Counts.Duels));
        // Two Money throws would show up in the balance, but this second lesson is left unfinished
        // by starting the game again, and the balance must still be the one after the first
        // lesson.
        await Play(again, [DiceResult.Money, DiceResult.Nothing, DiceResult.Money]);
        await again.StartGameAgain();
        Assert.Equal(before.coins + 2_000_000, (await player.Balances()).coins);
    }

    [Fact]
    public async Task Only_a_lesson_names_its_throws()
    {
        await using var server = await TestServer.Start();
        (var first, var second) = await Begin(server);
        List<DiceResult> faces = [];
        // The first player throws in the odd rounds 1, 3, 5 and 7, asking for Catapults each time.
        // The loop stops sooner if a castle falls.
        for (int round = 1; round < 9 && !(await first.Look()).sessionEnd; round += 2)
        {
            faces.Add((await first.Ask(new DuelDiceRequest(first.Room, DiceResult.Catapults)))!.Result);
            await second.Ready(round + 1);
            // Ask and not Throw, since the first player's throw may just have ended the duel. The
            // answer is then null, which Throw would report as a failure.
            await second.Ask(new DuelDiceRequest(second.Room));
            await first.Ready(round + 2);
        }

        // If the server obeyed the wish in an ordinary duel, both counts would be equal.
        Assert.NotEqual(faces.Count, faces.Count(face => face == DiceResult.Catapults));
    }

    [Fact]
    public async Task Who_lets_his_time_run_out_twice_has_left()
    {
        await using var server = await TestServer.Start();
        (var first, var second) = await Begin(server);
        // A check before the deadline must not end the round; it leaves the player waiting to
        // throw.
        Assert.Equal(DiceResult.WaitingToDice, first.In(await second.Check(1)).result);
        server.Time.Advance(FirstRound);

        // A real player who misses his time gets no throw made for him. The round is marked as not
        // thrown and the duel goes on.
        Assert.Equal(DiceResult.NotDiced, first.In(await second.Check(1)).result);
        await second.Ready(2);
        await second.Throw(null);
        await second.Ready(3);
        // Round 3 is the first player's second turn and has the shorter time. Missing it as well
        // hands the duel to the rival.
        server.Time.Advance(Round);
        var end = await second.Check(3);

        Assert.Equal((true, second.Uid), (end.sessionEnd, end.winnerUid));
    }

    [Fact]
    public async Task Nobody_loses_his_first_turn_while_he_still_searches()
    {
        await using var server = await TestServer.Start();
        (var first, var second) = await Duelist.SearchTogether(server);
        await second.Ready(1);
        // Fourteen seconds after the search began, the eight seconds of searching and the fourteen
        // of the first round, 22 together, are not yet over. The first player therefore keeps his
        // turn.
        server.Time.Advance(FirstRound);

        var searching = first.In(await second.Check(1));

        Assert.Equal((false, DiceResult.WaitingToDice), (searching.isBot, searching.result));
    }

    [Fact]
    public async Task Who_never_comes_keeps_his_token_and_the_server_plays_for_him()
    {
        await using var server = await TestServer.Start();
        (var first, var second) = await Duelist.SearchTogether(server);
        // Here the search time passes before the second player reports ready, so 22 seconds have
        // gone by at the check and the absent player is replaced.
        server.Time.Advance(TimeSpan.FromSeconds(8));
        await second.Ready(0);
        await second.Ready(1);
        server.Time.Advance(FirstRound);

        var room = await second.Check(1);

        Assert.True(first.In(room).isBot);
        // The server has thrown for him, so the result is a face and not NotDiced. InRange
        // compares the enum's numbers and thus depends on the order in which the faces are
        // declared.
        Assert.InRange(first.In(room).result, DiceResult.Catapults, DiceResult.Nothing);
        Assert.Equal(Duelist.Tokens, (await first.Balances()).duelTokens);
        // Once the server has taken over his side, the player who comes late gets no answer.
        Assert.Null(await first.Ask(new DuelReadyRequest(first.Room, 0)));
    }

    [Fact]
    public async Task Time_ends_the_round_of_the_server_with_a_throw_too()
    {
        await using var server = await TestServer.Start();
        var player = await Duelist.Search(server);
        await player.Ready(1);
        await player.Throw();
        await player.Ready(2);
        // Nobody sends the request that moves the server's side. The deadline alone has to bring
        // its throw, where a real player would get NotDiced.
        server.Time.Advance(Round);

        Assert.InRange((await player.Check(2)).players[1].result, DiceResult.Catapults, DiceResult.Nothing);
    }

    [Fact]
    public async Task A_lesson_that_stood_still_has_as_much_time_left_as_before()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(1));
        var player = await BeginLesson(server);
        server.Time.Advance(TimeSpan.FromHours(9));
        // The reported pause is added to the duel's time. Without it, nine hours would put the
        // duel past its end and the next throw would decide it.
        await player.Resume(TimeSpan.FromHours(9));

        Assert.False((await player.Throw(DiceResult.Money)).sessionEnd);
    }

    [Theory]
    [InlineData(100, 99, 0)]
    [InlineData(50, 99, 1)]
    [InlineData(70, 70, -1)]
    public async Task After_its_time_the_next_throw_decides_by_strength(int own, int others, int winner)
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(1));
        var player = await BeginLesson(server);
        // The strengths are written straight into the room, because no short row of throws leads
        // to pairs such as 100 and 99.
        await player.Change(state =>
        {
            var room = state.Call.Documents.Get<DuelRoom>($"duels/{player.Room}");
            state.Call.Documents.Set(
                $"duels/{player.Room}",
                room with { players = [room.players[0] with { hp = own }, room.players[1] with { hp = others }] });
        });
        server.Time.Advance(TimeSpan.FromMinutes(5));

        // Money harms neither castle, so the strengths set above are the ones that are compared.
        var end = await player.Throw(DiceResult.Money);

        // The index -1 stands for a draw, in which the duel ends without a winner.
        Assert.Equal((true, winner < 0 ? "" : end.players[winner].userId), (end.sessionEnd, end.winnerUid));
    }

    [Fact]
    public async Task Leaving_loses_and_the_winner_gets_the_prize_and_one_ad()
    {
        await using var server = await TestServer.Start();
        (var first, var second) = await Begin(server);
        // The prize is otherwise drawn from several kinds; a fixed one lets the test expect
        // exactly 25 energy.
        await first.Change(state => SetPrize(state, first.Room, DuelReward.Energy));
        long energy = (await second.Balances()).energy;

        // Starting the game anew in the middle of a duel counts as leaving it, and the token stays
        // spent.
        await first.StartGameAgain();

        var end = await second.Look();
        Assert.Equal((true, second.Uid), (end.sessionEnd, end.winnerUid));
        Assert.Equal(energy + 25, (await second.Balances()).energy);
        Assert.Equal(Duelist.Tokens - 1, (await first.Balances()).duelTokens);
        Assert.False(await IsRefused(second));
        // The winner's first ad brings 30 energy. His second request and the loser's are refused,
        // so the sum below contains the 30 once.
        Assert.True(await IsRefused(second));
        Assert.True(await IsRefused(first));
        Assert.Equal(energy + 25 + 30, (await second.Balances()).energy);

        // The room may go once both players have moved on to another search. SearchAgain returns a
        // new Duelist, so first still points to the old room when it looks for leftovers.
        await first.SearchAgain();
        await second.SearchAgain();
        await first.AssertCleared();

        static async Task<bool> IsRefused(Duelist player) => (await player.Ask(new DuelRewardForAdsRequest(player.Room)))!.refused;
    }

    [Fact]
    public async Task A_repair_costs_coins_and_only_a_damaged_castle_needs_it()
    {
        await using var server = await TestServer.Start();
        var player = await Duelist.Search(server);
        await player.Ready(1);
        long coins = (await player.Balances()).coins;
        // At full health the repair is refused, before the test has given the player any extra
        // coins.
        Assert.False((await player.Ask(new DuelCastleRepairRequest(player.Room)))!.success);
        await player.Change(state =>
        {
            var room = state.Call.Documents.Get<DuelRoom>($"duels/{player.Room}");
            state.Call.Documents.Set($"duels/{player.Room}", room with { players = [room.players[0] with { hp = 50 }, room.players[1]] });
            state.AddCoins(room.players[0].townHallCost);
        });

        var repaired = (await player.Ask(new DuelCastleRepairRequest(player.Room)))!;

        var after = await player.Look();
        Assert.Equal((true, 65), (repaired.success, after.players[0].hp));
        // The player was given one full town hall cost and the repair takes a tenth of it: with a
        // cost of 1000, 900 of them remain. It restores 15 points, from 50 to 65.
        Assert.Equal(coins + (after.players[0].townHallCost * 9 / 10), repaired.coinsLeft);
        Assert.Equal(repaired.coinsLeft, after.players[0].coins);
        // The castle still stands at 65 and could be repaired, so the refusal below comes from the
        // empty purse.
        await player.Change(state => state.TakeCoins(state.Coins));
        Assert.False((await player.Ask(new DuelCastleRepairRequest(player.Room)))!.success);
    }

    private static void SetPrize(Player state, string room, DuelReward prize) => state.Call.Documents.Set(
        $"duels/{room}",
        state.Call.Documents.Get<DuelRoom>($"duels/{room}") with { duelGameRewards = [prize] });

    private static async Task<(Duelist First, Duelist Second)> Begin(TestServer server)
    {
        (var first, var second) = await Duelist.SearchTogether(server);
        // Lets the search time run out before either side reports ready. Round 0 is the entry of
        // both players and round 1 the first turn, which belongs to the one who searched first.
        server.Time.Advance(TimeSpan.FromSeconds(8));
        await second.Ready(0);
        await first.Ready(0);
        await first.Ready(1);
        return (first, second);
    }

    private static async Task<Duelist> BeginLesson(TestServer server)
    {
        var player = await Duelist.Search(server, isGuided: true);
        await player.Ready(0);
        await player.Ready(1);
        return player;
    }

    /// <summary>Plays a lesson's throws in turn, the player first.</summary>
    private static async Task<DuelRoom> Play(Duelist player, DiceResult[] faces)
    {
        // Counts from 0 while rounds count from 1, so the face at place 0 is thrown in round 1 by
        // the player and the one at place 1 in round 2 by the rival.
        for (int throws = 0; throws < faces.Length; throws++)
        {
            await player.Ready(throws + 1);
            if (throws % 2 == 0)
            {
                await player.Throw(faces[throws]);
            }
            else
            {
                // The server's side moves on request, and a lesson lets the request name the face.
                await player.Ask(new DuelMoveBotRequest(player.Room, faces[throws]));
            }
        }

        return await player.Look();
    }
}
