/*
 * Plays whole duels, against the server or between two running games, and checks that the outcomes
 * fit together and that the game shows what the backend has booked. PlayAgainAndAgain is the loop
 * behind the long runs: it hands out a token, searches, plays, compares the outcomes and collects,
 * in this order. The other tests break into a duel by closing a game, starting it again or sending
 * requests past its windows. A second player joins the first game's world, and one DuelGame then
 * drives both.
 */
using HoardQuest.Backend.Duel;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Duel;
using R3;

namespace HoardQuest.Game.Tests.Duel;

public sealed class DuelTests
{
    [Fact]
    public void Duels_with_the_server_end_though_calls_and_documents_are_lost_and_late() => DuelTheServer(duels: 3);

    [Fact]
    public void Two_players_duel_each_other_to_one_end() => DuelEachOther(duels: 2);

    /// <summary>
    /// An explicit test runs only when it is asked for, which keeps the long runs out of the usual
    /// ones.
    /// </summary>
    [Fact(Explicit = true)]
    public void Five_hundred_duels_with_the_server() => DuelTheServer(500);

    [Fact(Explicit = true)]
    public void Two_hundred_duels_of_two_players() => DuelEachOther(200);

    [Fact]
    public void Who_closes_the_game_has_lost_and_keeps_nobody_waiting() => PlayedGame.Play(
        static first =>
        {
            using var second = first.Join(DuelGame.Prepare);
            DuelGame both = new(first, second);
            both.Search(first);
            both.Search(second);
            both.Until(() => DuelGame.ScreenOf(first) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            second.Game.Dispose();
            // The closed game can't be driven any longer, so a new DuelGame plays on with the
            // first one alone.
            DuelGame alone = new(first);

            alone.Play();

            Assert.Equal(DuelGameResult.Win, first.See<DuelResultWindow>()!.Outcome);
            alone.Collect(first);
            AssertBooked(first);

            second.StartAgain();
            second.Enter();
            DuelGame late = new(second);
            // The result is looked for first, and CloseWindow is called only while it is missing.
            // The other way round, the awaited window itself could be closed.
            late.Until(() => second.See<DuelResultWindow>() is not null || late.CloseWindow(second), 60, "he hears of it, too");
            Assert.Equal(DuelGameResult.Lose, second.See<DuelResultWindow>()!.Outcome);
            late.Collect(second);
            // Starts once more after collecting, because a result that has been collected must not
            // be shown again.
            second.StartAgain();
            second.Enter();
            second.Run(5);
            Assert.Null(second.See<DuelResultWindow>());
        },
        DuelGame.Prepare);

    [Fact]
    public void Who_closes_the_game_before_his_duel_begins_has_left_it_and_hears_no_more_of_it() => PlayedGame.Play(
        static first =>
        {
            // Taken before the search, so the equality at the end shows that the unbegun duel has
            // cost nothing.
            long tokens = first.ReadPlayer().duelTokens;
            using var second = first.Join(DuelGame.Prepare);
            DuelGame both = new(first, second);
            both.Search(first);
            both.Search(second);

            first.StartAgain();
            first.Enter();
            first.Run(5);

            Assert.Equal((tokens, ""), (first.ReadPlayer().duelTokens, first.Container.Resolve<DuelData>().RoomId));
        },
        DuelGame.Prepare);

    [Fact]
    public void A_duel_goes_on_though_its_player_starts_his_game_on_another_computer() => PlayedGame.Play(
        static game =>
        {
            var duel = DuelGame.Begin(game);

            // The game on the other computer sends this when it starts.
            game.Await(game.Rest.Get(new GameModelMainRequest()));

            // The check runs on the backend's player, where the room must still exist and be open
            // after the other computer's request.
            game.Change(static player => Assert.False(DuelTable.Find(player)!.Room.sessionEnd));
        },
        DuelGame.Prepare);

    [Fact]
    public void Who_begins_another_duel_on_another_computer_isnt_promised_his_token_back() => PlayedGame.Play(
        static game =>
        {
            var duel = DuelGame.Begin(game);

            // Sent directly through Rest, this joins the queue without the game's windows knowing,
            // as another computer would.
            game.Await(game.Rest.Get(new JoinToDuelQueueRequest("1")));
            duel.Until(() => game.See<SlotGameScreen>() is not null, 10, "he is home");
            game.Run(5);

            Assert.Null(game.See<DuelMissedWindow>());
            Assert.Null(game.Container.Resolve<IFunnelController>().Current);
            // A last search shows that the game isn't left stuck in the abandoned duel.
            duel.Search(game);
        },
        DuelGame.Prepare);

    [Fact]
    public void The_music_plays_on_through_a_duel_and_home_again() => PlayedGame.Play(
        static game =>
        {
            int pieces = 0;
            // Subscribing delivers the current screen at once. Skip(1) drops it, so only real
            // changes are counted, and a change of screen is what changes the music.
            using var music = game.Container.Resolve<IScreensStateHolder>().CurrentScreen.Skip(1).Subscribe(_ => pieces++);
            var duel = DuelGame.Begin(game);
            duel.Leave(game);
            duel.Until(() => game.See<DuelResultWindow>() is not null, 8, "he is home");

            Assert.Equal(0, pieces);
        },
        DuelGame.Prepare);

    private static void DuelTheServer(int duels) => PlayedGame.Play(
        game =>
        {
            // Both troubles hit only the duel's requests: each tenth answer is lost and each
            // seventh comes four seconds late.
            game.LoseAnswers(to: "guest/duel/", every: 10);
            game.DelayAnswers(TimeSpan.FromSeconds(4), to: "guest/duel/", every: 7);
            DuelGame duel = new(game);
            PlayAgainAndAgain(duel, duels, game);
        },
        DuelGame.Prepare);

    private static void DuelEachOther(int duels) => PlayedGame.Play(
        first =>
        {
            using var second = first.Join(DuelGame.Prepare);
            // Each side has its own trouble: the first player loses answers and the second gets
            // them late, yet both must come to one end.
            first.LoseAnswers(to: "guest/duel/", every: 10);
            second.DelayAnswers(TimeSpan.FromSeconds(3), to: "guest/duel/", every: 10);
            PlayAgainAndAgain(new DuelGame(first, second), duels, first, second);
        },
        DuelGame.Prepare);

    private static void PlayAgainAndAgain(DuelGame duel, int duels, params PlayedGame[] games)
    {
        // The fixed seed gives the same row of random numbers in each run.
        Random random = new(5);
        for (int i = 0; i < duels; i++)
        {
            foreach (var game in games)
            {
                // A search needs a token, so each player gets one per round, however the last duel
                // ended.
                duel.In(game, () => game.Change(static player => player.AddDuelTokens(1)));
                duel.Search(game);
            }

            duel.Play(() =>
            {
                // A stream that breaks loses documents, until it is open again.
                if (random.Next(2000) == 0)
                {
                    var unlucky = games[random.Next(games.Length)];
                    duel.In(unlucky, unlucky.Documents.Reconnect);
                }
            });
            // Sorting spares a case for who won: Lose and Win become Win and Lose. A single game
            // may end in any way, but two must have one winner and one loser, or two draws.
            DuelGameResult[] results = [.. games.Select(static game => game.See<DuelResultWindow>()!.Outcome).Order()];
            Assert.True(
                results is [_] or [DuelGameResult.Win, DuelGameResult.Lose] or [DuelGameResult.Draw, DuelGameResult.Draw],
                string.Join(", ", results));
            foreach (var game in games)
            {
                // Collecting comes first, so that the comparison covers the prize as well.
                duel.Collect(game);
                AssertBooked(game);
            }
        }
    }

    private static void AssertBooked(PlayedGame game)
    {
        // Gives the game a second to catch up with the backend before the two are compared.
        game.Run(1);
        var booked = game.ReadPlayer();
        var shown = game.Container.Resolve<IPlayerModel>();
        Assert.Equal(
            (booked.coins, booked.energy, booked.duelTokens),
            (shown.MoneyAmount.CurrentValue, shown.EnergyAmount.CurrentValue, shown.DuelTokensAmount.CurrentValue));
    }
}
