using HoardQuest.Backend.Duel;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.Tests.Tutorials;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Duel;
using Microsoft.Xna.Framework;
using R3;
using static System.StringComparison;

namespace HoardQuest.Game.Tests.Duel;

public sealed class DuelTests
{
    [Fact]
    public void Duels_with_the_server_end_though_calls_and_documents_are_lost_and_late() => DuelTheServer(duels: 3);

    [Fact]
    public void Two_players_duel_each_other_to_one_end() => DuelEachOther(duels: 2);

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
            DuelGame alone = new(first);

            alone.Play();

            Assert.Equal(DuelGameResult.Win, first.See<DuelResultWindow>()!.Outcome);
            alone.Collect(first);
            AssertBooked(first);

            second.StartAgain();
            second.Enter();
            DuelGame late = new(second);
            late.Until(() => second.See<DuelResultWindow>() is not null || late.CloseWindow(second), 60, "he hears of it, too");
            Assert.Equal(DuelGameResult.Lose, second.See<DuelResultWindow>()!.Outcome);
            late.Collect(second);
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
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");

            // The game on the other computer sends this when it starts.
            game.Await(game.Rest.Get(new GameModelMainRequest()));

            game.Change(static player => Assert.False(DuelTable.Find(player)!.Room.sessionEnd));
        },
        DuelGame.Prepare);

    [Fact]
    public void Who_begins_another_duel_on_another_computer_isnt_promised_his_token_back() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");

            game.Await(game.Rest.Get(new JoinToDuelQueueRequest("1")));
            duel.Until(() => game.See<SlotGameScreen>() is not null, 10, "he is home");
            game.Run(5);

            Assert.Null(game.See<DuelMissedWindow>());
            Assert.Null(game.Container.Resolve<IFunnelController>().Current);
            duel.Search(game);
        },
        DuelGame.Prepare);

    [Theory]
    [InlineData(99, "99")]
    [InlineData(100, "99+")]
    public void Who_has_more_tokens_than_the_arena_has_room_for_sees_that_there_are_more(long tokens, string shown)
    {
        DuelScreen screen = new(new Random(1));

        screen.ShowTokens(tokens);

        Assert.Contains(screen.FindAll<Label>(), label => label.Text == shown);
    }

    [Fact]
    public void Who_has_used_his_last_token_on_another_computer_sees_so_when_he_looks_for_a_rival() => PlayedGame.Play(
        static game =>
        {
            var player = game.Container.Resolve<IPlayerController>();
            player.SetDuelTokensValue(1);
            game.Container.Resolve<IWindowManager>().Show(
                new DuelWindow(game.Container.Resolve<ISettingsRepository>().GetSettings<DuelSettings>()));
            game.Until(() => game.See<DuelWindow>() is { FindButton.Interactable: true }, what: "a rival can be looked for");

            game.Click(game.WaitFor<DuelWindow>().FindButton);

            game.Until(() => player.Model.DuelTokensAmount.CurrentValue == 0, what: "the token has gone");
            Assert.Contains(game.See<DuelWindow>()!.FindAll<Label>(), static label => label.Text == "0");
        },
        static player =>
        {
            DuelGame.Prepare(player);
            player.TakeDuelTokens(player.DuelTokens);
        });

    [Fact]
    public void Who_leaves_has_lost_and_the_other_one_hears_of_it_at_once() =>
        LoseByLeaving(static (duel, _, second) => duel.Leave(second));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Of_two_players_who_leave_at_once_only_the_first_has_lost(bool isHome) => LoseByLeaving((duel, first, second) =>
    {
        TaskCompletionSource rivalLeft = new(TaskCreationOptions.RunContinuationsAsynchronously);
        first.Network.Trouble = async (request, pass, cancellation) =>
        {
            if (request.RequestUri!.AbsolutePath.Contains("duel/exit", StringComparison.Ordinal))
            {
                using var pause = first.Game.Loop.Pause();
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
        second.Step();
        rivalLeft.SetResult();
    });

    [Fact]
    public void Who_leaves_while_the_last_throw_is_shown_is_told_once_how_it_has_ended() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            game.Change(static player =>
            {
                var table = DuelTable.Find(player)!;
                table.Change(table.Other(table.Self) with { hp = 50 });
                table.Room = table.Room with { closeRoomTime = player.Call.Now };
                table.Save();
            });
            duel.In(game, DuelGame.ScreenOf(game)!.DiceButton.Click);
            game.Run(0.3);

            duel.Leave(game);
            duel.Until(() => game.See<DuelResultWindow>() is not null, 8, "he is home");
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
        tuning.Change("server", "duel/faceWeights", """{"Gates": 1}""");
        PlayedGame.Play(
            static game =>
            {
                DuelGame duel = new(game);
                duel.Search(game);
                duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
                duel.In(game, DuelGame.ScreenOf(game)!.DiceButton.Click);
                game.Run(0.3);

                duel.Leave(game);
                duel.Until(() => game.See<DuelResultWindow>() is not null, 8, "he is home");
                game.Run(3);
            },
            DuelGame.Prepare,
            server: options => options with { TuningFolder = tuning.Folder });
    }

    [Fact]
    public void A_computer_that_stands_still_before_the_arena_still_brings_its_player_in() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            TaskCompletionSource standstill = new(TaskCreationOptions.RunContinuationsAsynchronously);
            bool isBeforeArena = false;
            game.Network.Trouble = async (request, pass, cancellation) =>
            {
                if (!isBeforeArena && request.RequestUri!.AbsolutePath.Contains("/duels/", StringComparison.Ordinal))
                {
                    isBeforeArena = true;
                    using (game.Game.Loop.Pause())
                    using (game.Game.Loop.Pause())
                    {
                        await standstill.Task.WaitAsync(cancellation);
                    }
                }

                return await pass(request, cancellation);
            };
            duel.Search(game);
            duel.Until(() => isBeforeArena, 60, "the arena is near");

            game.ServerTime.Advance(TimeSpan.FromSeconds(17));
            game.Game.Loop.Step(17);
            standstill.SetResult();

            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 30, "he can throw");
        },
        DuelGame.Prepare);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whose_arena_never_comes_has_his_token_back_as_he_is_told(bool isAwaited) => PlayedGame.Play(
        game =>
        {
            long tokens = game.ReadPlayer().duelTokens;
            using var rival = isAwaited ? game.Join(DuelGame.Prepare) : null;
            DuelGame duel = rival is null ? new(game) : new(game, rival);
            TaskCompletionSource standstill = new(TaskCreationOptions.RunContinuationsAsynchronously);
            game.Network.Trouble = async (request, pass, cancellation) =>
            {
                if (request.RequestUri!.AbsolutePath.Contains("/duels/", StringComparison.Ordinal))
                {
                    using (game.Game.Loop.Pause())
                    using (game.Game.Loop.Pause())
                    {
                        await standstill.Task.WaitAsync(cancellation);
                    }
                }

                return await pass(request, cancellation);
            };
            duel.Search(game);
            if (rival is not null)
            {
                duel.Search(rival);
            }

            duel.Until(() => game.See<DuelMissedWindow>() is not null, 60, "he is told that he has missed it");
            game.MendNetwork();
            standstill.SetResult();
            game.Run(1);
            game.Click(new Vector2(540, 60));
            game.Run(0.5);

            Assert.Null(game.See<DuelMissedWindow>());
            Assert.Equal(tokens, game.ReadPlayer().duelTokens);
        },
        DuelGame.Prepare);

    [Fact]
    public void The_door_follows_the_tokens_whenever_they_are_told() => PlayedGame.Play(
        static game =>
        {
            var door = game.Stage.Find<DuelButtonController>()!;
            game.Until(() => door.Enabled);
            Assert.False(door.Opened);

            game.Change(static player => player.AddDuelTokens(1));
            game.Until(() => door.Opened, 2);

            game.Change(static player => player.TakeDuelTokens(1));
            game.Until(() => !door.Opened, 2);
        },
        static player => player.State.Village = VillageState.Empty(3));

    // A second search for the tutorial duel leads to the same room.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_searches_anew_before_his_first_search_is_answered_comes_to_the_duel(bool staysSlow) => PlayedGame.Play(
        game =>
        {
            DuelGame duel = new(game);
            game.DelayAnswers(TimeSpan.FromSeconds(4), to: "guest/duel/join");
            Search();
            game.Run(1);
            game.See<DuelWindow>()!.Close();
            if (!staysSlow)
            {
                game.MendNetwork();
            }

            Search();

            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");

            void Search()
            {
                game.Container.Resolve<IWindowManager>().Show(new DuelWindow(null));
                game.Until(() => game.See<DuelWindow>() is { FindButton.Interactable: true });
                game.Click(game.WaitFor<DuelWindow>().FindButton);
            }
        },
        DuelGame.PrepareFirst);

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

    [Fact]
    public void The_first_duel_is_explained_also_if_the_player_goes_there_before_the_greeting()
    {
        using var game = PlayedGame.Open(DuelGame.PrepareFirst);
        game.SignIn();
        DuelGame duel = new(game);
        duel.Until(() => !game.Container.Resolve<LoaderScreenManager>().IsLocked, 10, "the game can be played");

        duel.GoToFirst(game);

        duel.Until(() => game.See<LessonView>() is not null, 30, "the duel is explained");
    }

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
            game.Run(10);

            Assert.Null(game.See<DuelResultWindow>());

            game.Click(game.See<PetWindow>()!.CloseButton);
            game.WaitFor<DuelResultWindow>();
        },
        DuelGame.PrepareFirst);

    [Fact]
    public void Who_throws_in_time_misses_no_turn_though_his_throw_was_lost() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            var clock = game.Game.Loop.RealTime;
            double end = clock.Seconds + 8;
            duel.Until(() => clock.Seconds > end, 10, "his time is almost up");

            game.RefuseCalls(to: "guest/duel/dice");
            duel.In(game, DuelGame.ScreenOf(game)!.DiceButton.Click);
            duel.Until(() => clock.Seconds > end + 4, 10, "his time is up");
            game.MendNetwork();
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true } or null, 60, "it is his turn again");

            Assert.NotEqual(true, DuelGame.ScreenOf(game)?.Warning.Enabled);
        },
        DuelGame.Prepare);

    [Fact]
    public void What_a_lesson_lets_the_rival_throw_holds_for_one_throw() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            duel.In(game, () => ((DuelController)game.Container.Resolve<IDuelController>()).DoDice(DiceResult.Nothing, DiceResult.Nothing));
            duel.Until(() => game.Network.Count("duel/move_bot_tutorial/") > 0, 60, "the rival has thrown");

            duel.Until(() => DuelGame.ScreenOf(game) is { Warning.Enabled: true }, 60, "he has missed his turn");

            duel.Until(() => game.Network.Count("duel/move_bot/") > 0, 30, "the rival throws what he likes");
        },
        DuelGame.Prepare);

    [Fact]
    public void The_dice_are_there_when_the_duel_has_been_counted_down() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => game.See<StartCounterController>() is not null, 60, "the duel is counted down");
            var screen = DuelGame.ScreenOf(game)!;
            Assert.False(screen.DiceButton.Interactable);

            duel.Until(() => screen.DiceButton.Interactable, 5, "the duel has begun");
            float place = screen.DiceButtonContainer.Y;
            game.Run(2.5);

            Assert.Equal(screen.DiceButtonContainer.Y, place);
        },
        DuelGame.Prepare);

    [Fact]
    public void A_repair_that_would_take_the_last_coin_is_too_expensive() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            var screen = DuelGame.ScreenOf(game)!;

            // The server refuses to repair a whole castle, and takes nothing for it.
            long coins = game.Coins;
            duel.In(game, screen.HealButton.Click);
            game.Run(0.5);
            Assert.Equal((1, coins), (game.Network.Count("duel/repair"), game.Coins));

            long price = 0;
            game.Change(player =>
            {
                var table = DuelTable.Find(player)!;
                price = table.Rules.RepairPrice(table.Self.townHallCost);
                player.TakeCoins(player.Coins - price);
                table.Change(table.Self with { hp = 50 });

                // Only the lesson itself gives repairs away, not the rest of its duel.
                table.Room = table.Room with { isTutorial = true };
                table.Save();
            });
            duel.Until(() => screen.Arena.Player1.HP == 50, 5, "there is something to repair");
            duel.In(game, screen.HealButton.Click);
            game.Run(0.5);
            Assert.Equal(1, game.Network.Count("duel/repair"));

            game.Change(static player =>
            {
                player.AddCoins(1);
                DuelTable.Find(player)!.Save();
            });
            duel.Until(() => screen.Coins.Value == price + 1, 5, "there is a coin more");
            duel.In(game, screen.HealButton.Click);
            duel.Until(() => screen.Arena.Player1.HP == 65, 5, "the castle is repaired");
        },
        DuelGame.Prepare);

    [Fact]
    public void A_round_is_logged_from_the_request_for_it_to_the_next_one() => PlayedGame.Play(
        static game =>
        {
            string[] round =
            [
                "[DUEL] try next round: 0",
                "[DUEL] start...",
                "[DUEL] try next round: 1",
                "[Duel] ready to Round #1.",
                "[DUEL] start round timer for 10 seconds.",
                "[DUEL] Dice button click",
                "<color=red>Animations competed 1</color>",
                "<color=blue>Round end</color>",
                "[DUEL] Start checking 1",
                "[DUEL] was attacked",
                "[DUEL] try next round: 2",
            ];
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            duel.In(game, DuelGame.ScreenOf(game)!.DiceButton.Click);

            // On a slow computer, the next round may begin in the same frame.
            duel.Until(() => Lines().Contains(round[^1]), 20, "round 2");

            Assert.Equal(round, Lines().Take(round.Length));

            IEnumerable<string> Lines() => game.Game.Systems.Log.Recent.Select(static line => line.Text)
                .Where(static text => text.StartsWith("[DUEL]", OrdinalIgnoreCase) || text.StartsWith("<color", Ordinal));
        },
        DuelGame.Prepare);

    [Fact]
    public void The_clock_runs_on_while_a_throw_is_shown() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            var clock = ((DuelController)game.Container.Resolve<IDuelController>()).CurrentTime;
            duel.In(game, DuelGame.ScreenOf(game)!.DiceButton.Click);
            int left = clock.CurrentValue;

            duel.Until(() => clock.CurrentValue == left - 2, 2.5, "two seconds have passed on the clock");
        },
        DuelGame.Prepare);

    [Fact]
    public void The_music_plays_on_through_a_duel_and_home_again() => PlayedGame.Play(
        static game =>
        {
            int pieces = 0;
            using var music = game.Container.Resolve<IScreensStateHolder>().CurrentScreen.Skip(1).Subscribe(_ => pieces++);
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            duel.Leave(game);
            duel.Until(() => game.See<DuelResultWindow>() is not null, 8, "he is home");

            Assert.Equal(0, pieces);
        },
        DuelGame.Prepare);

    [Fact]
    public void A_turn_that_runs_out_is_over_though_the_games_clock_is_a_moment_ahead() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            DateTimeOffset end = default;
            game.Change(player =>
            {
                end = DuelTable.Find(player)!.Room.roundEndTimestamp;
                player.AddCoins(1);
            });
            duel.Until(() => game.ServerTime.GetUtcNow() > end.AddSeconds(-0.1), 12, "his time is almost up");

            game.Run(0.3);

            duel.Until(() => DuelGame.ScreenOf(game) is { Warning.Enabled: true }, 10, "he has missed his turn");
        },
        DuelGame.Prepare);

    [Fact]
    public void Whose_last_word_on_the_time_is_old_doesnt_count_down_for_an_hour() => PlayedGame.Play(
        static game =>
        {
            var anHourAgo = game.Game.Loop.RealTime.GetUtcNow().AddHours(-1);
            game.Alter("guest/duel/ready", $$"""{ "synchorizeData": { "currentTime": {{anHourAgo.ToUnixTimeMilliseconds()}} } }""");
            DuelGame duel = new(game);
            duel.Search(game);

            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
        },
        DuelGame.Prepare);

    [Fact]
    public void A_winner_who_has_closed_the_game_is_told_before_he_gets_his_prize() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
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
    public void What_comes_from_another_computer_lets_the_end_of_a_duel_be_told_first() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");

            game.StartAgain();
            game.SignIn();
            game.Run(1);
            game.Change(static player => RewardBook.Grant(player, RewardBook.RewardOf("chest_1")));

            duel.Until(() => game.See<DuelResultWindow>() is not null || duel.CloseWindow(game), 60, "he gets to know it");
            duel.Until(() => game.See<ChestWindow>() is not null || duel.CloseWindow(game), 30, "the chest opens");
        },
        DuelGame.Prepare);

    [Fact]
    public void What_somebody_has_won_who_closed_the_game_is_reported_when_he_gets_to_know_it() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            game.Change(static player => DuelGame.Win(player, DuelReward.Energy));

            game.StartAgain();
            TestAnalytics reports = new();
            game.Game.Container.Rebind<IAnalyticsController>(reports);
            game.Enter();
            duel.Collect(game);

            Assert.Single(reports.Events, static report => report == "ZReceivedGoods receive_as_reward 25 Energy Duel");
        },
        DuelGame.Prepare);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_chest_is_had_once_though_the_game_is_closed_before_it_opens(bool hasSeenTheEnd) => PlayedGame.Play(
        game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            int cards = game.CountCards(), inChest = game.CardsIn("chest_2");
            game.Change(static player => DuelGame.Win(player, DuelReward.Chest2));
            if (hasSeenTheEnd)
            {
                duel.Until(() => game.See<DuelResultWindow>() is { ActivatableState: ActivatableState.Active }, 60, "he has won");
                duel.In(game, () => game.See<DuelResultWindow>()!.Close());
                game.Run(0.5);
            }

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

    private static void DuelTheServer(int duels) => PlayedGame.Play(
        game =>
        {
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
            first.LoseAnswers(to: "guest/duel/", every: 10);
            second.DelayAnswers(TimeSpan.FromSeconds(3), to: "guest/duel/", every: 10);
            PlayAgainAndAgain(new DuelGame(first, second), duels, first, second);
        },
        DuelGame.Prepare);

    private static void PlayAgainAndAgain(DuelGame duel, int duels, params PlayedGame[] games)
    {
        Random random = new(5);
        for (int i = 0; i < duels; i++)
        {
            foreach (var game in games)
            {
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
            DuelGameResult[] results = [.. games.Select(static game => game.See<DuelResultWindow>()!.Outcome).Order()];
            Assert.True(
                results is [_] or [DuelGameResult.Win, DuelGameResult.Lose] or [DuelGameResult.Draw, DuelGameResult.Draw],
                string.Join(", ", results));
            foreach (var game in games)
            {
                duel.Collect(game);
                AssertBooked(game);
            }
        }
    }

    private static void AssertBooked(PlayedGame game)
    {
        game.Run(1);
        var booked = game.ReadPlayer();
        var shown = game.Container.Resolve<IPlayerModel>();
        Assert.Equal(
            (booked.coins, booked.energy, booked.duelTokens),
            (shown.MoneyAmount.CurrentValue, shown.EnergyAmount.CurrentValue, shown.DuelTokensAmount.CurrentValue));
    }

    /// <summary>Two players meet, and the second one loses because of how they leave.</summary>
    private static void LoseByLeaving(Action<DuelGame, PlayedGame, PlayedGame> leave) => PlayedGame.Play(
        first =>
        {
            using var second = first.Join(DuelGame.Prepare);
            DuelGame duel = new(first, second);
            duel.Search(first);
            duel.Search(second);
            duel.Until(() => DuelGame.ScreenOf(first) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            leave(duel, first, second);

            duel.Until(() => first.See<DuelResultWindow>() is not null && second.See<DuelResultWindow>() is not null, 8, "both are home");

            Assert.Equal(
                (DuelGameResult.Win, DuelGameResult.Lose),
                (first.See<DuelResultWindow>()!.Outcome, second.See<DuelResultWindow>()!.Outcome));
        },
        DuelGame.Prepare);
}
