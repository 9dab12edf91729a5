/*
 * Plays duels to their end against a test server and checks who wins, when the result is told and
 * when the prize arrives. DuelGame does the player's clicks and moves the server's clock along
 * with the games, so waits that depend on the server go through its Until. game.Change alters the
 * player on the server directly, which lets a test end a duel or grant a chest without playing for
 * it. Many tests then restart the game, to see that what happened meanwhile is told once and in
 * the right order. CloseWindow returns false, so it can end a wait's condition and clear other
 * windows from the way.
 */
using HoardQuest.Backend.Duel;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.Tests.Monetisation;
using HoardQuest.Game.Tests.Tutorials;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Game.Tests.Duel;

/// <summary>How a duel ends for whoever leaves it, and what the winner gets.</summary>
public sealed class DuelEndTests
{
    /// <summary>
    /// The second player leaves with no delay on either side; LoseByLeaving then expects him to
    /// have lost and the first to have won.
    /// </summary>
    [Fact]
    public void Who_leaves_has_lost_and_the_other_one_hears_of_it_at_once() =>
        LoseByLeaving(static (duel, _, second) => duel.Leave(second));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Of_two_players_who_leave_at_once_only_the_first_has_lost(bool isHome) => LoseByLeaving((duel, first, second) =>
    {
        // Continuations run asynchronously, so SetResult doesn't run the rest of the held request
        // inside the test's own call.
        TaskCompletionSource rivalLeft = new(TaskCreationOptions.RunContinuationsAsynchronously);
        first.Network.Trouble = async (request, pass, cancellation) =>
        {
            // Only the exit request is held back; the others pass at once, or the duel could not
            // go on.
            if (request.RequestUri!.AbsolutePath.Contains("duel/exit", StringComparison.Ordinal))
            {
                using var pause = first.Game.Loop.LetTimePass();
                await rivalLeft.Task;
            }

            return await pass(request, cancellation);
        };

        duel.Leave(first);
        if (isHome)
        {
            duel.Until(() => first.See<SlotGameScreen>() is not null, 10, "one of them is home before the server hears of it");
        }

        duel.Leave(second);
        // Lets the second game act on its click before the first one's request is released.
        // Without this step, the order in which the server hears of them would not be settled.
        second.Step();
        rivalLeft.SetResult();
    });

    [Fact]
    public void Who_leaves_while_the_last_throw_is_shown_is_told_once_how_it_has_ended() => PlayedGame.Play(
        static game =>
        {
            var duel = DuelGame.Begin(game);
            game.Change(static player =>
            {
                // Puts the rival at 50 and lets the room's time run out now, so that the next
                // throw is the last and the player is ahead. Save has to come last, after both
                // changes to the table.
                var table = DuelTable.Find(player)!;
                table.Change(table.Other(table.Self) with { hp = 50 });
                table.Room = table.Room with { closeRoomTime = player.Call.Now };
                table.Save();
            });
            duel.In(game, DuelGame.ScreenOf(game)!.DiceButton.Click);
            game.Run(0.3);

            duel.Leave(game);
            duel.Until(() => game.See<DuelResultWindow>() is not null, 8, "he is home");
            // Kept before running on, so that Assert.Same can tell whether another result window
            // has taken its place eight seconds later.
            var result = game.See<DuelResultWindow>()!;
            game.Run(8);

            Assert.Equal(DuelGameResult.Win, result.Outcome);
            Assert.Same(result, game.See<DuelResultWindow>());
        },
        DuelGame.Prepare);

    [Fact]
    public void Who_leaves_while_the_dice_roll_isnt_shown_what_they_bring()
    {
        using ChangedTuning tuning = new();
        // The dice are weighted towards one face, so that the throw brings something that could be
        // shown. The server reads this from the tuning folder passed to it below.
        tuning.Change("server", "duel/faceWeights", """{"Gates": 1}""");
        PlayedGame.Play(
            static game =>
            {
                var duel = DuelGame.Begin(game);
                duel.In(game, DuelGame.ScreenOf(game)!.DiceButton.Click);
                game.Run(0.3);

                duel.Leave(game);
                duel.Until(() => game.See<DuelResultWindow>() is not null, 8, "he is home");
                // Nothing is asserted after these three seconds; they give a late reaction to the
                // throw the time to throw an exception, which would fail the test.
                game.Run(3);
            },
            DuelGame.Prepare,
            server: options => options with { TuningFolder = tuning.Folder });
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Who_has_left_his_first_duel_isnt_promised_its_reward_again(bool signsIn, bool startsAgain) => PlayedGame.Play(
        game =>
        {
            DuelGame duel = new(game);
            duel.GoToFirst(game);
            duel.Leave(game);
            duel.Until(() => game.See<DuelResultWindow>() is not null, 20, "he is home");
            duel.Collect(game);
            if (signsIn)
            {
                game.Await(game.Container.Resolve<IAccountManager>().Login(LoginType.Facebook));
            }
            else if (startsAgain)
            {
                game.StartAgain();
                game.Enter();
            }

            duel.Search(game);

            Assert.False(game.See<DuelFindingWindow>()!.FindAll<Label>()
                .First(static label => label.Key == Texts.DuelSearchPrizeLabel).Visible);
        },
        DuelGame.PrepareFirst,
        browser: new Browser());

    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    [InlineData(16)]
    public void The_reward_of_a_first_duel_that_is_left_is_counted_when_its_coins_fly(int delay) => PlayedGame.Play(
        game =>
        {
            DuelGame duel = new(game);
            duel.GoToFirst(game);
            game.Change(static player => player.AddCoins(1));
            game.DelayAnswers(TimeSpan.FromSeconds(delay), to: "duel/exit");
            long before = game.Container.Resolve<IPlayerModel>().MoneyAmount.CurrentValue;
            duel.Leave(game);

            duel.Until(
                () =>
                {
                    // Runs in every frame of the wait. As long as the panel is there and the
                    // emitter is off, the shown amount must not have changed, so a reward counted
                    // too early fails in that very frame.
                    if (game.See<PlayerPanel>() is { } panel && game.See<CoinsSystem>()?.Find<Emitter>() is not { IsOn: true })
                    {
                        Assert.Equal(before, panel.CoinValue.TextValue.Value);
                    }

                    return game.See<CoinsSystem>()?.Find<Emitter>() is { IsOn: true };
                },
                30,
                "the coins fly");
            duel.Until(() => game.See<DuelResultWindow>() is not null, 20, "the result is told");
            game.Run(5);

            // By now the count has come to rest, with the reward of 2,000,000 added exactly once.
            Assert.Equal(before + 2_000_000, game.See<PlayerPanel>()!.CoinValue.TextValue.Value);
        },
        DuelGame.PrepareFirst);

    [Fact]
    public void The_result_of_a_first_duel_waits_until_no_other_window_is_open() => PlayedGame.Play(
        game =>
        {
            DuelGame duel = new(game);
            duel.GoToFirst(game);
            duel.Leave(game);
            duel.Until(() => game.See<PetButton>() is not null && !game.IsUnderClouds, 20, "the reels are there");
            game.Run(2);
            game.Click(game.See<PetButton>()!.Button);
            // Ten seconds with the pet window open are time enough for the result to appear if it
            // didn't wait. Closing the window must then let it through.
            game.Run(10);

            Assert.Null(game.See<DuelResultWindow>());

            game.Click(game.See<PetWindow>()!.CloseButton);
            game.WaitFor<DuelResultWindow>();
        },
        DuelGame.PrepareFirst);

    [Fact]
    public void A_winner_who_has_closed_the_game_is_told_before_he_gets_his_prize() => PlayedGame.Play(
        static game =>
        {
            var duel = DuelGame.Begin(game);
            // The duel is won on the server and the game restarted straight away, so the result
            // has to be told by the next session.
            game.Change(static player => DuelGame.Win(player, DuelReward.Chest2));

            game.StartAgain();
            game.Enter();
            duel.Until(
                () => game.See<DuelResultWindow>() is not null || game.See<ChestWindow>() is not null || duel.CloseWindow(game),
                60, "he gets to know it");
            Assert.Null(game.See<ChestWindow>());
            duel.Until(() => game.See<ChestWindow>() is not null || duel.CloseWindow(game), 30, "the chest opens");
        },
        DuelGame.Prepare);

    [Fact]
    public void A_chest_that_comes_during_a_duel_opens_after_it() => PlayedGame.Play(
        static game =>
        {
            var duel = DuelGame.Begin(game);
            game.Change(static player => RewardBook.Grant(player, RewardBook.RewardOf("chest_1")));
            game.Run(5);
            Assert.Null(game.See<ChestWindow>());

            // The prize is energy, so the chest that opens afterwards can only be the one granted
            // during the duel.
            game.Change(static player => DuelGame.Win(player, DuelReward.Energy));

            duel.Until(() => game.See<ChestWindow>() is not null || duel.CloseWindow(game), 60, "the chest opens");
            Assert.Null(DuelGame.ScreenOf(game));
        },
        DuelGame.Prepare);

    [Fact]
    public void A_duel_that_was_given_up_before_the_greetings_are_over_isnt_looked_for() => PlayedGame.Play(
        static game =>
        {
            new DuelGame(game).Search(game);
            game.StartAgain();
            game.SignIn();
            // The room is cleared after signing in but before the gifts are taken, which is the
            // gap this test is about.
            game.Container.Resolve<DuelData>().RoomId = "";

            game.TakeGifts();
            game.Run(2);
        },
        DuelGame.Prepare);

    [Fact]
    public void What_comes_from_another_computer_lets_the_end_of_a_duel_be_told_first() => PlayedGame.Play(
        static game =>
        {
            var duel = DuelGame.Begin(game);

            game.StartAgain();
            game.SignIn();
            game.Run(1);
            game.Change(static player => RewardBook.Grant(player, RewardBook.RewardOf("chest_1")));

            // A chest that opened first would be closed here like any other window, and the next
            // wait would then look for it in vain.
            duel.Until(() => game.See<DuelResultWindow>() is not null || duel.CloseWindow(game), 60, "he gets to know it");
            duel.Until(() => game.See<ChestWindow>() is not null || duel.CloseWindow(game), 30, "the chest opens");
        },
        DuelGame.Prepare);

    [Theory]
    [InlineData("chest")]
    [InlineData("pack")]
    public void A_chest_that_is_bought_before_the_end_of_a_duel_is_told_opens_at_once(string purchase) => PlayedGame.Play(
        game =>
        {
            var duel = DuelGame.Begin(game);

            game.StartAgain();
            game.SignIn();
            game.Open(TypeProduct.Chest);
            if (purchase == "pack")
            {
                game.Buy("first_time_sale_pack");
            }
            else
            {
                game.PressChest();
            }

            // Unlike the other tests, this one closes no windows while it waits: the bought chest
            // must open without the result having been dealt with.
            game.WaitFor<ChestWindow>();
        },
        static player =>
        {
            DuelGame.Prepare(player);
            player.AddCoins(100_000_000);
        });

    [Fact]
    public void What_somebody_has_won_who_closed_the_game_is_reported_when_he_gets_to_know_it() => PlayedGame.Play(
        static game =>
        {
            var duel = DuelGame.Begin(game);
            game.Change(static player => DuelGame.Win(player, DuelReward.Energy));

            game.StartAgain();
            TestAnalytics reports = new();
            // Bound after the restart and before entering, so that the reports made on the way in
            // reach this object.
            game.Game.Container.Rebind<IAnalyticsController>(reports);
            game.Enter();
            duel.Collect(game);

            // Single fails on none and on two, so the prize must be reported exactly once.
            Assert.Single(reports.Events, static report => report == "ZReceivedGoods receive_as_reward 25 Energy Duel");
        },
        DuelGame.Prepare);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_chest_is_had_once_though_the_game_is_closed_before_it_opens(bool hasSeenTheEnd) => PlayedGame.Play(
        game =>
        {
            var duel = DuelGame.Begin(game);
            // Both are counted before the win, to know what the chest adds.
            int cards = game.CountCards(), inChest = game.CardsIn("chest_2");
            game.Change(static player => DuelGame.Win(player, DuelReward.Chest2));
            if (hasSeenTheEnd)
            {
                // Waits until the window is active, then closes it and leaves only half a second
                // before the restart, so that the chest is still unopened.
                duel.Until(() => game.See<DuelResultWindow>() is { ActivatableState: ActivatableState.Active }, 60, "he has won");
                duel.In(game, () => game.See<DuelResultWindow>()!.Close());
                game.Run(0.5);
            }

            // Until the chest is opened no card is added, whether or not the result was seen. The
            // first start adds the chest's cards and the second must add none: with 10 cards and 3
            // in the chest, both end at 13.
            Assert.Equal(cards, game.CountCards());
            for (int start = 0; start < 2; start++)
            {
                game.StartAgain();
                game.Enter();
                duel.Collect(game);
                Assert.Equal(cards + inChest, game.CountCards());
            }
        },
        DuelGame.Prepare);

    /// <summary>Two players meet, and the second one loses because of how they leave.</summary>
    private static void LoseByLeaving(Action<DuelGame, PlayedGame, PlayedGame> leave) => PlayedGame.Play(
        first =>
        {
            using var second = first.Join(DuelGame.Prepare);
            // Both games belong to one DuelGame, so each of its steps plays a frame in both while
            // the server's clock advances by only one.
            DuelGame duel = new(first, second);
            duel.Search(first);
            duel.Search(second);
            // Leaving needs the duel screen, so leave is called only once the first player can
            // throw.
            duel.Until(() => DuelGame.ScreenOf(first) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            leave(duel, first, second);

            duel.Until(() => first.See<DuelResultWindow>() is not null && second.See<DuelResultWindow>() is not null, 8, "both are home");

            Assert.Equal(
                (DuelGameResult.Win, DuelGameResult.Lose),
                (first.See<DuelResultWindow>()!.Outcome, second.See<DuelResultWindow>()!.Outcome));
        },
        DuelGame.Prepare);
}
