using HoardQuest.Backend.Players;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Village;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.TutorialPages;

public sealed class FirstHoursTests
{
    public static MatrixTheoryData<string, (int Width, int Height)> Windows => new(Course.Names, [(608, 1080), (1920, 1080), (270, 640)]);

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
            Pupil pupil = new(game);
            pupil.LearnUntil(() => game.See<VillageBuildingWindow>() is not null, 30, "the list is shown");
            game.Until(() => game.See<VillageBuildingWindow>() is null, 2, "the list has closed by itself");

            pupil.LearnUntil("build_tutor_page", 30);
        },
        newcomer: static player =>
        {
            player.State.TutorialPages = [.. KnownPages.All.Where(static page => page.PageId != "build_tutor_page")];
            player.State.Village = player.State.Village.With(HouseBonus.TownHall, new(1));
        });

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
