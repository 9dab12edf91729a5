using HoardQuest.Backend.Players;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Game.App;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.SpinButton;
using HoardQuest.Game.Tests.Campaign;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.TutorialPages;

public sealed class MapAndPetLessonTests
{
    private const string Flag = "guest/meta/set";

    [Fact]
    public void After_a_siege_the_hand_leads_from_the_city_to_the_way_home_and_goes() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(() => game.See<LessonView>()?.Pointed is CityView, 300, "the city");
            var atCity = game.WaitFor<FingerPointer>().ToWindow(default);
            var middle = game.See<LessonView>()!.Pointed!.ToWindow(default);
            Assert.True(Vector2.Distance(middle - new Vector2(10, 0), atCity) < 2);
            var home = game.Stage.Find<CampaignHud>()!.ButtonToMap.Button;
            pupil.LearnUntil(() => game.See<LessonView>()?.Pointed == home, 60, "the way home");

            var hand = game.WaitFor<FingerPointer>();
            Assert.True(Vector2.Distance(atCity, hand.ToWindow(default)) < 10);
            game.Run(2);
            Assert.True(Vector2.Distance(home.ToWindow(home.Rectangle.Center), hand.ToWindow(default)) < 100);
            game.Run(1.5);
            Assert.Null(game.See<FingerPointer>());

            game.Click(home);
            game.Until(() => game.Stage.Scene is MainScene, what: "he is at home");
        },
        newcomer: Course.Named("campaign").Prepare);

    [Fact]
    public void A_city_can_be_pressed_once_the_hand_has_appeared() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.See<FingerPointer>() is not null && game.See<CityView>() is not null, 300, "the city");
            var city = (CityView)game.See<LessonView>()!.Pointed!;
            var campaign = game.Container.Resolve<ICampaignController>();

            game.Click(city);
            game.Run(0.1);
            Assert.False(campaign.IsBusy);

            game.Run(1);
            game.Click(city);
            game.Until(() => campaign.IsBusy, 0.5, "the siege begins");
        },
        newcomer: Course.Named("campaign").Prepare);

    [Fact]
    public void The_first_siege_is_explained_also_if_the_player_goes_there_before_the_greeting()
    {
        using var game = PlayedGame.Open(static player =>
        {
            Course.Named("campaign").Prepare(player);
            player.State.TutorialPages = [.. KnownPages.All.Where(static page => page.PageId != "campaign")];
        });
        game.SignIn();
        game.Until(() => !game.Container.Resolve<LoaderScreenManager>().IsLocked, 10, "the game can be played");

        game.WinSiege();
        game.OpenMap(EnterPoint.SlotEnter);

        game.Until(() => game.See<LessonView>() is not null, 10, "the siege is explained");
    }

    [Fact]
    public void Albums_that_are_found_before_their_news_explain_themselves() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.Collection);
            game.Run(3);
            Assert.Null(game.See<LessonView>());

            game.Container.Resolve<VillageModel>().SetSkin(2);

            new Pupil(game).LearnUntil("collections", 60);
            Assert.False(game.Game.Container.Resolve<ITutorialManager>().IsPageFinished("unlock_collections"));
        },
        newcomer: static player =>
        {
            Course.Named("albums").Prepare(player);
            player.State.Village = VillageState.Empty(level: 1);
        });

    [Fact]
    public void The_first_duel_waits_until_the_player_has_heard_of_albums() => PlayedGame.Play(
        static game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            game.Until(() => tutorials.CurrentPageId == "unlock_collections", what: "the albums are announced");

            game.WaitFor<LessonView>().Destroy();
            game.Container.Resolve<IWindowManager>().CloseAll();
            game.Run(5);

            Assert.Null(tutorials.CurrentPageId);
        },
        newcomer: static player =>
        {
            Course.Named("duel").Prepare(player);
            player.State.TutorialPages = [.. player.State.TutorialPages.Where(static page => page.PageId != "unlock_collections")];
        });

    [Fact]
    public void A_pet_that_is_met_before_its_news_explains_itself() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
            game.Run(3);
            game.Container.Resolve<IWindowManager>().Show(new PetWindow(game.Screens));
            game.Run(3);
            Assert.Null(game.See<LessonView>());
            game.See<PetWindow>()!.Close();
            game.Run(3);

            game.Container.Resolve<VillageModel>().SetSkin(4);
            game.Container.Resolve<IWindowManager>().Show(new PetWindow(game.Screens));

            new Pupil(game).LearnUntil("pet", 60);
            Assert.False(game.Game.Container.Resolve<ITutorialManager>().IsPageFinished("unlock_pet"));
        },
        newcomer: static player =>
        {
            Course.Named("pet").Prepare(player);
            player.State.Village = VillageState.Empty(level: 3);
        });

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void Who_opens_the_cage_before_the_lesson_begins_still_learns_it(int secondsLater) => PlayedGame.Play(
        game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil("unlock_pet", 300);
            var blocker = game.Container.Resolve<TutorialBlocker>();
            blocker.Activate();
            var room = game.WaitFor<PetWindow>();
            game.Until(() => room.PetOpenButton.IsOn, what: "the cage can be opened");
            game.Click(room.PetOpenButton);
            game.Run(secondsLater);
            blocker.Deactivate();

            pupil.LearnUntil("pet", 120);
        },
        newcomer: Course.Named("pet").Prepare);

    [Fact]
    public void A_pet_that_gets_no_food_keeps_nobody_in_its_room() => PlayedGame.Play(
        static game =>
        {
            game.Decline(to: "pets/feeding");
            new Pupil(game).LearnUntil("pet", 300);
        },
        newcomer: Course.Named("pet").Prepare);

    [Fact]
    public void A_meal_counts_as_soon_as_the_pet_has_it() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.Network.Count("pets/feeding") > 0, 300, "the pet eats");
            game.Run(0.5);

            Assert.True(game.Game.Container.Resolve<ITutorialManager>().IsPageCompleteUntil("pet", 2));
        },
        newcomer: Course.Named("pet").Prepare);

    [Fact]
    public void Who_has_trained_his_first_pet_need_not_do_so_again() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.Network.Count("pets/feeding_exp") > 0, 300, "the pet learns");
            game.Run(1);

            game.See<PetWindow>()!.Close();

            game.Until(() => game.Game.Container.Resolve<ITutorialManager>().IsPageFinished("pet"), 10, "the lesson is over");
            Assert.Equal(1, game.Network.Count("petsAvailable"));
        },
        newcomer: Course.Named("pet").Prepare);

    [Theory]
    [InlineData("albums")]
    [InlineData("autospin")]
    [InlineData("duel")]
    public void Who_has_learned_everything_can_spin_while_the_server_still_notes_it(string course) => PlayedGame.Play(
        static game =>
        {
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: Flag);
            new Pupil(game).LearnUntil(() => game.Network.Count(Flag) > 0, 600, "the server is told");
            game.Run(3);
            game.See<DuelFirstWindow>()?.Close();
            game.Run(1);

            game.Click(game.WaitFor<SpinButtonViewController>());
            game.Run(0.5);

            Assert.True(game.Container.Resolve<SlotGameModel>().SpinIsRoll.Value);
        },
        newcomer: Course.Named(course).Prepare);

    [Theory]
    [InlineData("albums", "collections")]
    [InlineData("autospin", "spin_until_autospin")]
    public void Who_leaves_before_the_server_has_noted_what_he_knows_is_not_told_again(string course, string page) => PlayedGame.Play(
        game =>
        {
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: Flag);
            new Pupil(game).LearnUntil(() => game.Network.Count(Flag) > 0, 600, "the server is told");
            game.Run(3);

            game.OpenMap(EnterPoint.UserEnter);

            Assert.True(game.Game.Container.Resolve<ITutorialManager>().IsPageFinished(page));
        },
        newcomer: Course.Named(course).Prepare);

    [Theory]
    [InlineData("campaign")]
    [InlineData("pet")]
    public void A_lesson_goes_on_while_the_server_still_notes_what_has_opened(string course) => PlayedGame.Play(
        game =>
        {
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: Flag);
            Pupil pupil = new(game);
            pupil.LearnUntil(() => game.Network.Count(Flag) > 0, 600, "the server is told");

            pupil.LearnUntil(
                () => game.See<LessonView>()?.MessageView is { Alpha: 1 } || game.Game.Container.Resolve<ITutorialManager>().IsPageFinished("pet"),
                seconds: 5,
                "the lesson goes on");
        },
        newcomer: Course.Named(course).Prepare);
}
