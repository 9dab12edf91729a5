using HoardQuest.Backend.Players;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Profile;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.Slot.SpinButton;
using HoardQuest.Game.Tests.Duel;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.TutorialPages.Slot;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.TutorialPages;

public sealed class FirstHoursTests
{
    private const string Spin = "guest/random_debug";

    public static MatrixTheoryData<string, (int Width, int Height)> Windows => new(Course.Names, [(608, 1080), (1920, 1080), (270, 640)]);

    public static MatrixTheoryData<string, string> Lines => new(Course.Names, ["lost", "refused", "doubled", "lost and late"]);

    public static TheoryData<string> Courses => [.. Course.Names];

    [Theory]
    [MemberData(nameof(Windows))]
    public void A_player_learns_everything_by_what_he_is_shown(string course, (int Width, int Height) window) => PlayedGame.Play(
        game => Course.Named(course).Take(new Pupil(game) { Window = new(window.Width, window.Height) }),
        newcomer: Course.Named(course).Prepare);

    [Fact]
    public void Four_pictures_a_second_are_enough_to_learn_about_cities() => PlayedGame.Play(
        static game =>
        {
            game.Game.Frame = 0.25;
            Course.Named("campaign").Take(new Pupil(game));
        },
        newcomer: Course.Named("campaign").Prepare);

    [Theory]
    [MemberData(nameof(Courses))]
    public void Who_closes_the_game_after_each_page_goes_on_with_the_next(string course) => PlayedGame.Play(
        game =>
        {
            Pupil pupil = new(game);
            HashSet<string> learned = [];
            pupil.Learned += page =>
            {
                if (learned.Add(page))
                {
                    game.StartAgain();
                    game.Enter();
                }
            };
            Course.Named(course).Take(pupil);
        },
        newcomer: Course.Named(course).Prepare);

    [Theory]
    [InlineData("first", 5)]
    [InlineData("campaign", 1)]
    [InlineData("albums", 2)]
    [InlineData("duel", 3)]
    [InlineData("pet", 2)]
    public void Who_closes_the_game_in_the_middle_of_a_page_finds_it_again(string course, int pages) => PlayedGame.Play(
        game =>
        {
            foreach (string page in Course.Named(course).Pages.Take(pages))
            {
                Pupil pupil = new(game);
                pupil.LearnUntil(() => pupil.Seen.Contains(page), 300, $"'{page}' begins");
                var log = game.Game.Systems.Log;
                game.StartAgain();
                Assert.DoesNotContain(log.Recent, static line => line.Text.Contains("broke off", StringComparison.Ordinal));
                game.Enter();
                new Pupil(game).LearnUntil(page, 300);
            }
        },
        newcomer: Course.Named(course).Prepare);

    [Theory]
    [InlineData("albums")]
    [InlineData("duel")]
    public void What_has_been_announced_is_not_announced_again(string course) => PlayedGame.Play(
        game =>
        {
            new Pupil(game).LearnUntil(Course.Named(course).Pages[0], 300);
            game.StartAgain();
            game.Enter();
            game.Run(20);

            Assert.Null(game.Game.Container.Resolve<ITutorialManager>().CurrentPageId);
        },
        newcomer: Course.Named(course).Prepare);

    [Fact]
    public void Where_the_hand_points_after_a_message_the_button_can_be_pressed() => PlayedGame.Play(
        static game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(
                () => tutorials.IsPageCompleteUntil("spin_until_raid", 4) && game.See<LessonView>()?.Pointed is SpinButtonViewController,
                900, "he spins for a raid");

            game.Click(game.WaitFor<FingerPointer>().ToWindow(default));
            game.Run(0.5);

            Assert.True(game.Container.Resolve<SlotGameModel>().SpinIsRoll.Value);
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void The_first_token_opens_the_door_also_for_who_duels_later() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.See<DuelFirstWindow>() is not null, 300, "he is invited");

            Assert.True(game.See<DuelButtonController>()!.Opened);
        },
        newcomer: Course.Named("duel").Prepare);

    [Fact]
    public void Who_minimises_the_game_while_his_first_pet_comes_out_can_go_on_and_meet_it_later() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(
                () => game.See<PetWindow>() is { } room && game.See<LessonView>()?.Pointed == room.PetOpenButton,
                300, "the pet is there");
            game.Click(game.See<PetWindow>()!.PetOpenButton);
            game.Run(0.5);
            game.Window.Minimise();
            game.Run(1);
            game.Window.Restore();
            game.Run(5);

            game.Click(game.See<PetButton>()!.Find<Button>()!);
            pupil.LearnUntil("pet", 120);
        },
        newcomer: Course.Named("pet").Prepare);

    [Fact]
    public void The_first_duel_waits_for_who_closes_the_game() => PlayedGame.Play(
        static game =>
        {
            game.LoseAnswers(to: "guest/duel/join", every: 2);
            new Pupil(game).LearnUntil(
                () => game.See<DuelScreen>() is { Arena.Player2.HP: < 100, DiceButton.Interactable: true },
                300, "the rival is hit");
            int rival = game.See<DuelScreen>()!.Arena.Player2.HP;
            game.ServerTime.Advance(TimeSpan.FromDays(1));
            game.StartAgain();
            game.Enter();

            game.Until(() => game.Stage.Scene is DuelSceneController { Ready.CurrentValue: true }, what: "the duel goes on");
            Assert.Equal(rival, game.See<DuelScreen>()!.Arena.Player2.HP);
            new Pupil(game).LearnUntil("duel", 300);
            Assert.NotNull(game.WaitFor<DuelResultWindow>());
        },
        newcomer: Course.Named("duel").Prepare);

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void Who_closes_the_game_while_the_dice_of_his_first_duel_roll_can_throw_again(int throws) => PlayedGame.Play(
        game =>
        {
            new Pupil(game).LearnUntil(() => game.Network.Count("duel/dice") == throws, 300, "the dice roll");
            game.StartAgain();
            game.Enter();

            new Pupil(game).LearnUntil("duel", 300);
        },
        newcomer: Course.Named("duel").Prepare);

    [Fact]
    public void Whose_first_duel_ends_while_he_is_away_learns_the_rest_in_the_next_one() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(
                () => game.See<DuelScreen>() is { Arena.Player2.HP: < 100 } && game.See<LessonView>() is { Pointed: null, MessageView.Alpha: 0 },
                300, "he waits for his turn");
            game.ServerTime.Advance(TimeSpan.FromMinutes(5));
            pupil.LearnUntil(() => game.See<DuelResultWindow>() is not null, 60, "he is home");

            DuelGame duel = new(game);
            duel.Collect(game);
            duel.Search(game);
            pupil.LearnUntil("duel", 300);
        },
        newcomer: Course.Named("duel").Prepare);

    [Fact]
    public void Whose_game_is_killed_after_a_siege_is_not_sent_home_with_the_next_one() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(
                () => game.Game.Container.Resolve<ITutorialManager>().IsPageCompleteUntil("campaign", 1),
                300, "the city is hit");
            game.Run(5);

            // A game that is killed can't send anything before it ends.
            game.RefuseCalls();
            game.StartAgain();
            game.MendNetwork();
            game.Enter();
            new Pupil(game).LearnUntil(
                () =>
                {
                    bool isSentHome = game.See<CampaignHud>() is { } hud && game.See<LessonView>()?.Pointed == hud.ButtonToMap.Button;
                    Assert.False(isSentHome && game.Container.Resolve<CampaignModel>().AvailableAttacks > 0);
                    return game.Game.Container.Resolve<ITutorialManager>().IsPageFinished("campaign2");
                },
                300,
                "the city is taken");
        },
        newcomer: Course.Named("campaign").Prepare);

    [Theory]
    [InlineData("campaign", "spin_until_campaign1")]
    [InlineData("campaign1", "spin_until_campaign2")]
    public void Whose_game_is_killed_after_a_siege_goes_on_with_the_way_to_the_next_one(string page, string next) => PlayedGame.Play(
        game =>
        {
            new Pupil(game).LearnUntil(
                () => game.Game.Container.Resolve<ITutorialManager>().IsPageCompleteUntil(page, 1), 300, "the city is hit");
            game.Run(5);
            game.RefuseCalls();
            game.StartAgain();
            game.MendNetwork();
            game.Enter();

            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            Assert.False(tutorials.IsPageFinished(page));
            new Pupil(game).LearnUntil(() => tutorials.TutorialIsActive, 30, "the lessons go on");
            Assert.Equal(next, tutorials.CurrentPageId);
            new Pupil(game).LearnUntil("campaign2", 300);
        },
        newcomer: Course.Named("campaign").Prepare);

    [Theory]
    [InlineData("campaign", "spin_until_campaign1")]
    [InlineData("campaign1", "spin_until_campaign2")]
    public void Who_closes_the_game_on_the_map_with_a_siege_left_is_led_back_there(string learned, string way) => PlayedGame.Play(
        game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(learned, 300);
            pupil.LearnUntil(() => game.See<LessonView>()?.Pointed is CityView, 300, "he is to besiege the city again");
            game.StartAgain();
            game.Enter();

            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(() => tutorials.CurrentPageId == way, 20, "he is shown the way");
        },
        newcomer: Course.Named("campaign").Prepare);

    [Fact]
    public void A_lesson_on_riots_that_breaks_off_leaves_the_map_in_sight() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.See<RiotMessage>() is not null, 600, "he hears of a riot");

            game.See<LessonView>()!.Destroy();
            game.Run(1);

            Assert.Null(game.See<RiotMessage>());
        },
        newcomer: Course.Named("campaign").Prepare);

    [Theory]
    [InlineData("campaign")]
    [InlineData("campaign1")]
    public void A_city_whose_walls_have_mended_is_celebrated_when_it_is_taken(string lastPage) => PlayedGame.Play(
        game =>
        {
            new Pupil(game).LearnUntil(lastPage, 300);
            game.ServerTime.Advance(TimeSpan.FromHours(25));
            game.StartAgain();
            game.Enter();
            TakeFirstCity(game);
        },
        newcomer: Course.Named("campaign").Prepare);

    [Fact]
    public void Who_takes_his_first_city_with_the_second_lesson_on_sieges_moves_in_at_once() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.See<CityCapturedCongratsController>() is { MoveIn.Scale: > 1 }, 300, "the city is taken");
            game.Run(0.1);
            game.Click(game.See<CityCapturedCongratsController>()!.MoveIn);
            game.Run(3);
            Assert.DoesNotContain(game.Game.Systems.Log.Recent, static line => line.Text.Contains("broke off", StringComparison.Ordinal));
            TakeFirstCity(game);
        },
        newcomer: static player =>
        {
            Course.Named("campaign").Prepare(player);
            player.State.TutorialPages =
            [
                .. player.State.TutorialPages,
                .. KnownPages.All.Where(static page => page.PageId is "campaign" or "spin_until_campaign"),
            ];
            player.State.Campaign.Change(0, new CityRecord(CityState.Enemy, Hits: 2, player.Call.NowMilliseconds));
        });

    [Fact]
    public void Who_takes_his_first_city_before_a_lesson_can_begin_is_told_of_it_later() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil("campaign1", 300);
            game.Until(() => game.Stage.Scene is MainScene, what: "he is at home");
            new Pupil(game).LearnUntil(
                () => game.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true },
                300, "he sees the map again");
            game.Click(game.Container.Resolve<ICampaignController>().Cities[0]);
            TakeFirstCity(game);
        },
        newcomer: Course.Named("campaign").Prepare);

    [Fact]
    public void Who_takes_a_city_before_the_lesson_about_riots_begins_can_move_in() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(() => game.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true }, 300, "he sees the map");
            game.Click(game.Container.Resolve<ICampaignController>().Cities[1]);
            pupil.LearnUntil(() => game.Stage.Scene is MainScene, 60, "he leaves for his new village");
        },
        newcomer: static player =>
        {
            var state = player.State;
            state.TutorialPages = [.. KnownPages.All.Where(static page => !page.PageId.Contains("riot", StringComparison.Ordinal))];
            state.Village = new(1, [.. Enumerable.Repeat(new BuildingState(5), 5)]);
            state.Campaign.Change(0, new CityRecord(CityState.Resistance));
            state.Campaign.Change(1, new CityRecord(CityState.Enemy, Hits: 2, player.Call.NowMilliseconds));
        });

    [Fact]
    public void Whose_first_city_was_celebrated_too_soon_hears_of_it_again_when_he_has_it() => PlayedGame.Play(
        TakeFirstCity,
        newcomer: static player =>
        {
            Course.Named("campaign").Prepare(player);
            player.State.TutorialPages = [.. KnownPages.All.Where(static page => !page.PageId.Contains("riot", StringComparison.Ordinal))];
        });

    [Theory]
    [InlineData("campaign2")]
    [InlineData("riot")]
    public void Who_closes_the_game_right_after_a_siege_is_told_of_taxes_and_riots_all_the_same(string page) => PlayedGame.Play(
        game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(() => tutorials.IsPageCompleteUntil(page, 1), 600, "the siege is won");
            game.StartAgain();
            game.Enter();

            tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(
                () =>
                {
                    bool isPeace = game.See<LessonView>()?.MessageView is { Alpha: > 0, Message: var words }
                        && words == Texts.TutorialRiotEndText;
                    Assert.False(isPeace
                        && game.Container.Resolve<CampaignModel>().Cities.Any(static city => city.State == CityState.Resistance));
                    return tutorials.IsPageFinished("riot") && tutorials.IsPageFinished("campaign2");
                },
                300,
                "both are told");
            Assert.Equal(1, game.Network.Count("collectTaxes"));
        },
        newcomer: Course.Named("campaign").Prepare);

    [Theory]
    [MemberData(nameof(Lines))]
    public void A_bad_line_keeps_nobody_in_a_page(string course, string line) => PlayedGame.Play(
        game =>
        {
            switch (line)
            {
                case "lost" or "refused":
                    game.FailFirstCalls(areHeard: line == "lost");
                    break;
                case "doubled":
                    game.DoubleCalls();
                    break;
                default:
                    game.LoseAnswers(every: 10);
                    game.DelayAnswers(TimeSpan.FromSeconds(4), every: 7);
                    break;
            }

            Course.Named(course).Take(new Pupil(game));
        },
        newcomer: Course.Named(course).Prepare);

    [Fact]
    public void The_first_reels_turn_within_a_minute_for_who_reads_everything()
    {
        using var game = PlayedGame.Open(Course.Named("first").Prepare);
        game.PressStart();
        new Pupil(game) { Reads = true }.LearnUntil(() => game.Network.Count(Spin) > 0, 60, "the first spin");
    }

    [Fact]
    public void Who_closes_the_game_after_giving_his_name_isnt_asked_for_it_again() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.See<SwipeHint>() is not null, 60, "the way is shown");
            game.StartAgain();
            game.Enter();
            game.Until(
                () => game.See<SwipeHint>() is not null || game.See<GuestProfileCorrectionWindow>() is not null,
                what: "the lesson goes on");
            Assert.Null(game.See<GuestProfileCorrectionWindow>());
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void A_new_player_is_asked_for_his_name_though_the_server_is_late_to_say_who_he_is()
    {
        using var game = PlayedGame.Open(Course.Named("first").Prepare);
        game.DelayAnswers(TimeSpan.FromSeconds(45), to: "guest/profile/load");
        game.Enter();
        new Pupil(game).LearnUntil("build_tutor_page", 60);
        game.Until(
            () => game.See<SwipeHint>() is not null || game.See<GuestProfileCorrectionWindow>() is not null, what: "the next page begins");
        Assert.NotNull(game.See<GuestProfileCorrectionWindow>());
    }

    [Fact]
    public void Who_has_neither_coins_nor_energy_learns_to_spin_all_the_same() => PlayedGame.Play(
        static game => new Pupil(game).LearnUntil("attack", 300),
        newcomer: static player =>
        {
            Course.Named("first").Prepare(player);
            player.TakeCoins(player.Coins);
            player.TakeEnergy(player.Energy);
        });

    [Fact]
    public void Guided_spins_go_on_as_soon_as_there_is_energy_again() => PlayedGame.Play(
        static game =>
        {
            const string Page = "spin_until_attack1";
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(() => game.Network.Count(Spin) == 1, 300, "the first spin");
            game.Change(static player => player.TakeEnergy(player.Energy));
            game.Until(() => !tutorials.TutorialIsActive, what: "nobody asks for another spin");
            game.Run(3);
            Assert.False(tutorials.TutorialIsActive || tutorials.IsPageFinished(Page));

            game.Change(static player => player.AddEnergy(5));
            new Pupil(game).LearnUntil("attack", 300);

            Assert.Equal(4, game.Network.Count(Spin));
        },
        newcomer: static player =>
        {
            Course.Named("first").Prepare(player);
            player.State.Gifts.GuidedEnergy = 1000;
        });

    [Fact]
    public void A_lesson_whose_spin_got_no_answer_goes_on_when_the_player_comes_back_to_the_machine() => PlayedGame.Play(
        static game =>
        {
            const string Page = "spin_until_attack1";
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(() => tutorials.IsPageCompleteUntil(Page, 2), 300, "the second spin");
            game.GiveUpFirstCall(Spin, isHeard: false);
            new Pupil(game).LearnUntil(() => !tutorials.TutorialIsActive, 60, "the lesson breaks off");
            game.Run(10);
            Assert.False(tutorials.TutorialIsActive || tutorials.IsPageFinished(Page));

            game.MendNetwork();
            game.Container.Resolve<IWindowManager>().GetWindows().LastOrDefault()?.Close();
            game.Run(1);
            game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
            game.Until(() => game.Screens is { IsInTransition: false, CurrentSectorName: ChunksSettings.PlayerVillage });
            game.Run(1);
            game.Screens.MoveToSectorByName(ChunksSettings.SlotGame);
            game.Until(() => tutorials.CurrentPageId == Page, 10, "the lesson goes on");

            Assert.True(tutorials.IsPageCompleteUntil(Page, 2));
            new Pupil(game).LearnUntil("attack", 300);
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void A_lesson_that_is_told_again_isnt_over_without_its_spin() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.Game.Container.Resolve<ITutorialManager>().CurrentPageId == "attack", 300, "the visit");
            game.StartAgain();
            game.Enter();
            game.GiveUpFirstCall(Spin, isHeard: false);
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            game.Until(() => tutorials.CurrentPageId == "spin_until_attack1", what: "the last spin is to come again");

            new Pupil(game).LearnUntil(() => !tutorials.TutorialIsActive, 60, "the lesson breaks off");

            Assert.False(tutorials.IsPageFinished("spin_until_attack1"));
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void A_lesson_that_was_killed_at_its_last_words_isnt_over_without_its_spin() => PlayedGame.Play(
        static game =>
        {
            game.GiveUpFirstCall(Spin, isHeard: false);
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            game.Until(() => tutorials.CurrentPageId == "spin_until_attack1", what: "the last spin is to come again");

            new Pupil(game).LearnUntil(() => !tutorials.TutorialIsActive, 60, "the lesson breaks off");

            Assert.False(tutorials.IsPageFinished("spin_until_attack1"));
        },
        newcomer: static player =>
        {
            Course.Named("first").Prepare(player);
            player.State.TutorialPages =
                [new("build_tutor_page", 1, IsFinished: true), new("swipe_to_slots_tutor_page", 2, IsFinished: true), new("spin_until_attack1", 4)];
        });

    [Fact]
    public void A_first_house_that_the_server_refuses_can_be_built_again() => PlayedGame.Play(
        static game =>
        {
            const string Step = "village/upgrade";
            Pupil pupil = new(game);
            game.Decline(Step);
            game.DelayAnswers(TimeSpan.FromSeconds(1), Step);
            pupil.LearnUntil(() => game.Network.Count(Step) == 1, 300, "the first house");
            game.WaitFor<InternetDialogueWindow>();
            game.MendNetwork();
            game.Press<InternetDialogueWindow>();

            pupil.LearnUntil("build_tutor_page", 300);
        },
        newcomer: Course.Named("first").Prepare);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_first_stone_may_hit_anything_but_no_hand_points_at_a_wall(bool isWallAlone) => PlayedGame.Play(
        game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(() => game.IsUnderClouds && tutorials.IsPageFinished("spin_until_attack1"), 300, "the visit begins");
            game.Until(
                () =>
                {
                    foreach (var house in isWallAlone && game.Enemy is { } rival ? rival.Model.HouseModels.Values : [])
                    {
                        house.SetLevel(house.Bonus == HouseBonus.Wall ? 1 : 0);
                    }

                    return tutorials.CurrentPageId == "attack";
                },
                what: "the lesson begins");
            game.Run(2);
            var wall = game.Village.HouseContainerViews.First(static place => place.Bonus == HouseBonus.Wall);
            Assert.Equal(isWallAlone, game.See<FingerPointer>() is null);
            Assert.NotSame(wall.AttackParticles.Badge, game.See<LessonView>()!.Pointed);

            game.Click(wall.TargetTransform);
            game.Until(() => tutorials.IsPageFinished("attack"), 10, "the lesson is over");
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void Who_has_no_present_to_get_from_Facebook_goes_on_after_a_second() => PlayedGame.Play(
        static game =>
        {
            List<(double At, bool IsActive)> changes = [];
            game.Game.Container.Resolve<ITutorialManager>().TutorialIsActiveChangeEvent +=
                (_, isActive) => changes.Add((game.Game.Loop.RealTime.Seconds, isActive));

            new Pupil(game).LearnUntil("facebook_connect_rewards", 60);

            int end = changes.FindLastIndex(static change => !change.IsActive);
            Assert.InRange(changes[end].At - changes[end - 1].At, 1, 1.3);
        },
        newcomer: static player =>
        {
            player.State.Village = VillageState.Empty(level: 1);
            player.State.TutorialPages =
                [.. KnownPages.All.Where(static page => page.PageId is not ("bet_x" or "facebook_connect_rewards"))];
        });

    [Fact]
    public void Auto_spin_comes_before_the_first_siege() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(() => pupil.Seen.Contains("spin_until_campaign"), 300, "a siege is due");
            Assert.True(game.Game.Container.Resolve<ITutorialManager>().IsPageFinished("spin_until_autospin"));
        },
        newcomer: static player =>
        {
            Course.Named("campaign").Prepare(player);
            player.State.Spins.Count = 10;
            player.State.TutorialPages = [.. player.State.TutorialPages.Where(static page => page.PageId != "spin_until_autospin")];
        });

    [Fact]
    public void The_last_spins_before_auto_spin_bring_single_coins_at_any_bet() => PlayedGame.Play(
        static game =>
        {
            game.Until(() => game.See<LessonView>()?.Pointed is SpinButtonViewController, what: "the reels are shown");
            long energy = game.ReadPlayer().energy;
            game.Click(game.See<BetButton>()!);
            new Pupil(game).LearnUntil("spin_until_autospin", 300);

            int singleCoins = 0;
            game.Change(player => singleCoins = player.State.Spins.Chosen[SlotType.SingleCoin]);
            Assert.Equal((2, 2, energy - 4), (singleCoins, game.Network.Count(Spin), game.ReadPlayer().energy));
        },
        newcomer: Course.Named("autospin").Prepare);

    [Fact]
    public void Who_has_spun_enough_is_only_told_of_auto_spin() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil("spin_until_autospin", 60);
            Assert.Equal(0, game.Network.Count(Spin));
        },
        newcomer: static player =>
        {
            Course.Named("autospin").Prepare(player);
            player.State.Spins.Count = 20;
        });

    [Fact]
    public void Whose_village_is_hit_before_his_second_siege_comes_home_to_repair_it() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil("campaign", 900);
            pupil.LearnUntil(() => game.See<LessonView>()?.Pointed is CityView, 900, "he is to besiege a city again");
            game.Change(static player =>
                player.State.Village = player.State.Village.With(HouseBonus.Home, new(VillageSettingsRecord.Stages, IsBroken: true)));

            pupil.LearnUntil(() => game.Stage.Scene is MainScene, 60, "he is home");
        },
        Course.Named("campaign").Prepare);

    [Theory]
    [InlineData("campaign")]
    [InlineData("campaign1")]
    public void A_siege_that_the_server_refuses_is_taught_again(string page) => PlayedGame.Play(
        game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            Pupil pupil = new(game);
            pupil.LearnUntil(() => tutorials.CurrentPageId == page && game.See<LessonView>()?.Pointed is CityView, 900, "the city is shown");
            game.Change(static player =>
                player.State.Village = player.State.Village.With(HouseBonus.Home, new(VillageSettingsRecord.Stages, IsBroken: true)));
            pupil.LearnUntil(() => game.Stage.Scene is MainScene, 60, "the player is home");
            Assert.False(tutorials.IsPageFinished(page));

            game.Change(static player => player.State.Village = player.State.Village.With(HouseBonus.Home, new(VillageSettingsRecord.Stages)));
            pupil.LearnUntil(page, 900);
            game.Change(player => Assert.Equal(page == "campaign" ? 1 : 2, player.State.Campaign.Cities[0].Hits));
        },
        Course.Named("campaign").Prepare);

    [Fact]
    public void Who_has_no_coins_for_the_first_house_finds_the_list_at_any_building() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
            game.Until(() => game.See<LessonView>()?.Pointed is Button, what: "the button is shown");
            var build = (Button)game.See<LessonView>()!.Pointed!;
            game.Change(static player => player.TakeCoins(player.Coins));
            game.Click(build);
            game.Until(() => game.See<LessonView>() is null, what: "the page has broken off");

            game.Click(build);
            game.Run(1);
            Assert.Null(game.See<VillageBuildingWindow>());
            game.Click(game.Village.HouseContainerViews[0].TargetTransform);

            game.WaitFor<VillageBuildingWindow>();
        },
        newcomer: static player =>
            player.State.TutorialPages = [.. KnownPages.All.Where(static page => page.PageId != "build_tutor_page")]);

    [Fact]
    public void Who_has_spent_everything_on_the_first_house_still_hears_of_its_star() => PlayedGame.Play(
        static game =>
        {
            game.Change(static player => player.TakeCoins(player.Coins));
            game.Until(() => game.Container.Resolve<IPlayerModel>().MoneyAmount.CurrentValue == 0, what: "the coins are spent");
            game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
            new Pupil(game).LearnUntil("build_tutor_page", 30);
        },
        newcomer: static player =>
        {
            player.State.TutorialPages = [.. KnownPages.All.Where(static page => page.PageId != "build_tutor_page")];
            player.State.Village = player.State.Village.With(HouseBonus.TownHall, new(1));
        });

    [Fact]
    public void The_first_throw_waits_for_the_lesson_about_it() => PlayedGame.Play(
        static game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(() => game.See<DuelScreen>() is not null, 300, "the duel begins");
            while (tutorials.CurrentPageId != "duel")
            {
                game.Click(game.See<DuelScreen>()!.DiceButton);
            }

            game.Run(3);
            Assert.Equal(0, game.Network.Count("duel/dice"));
        },
        newcomer: Course.Named("duel").Prepare);

    [Theory]
    [InlineData(2, false)]
    [InlineData(2, true)]
    [InlineData(5, false)]
    [InlineData(7, false)]
    [InlineData(7, true)]
    public void Who_leaves_the_first_duel_or_lets_the_computer_sleep_learns_the_rest(int step, bool sleeps) => PlayedGame.Play(
        game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            Pupil pupil = new(game);
            DuelGame duel = new(game);
            pupil.LearnUntil(
                () => tutorials.IsPageCompleteUntil("duel", step) && game.See<LessonView>() is { Pointed: not null }, 300, "the lesson is on");
            if (sleeps)
            {
                game.ServerTime.Advance(TimeSpan.FromSeconds(12));
                game.Game.Loop.Step(12);
            }
            else
            {
                duel.Leave(game);
                duel.Until(() => game.See<DuelResultWindow>() is not null, 30, "he is home");
                Assert.False(tutorials.IsPageFinished("duel"));
                duel.Collect(game);
                duel.Search(game);
            }

            pupil.LearnUntil("duel", 300);
        },
        newcomer: Course.Named("duel").Prepare);

    [Fact]
    public void Who_wants_to_leave_as_the_first_duel_begins_can_say_so_before_it_is_explained() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.GoToFirst(game);
            duel.Until(() => game.See<StartCounterController>() is not null, 30, "the duel is counted down");
            double last = game.Game.Loop.RealTime.Seconds + 4;
            duel.Until(() => game.Game.Loop.RealTime.Seconds > last, 10, "it is about to begin");

            game.Click(DuelGame.ScreenOf(game)!.ExitButton);
            game.Run(1);
            game.Press(Texts.CommonYes);

            duel.Until(() => game.See<DuelResultWindow>() is not null, 20, "he is home");
        },
        DuelGame.PrepareFirst);

    [Fact]
    public void The_first_throw_can_be_thought_over_for_as_long_as_it_takes() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(
                () => game.See<DuelScreen>() is { } screen && game.See<LessonView>()?.Pointed == screen.DiceButton, 300, "he is to throw");
            var duel = (DuelController)game.Container.Resolve<IDuelController>();
            DuelGame clock = new(game);

            clock.Until(() => duel.CurrentTime.CurrentValue == 4, 20, "the clock runs");
            clock.Until(() => duel.TimerIsPaused, 2, "it stops in the last seconds");
            double end = game.Game.Loop.RealTime.Seconds + 30;
            clock.Until(() => game.Game.Loop.RealTime.Seconds > end, 40, "half a minute has passed");

            Assert.Equal(3, duel.CurrentTime.CurrentValue);
            clock.In(game, () => game.Click(game.See<DuelScreen>()!.DiceButton));
            clock.Until(() => game.See<DuelScreen>()!.Arena.Player2.HP < 100, 15, "the throw has hit");
        },
        newcomer: Course.Named("duel").Prepare);

    [Fact]
    public void The_dice_wait_until_he_has_read_of_his_gate() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(
                () => game.See<LessonView>()?.MessageView is { Alpha: > 0, Message: var words } && words == Texts.TutorialDuelGateText,
                300, "there is a gate");
            Assert.False(game.Game.Container.Resolve<ITutorialManager>().IsPageCompleteUntil("duel", 6));
            int throws = game.Network.Count("duel/dice");

            game.Click(game.See<DuelScreen>()!.DiceButton);
            game.Run(2);

            Assert.Equal(throws, game.Network.Count("duel/dice"));
            pupil.LearnUntil(() => game.Network.Count("duel/dice") > throws, 5, "the dice roll");
        },
        newcomer: Course.Named("duel").Prepare);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_hand_comes_when_a_great_win_has_been_seen(bool minimises) => PlayedGame.Play(
        game =>
        {
            new Pupil(game).LearnUntil(() => game.Network.Count(Spin) == 2, 300, "he spins for chests");
            if (minimises)
            {
                game.Window.Minimise();
                game.Run(10);
                game.Window.Restore();
            }

            var win = game.Container.Resolve<ISlotGameController>().View.Effects.CoinWinEffect;
            game.Until(() => win.IsPlaying, what: "he has won");

            game.WaitFor<FingerPointer>();

            Assert.False(win.IsPlaying);
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void A_guided_spin_waits_for_the_hand() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.Network.Count(Spin) == 1, 300, "he spins");
            game.Run(0.5);
            var machine = game.Container.Resolve<SlotGameModel>();
            game.Until(() => !machine.SpinIsRoll.Value, what: "the reels stand");
            game.Run(0.5);

            game.Click(game.See<SpinButtonViewController>()!);
            game.Run(0.5);
            Assert.False(machine.SpinIsRoll.Value);

            game.WaitFor<FingerPointer>();
            game.Click(game.See<SpinButtonViewController>()!);
            game.Until(() => machine.SpinIsRoll.Value, 0.5, "the reels turn");
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void News_of_auto_spin_comes_when_the_last_reel_stands() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.Network.Count(Spin) == 2, 300, "he spins for the last time");
            var machine = game.Container.Resolve<SlotGameModel>();
            game.Until(() => !machine.SpinIsRoll.Value, what: "the reels stand");

            game.Until(() => game.See<UnlockMessageViewController>() is not null, 0.25, "he is told");
        },
        newcomer: Course.Named("autospin").Prepare);

    [Fact]
    public void A_press_that_began_before_a_lesson_doesnt_lead_away_from_it() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil("campaign", 300);
            game.Until(() => game.See<VillageButton>() is { IsOn: true });
            var way = game.See<VillageButton>()!.Button;
            var finger = way.ToWindow(way.Rectangle.Center);
            game.Until(() => game.Stage.Touches.HitsAt(finger)[0] == way);
            game.Game.Container.Resolve<ITutorialManager>().TutorialIsActiveChangeEvent += (_, _) => game.Stage.Touches.Release(finger);

            game.Stage.Touches.Press(finger);
            game.Until(() => game.See<LessonView>() is not null);
            game.Run(3);

            Assert.Equal(ChunksSettings.SlotGame, game.Screens.CurrentSectorName);
        },
        newcomer: Course.Named("campaign").Prepare);

    [Fact]
    public void A_page_waits_for_a_window_that_opens_in_between() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(() => game.See<LessonView>()?.Pointed is not null, 30, "something is pointed at");
            var view = game.See<LessonView>()!;
            VillageHintWindow window = new(HouseBonus.Home);
            game.Container.Resolve<IWindowManager>().Show(window);
            game.Run(1);
            Assert.False(view.Visible);

            window.Close();
            game.Run(1);
            Assert.True(view.Visible);
            pupil.LearnUntil("build_tutor_page", 60);
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void It_stays_dark_between_a_window_and_the_lesson_that_follows()
    {
        using var game = PlayedGame.Open(Course.Named("first").Prepare);
        game.PressStart();
        game.AwaitScreens();
        bool isClosed = false;
        game.Container.Resolve<IWindowManager>().WindowClosedEvent += _ => isClosed = true;
        new Pupil(game).LearnUntil(() => isClosed, 60, "the greeting is over");

        game.Until(
            () =>
            {
                float lesson = game.See<LessonView>()?.Blend.Alpha ?? 0;
                float light = (1 - lesson) * (1 - (game.See<Dusk>()?.Alpha ?? 0));
                Assert.True(light < 0.4f, $"There are {light:P0} of the light.");
                return lesson == 1;
            },
            5, "the lesson has darkened the screen");
    }

    [Fact]
    public void It_stays_dark_between_the_invitation_to_the_first_duel_and_the_way_there() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.See<DuelFirstWindow>() is not null, 300, "he is invited");
            game.Run(1);

            game.Press(Texts.DuelFirstPlay);

            Assert.InRange(game.See<Dusk>()?.Alpha ?? 0, 0.8f, 1);
        },
        newcomer: Course.Named("duel").Prepare);

    [Fact]
    public void News_that_were_never_told_come_however_much_the_player_has_done() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil("unlock_collections", 120);
            Assert.Contains("unlock_collections", pupil.Seen);
        },
        newcomer: static player =>
        {
            MakeVeteran(player);
            player.State.TutorialPages = [.. KnownPages.All.Where(static page => page.PageId != "unlock_collections")];
        });

    [Fact]
    public void Who_has_played_before_there_were_pages_sees_none() => PlayedGame.Play(
        static game =>
        {
            game.Run(5);
            Assert.Null(game.See<LessonView>());
        },
        newcomer: MakeVeteran);

    private static void TakeFirstCity(PlayedGame game)
    {
        new Pupil(game).LearnUntil("campaign2", 600);
        Assert.Equal((1, 1), (game.Container.Resolve<VillageModel>().Level, game.Network.Count("collectTaxes")));
        new Pupil(game).LearnUntil("riot", 300);
    }

    private static void MakeVeteran(ServerPlayer player)
    {
        var state = player.State;
        state.TutorialPages = [];
        state.Village = VillageState.Empty(6);
        state.Spins.Count = 500;
        (state.Counts.Attacks, state.Counts.Raids, state.Counts.Duels) = (9, 9, 1);
        state.Cards.Counts = Enumerable.Range(1, 12).ToDictionary(static card => card, static _ => 1);
        state.Pets.Found["racoon"] = new(Level: 2, IsIntroduced: true);
    }
}
