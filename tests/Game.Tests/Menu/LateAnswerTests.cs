/*
 * Checks that an answer meant for one player does nothing to the one who plays after him. The
 * usual path is to sign in, delay the answer to one path, start the action and sign out while the
 * answer is still on its way. The test then lets the delay run out and looks at the next player's
 * models, stored state or windows. The order matters: the delay must be set before the action, and
 * the models are resolved again after the sign-out, so that they show what the player of that
 * moment sees.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Tests.TutorialPages;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.TutorialPages;
using R3;
using static HoardQuest.Game.Tests.Menu.SignInSteps;

namespace HoardQuest.Game.Tests.Menu;

/// <summary>An answer that comes when somebody else plays already.</summary>
public sealed class LateAnswerTests
{
    /// <summary>
    /// Each known page but "collections", so that the albums are the one lesson left to learn.
    /// </summary>
    private static readonly CompletedTutorialPagesDataRecord[] AllButAlbums =
        [.. KnownPages.All.Where(static page => page.PageId != "collections")];

    [Fact]
    public void A_free_meal_that_he_hears_of_late_isnt_taken_from_whoever_plays_then() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: "pets/free_feeding");
            // The task is kept instead of awaited, because the player has to sign out while it
            // runs.
            var meal = game.Container.Resolve<IPetsController>().FeedThePet("leo", feedForFree: true);
            SignOut(game);

            // Only an unfinished task shows that the answer comes after the change of players. It
            // is then awaited, so that its effects are in before the check.
            Assert.False(meal.IsCompleted);
            game.Await(meal);
            // The Unix epoch stands for a free meal that hasn't been taken. A late answer written
            // to the wrong player would move the time on.
            Assert.Equal(DateTime.UnixEpoch, game.Container.Resolve<IPlayerModel>().FreeFeedTime.CurrentValue);
        },
        newcomer: static player =>
        {
            Settle(player);
            // The pet is already found and introduced, so that it can be fed at once.
            player.State.Pets.Found["leo"] = new PetRecord(IsIntroduced: true);
        },
        browser: new Browser());

    [Fact]
    public void A_present_for_his_kind_word_that_comes_late_is_still_there_for_whoever_plays_then() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            ClearTheWay(game);
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: "receiveRewardBeforeReview");
            // The event is raised by hand, which brings up the question about a review without
            // finishing a village.
            game.Container.Resolve<GlobalEventsModel>().OnGreatVillageFinished.OnNext(Unit.Default);
            game.Run(1);
            game.Press(Texts.RateusButtonYes);
            game.Run(1);
            game.Press(Texts.RateusButtonSure);
            SignOut(game);
            ClearTheWay(game);
            // Forty seconds outlast the delay of 30, so the answer has come by the time of the
            // checks.
            game.Run(40);

            // The call must have gone out once. Without it, the missing window and the missing key
            // below would hold for the wrong reason.
            Assert.Equal(1, game.Network.Count("receiveRewardBeforeReview"));
            Assert.Null(game.See<TemplateWindow>());
            // The key is built for whoever plays now, so this looks into the next player's
            // preferences and not those of the one who signed out.
            Assert.False(game.Game.Systems.Preferences.HasKey(game.Container.Resolve<IRESTService>().KeyOfPlayer("__RATE_US_PRESENT")));
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 3),
        browser: new Browser());

    [Fact]
    public void What_he_has_learned_isnt_stored_for_whoever_plays_next_on_a_slow_line() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            // No path is named here, so the slow line isn't limited to the calls about lessons.
            game.DelayAnswers(TimeSpan.FromSeconds(4));
            var tutorials = game.Container.Resolve<ITutorialManager>();
            // Two pages are finished back to back, so that with answers taking four seconds the
            // second is still to be dealt with when the player signs out.
            tutorials.RestoreTutorialPage("first", 1, markAsFinished: true);
            tutorials.RestoreTutorialPage("second", 1, markAsFinished: true);
            SignOut(game);

            // Change serves only to read here: it hands over the state of the player who is signed
            // in now.
            game.Change(static next => Assert.DoesNotContain(next.State.TutorialPages, static page => page.PageId is "first" or "second"));
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void What_the_server_still_notes_of_his_lessons_isnt_learned_by_whoever_plays_next() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            ClearTheWay(game);
            game.DelayAnswers(TimeSpan.FromSeconds(60), to: "guest/meta/set");
            game.Screens.MoveToSectorByName(ChunksSettings.Collection);
            // The pupil learns just until the first note goes out, and its answer is then held
            // back for 60 seconds while the players change.
            new Pupil(game).LearnUntil(() => game.Network.Count("guest/meta/set") > 0, 60, "the server is told");
            // The next player also lacks only the albums page, so finding it in his state
            // afterwards would show that the lesson had passed over to him.
            game.Prepare(static next => next.State.TutorialPages = AllButAlbums);
            SignOut(game);
            game.Run(5);

            game.Change(static next => Assert.DoesNotContain(next.State.TutorialPages, static page => page.PageId == "collections"));
        },
        newcomer: static player =>
        {
            Settle(player);
            player.State.TutorialPages = AllButAlbums;
        },
        browser: new Browser());

    [Fact]
    public void A_building_that_he_hears_of_late_doesnt_stand_in_the_village_of_whoever_plays_then() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            game.DelayAnswers(TimeSpan.FromSeconds(60), to: "village/upgrade");
            // The upgrade is started and left to itself, as its answer is held back beyond the
            // sign-out.
            game.Container.Resolve<VillageModel>().ContainerControllers[0].Controller.Upgrade();
            SignOut(game);
            var houses = game.Container.Resolve<VillageModel>().HouseModels.Values;
            List<int> seen = [];
            // Stages are collected over the whole minute instead of read at its end, so a house
            // that rises and falls back again is caught too.
            using var stages = Observable.Merge(houses.Select(static house => house.Stage)).Subscribe(seen.Add);
            game.Run(60);

            Assert.All(seen, static stage => Assert.Equal(0, stage));
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void An_album_that_pays_late_doesnt_fill_that_of_whoever_plays_then() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            game.DelayAnswers(TimeSpan.FromSeconds(60), to: "collection/collect");
            var paid = game.Container.Resolve<IGlobalCollectionsController>().Collect(2);
            SignOut(game);
            Assert.False(paid.IsCompleted);
            // The wait may last 90 seconds, as the 60 of the delay would leave no margin.
            game.Await(paid, seconds: 90);

            var album = game.Container.Resolve<ICombinedCollectionsModel>().Collections[2];
            // Both values matter: a late answer could mark the album as collected or count its
            // cards for the wrong player.
            Assert.Equal((0, false), (album.CompletedCount, album.HasBeenCollected.Value));
        },
        newcomer: static player =>
        {
            Settle(player);
            // One of each card in collection 2 makes that album complete, and the entry set to
            // false below leaves its reward still to be collected.
            foreach (var card in player.Settings<CollectionsSettings>().cards.Values.Where(static card => card.collectionId == 2))
            {
                player.State.Cards.Counts[(int)card.id] = 1;
            }

            player.State.Cards.Collections = new() { [2] = false };
        },
        browser: new Browser());

    /// <summary>By the time the stone is reported, its player has signed out, so the expired token can't be renewed.</summary>
    [Fact]
    public void A_stone_that_cant_be_reported_is_no_concern_of_whoever_plays_then() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            game.SetOut(VillageType.Attack);
            // The first report is given up unheard and answers on that path are delayed as well,
            // so the trouble with it is still unsettled when the player signs out.
            game.GiveUpFirstCall("village/attack/", isHeard: false);
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: "village/attack/");
            game.Strike();
            game.GoHome();
            SignOut(game);
            // Thirty seconds match the delay, which began to count before the walk home and the
            // sign-out, so the failure has had its time to show.
            game.Run(30);

            Assert.Null(game.See<InternetDialogueWindow>());
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void A_pet_that_couldnt_be_chosen_is_no_concern_of_whoever_plays_then() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            game.GiveUpFirstCall("pets/select/", isHeard: false);
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: "pets/select/");
            // The second pet is chosen, so the list must hold at least two. Nothing waits for the
            // result, which comes after the sign-out.
            game.Container.Resolve<IPetsController>().Select(game.Container.Resolve<IPetsModel>().Pets[1].ID);
            SignOut(game);
            game.Run(30);

            Assert.Null(game.See<InternetDialogueWindow>());
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Whoever_plays_next_isnt_promised_the_village_that_another_would_have_attacked() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            game.SetOut(VillageType.Attack);
            // The delay is set after setting out and before the strike, so it holds back what is
            // asked about the next victim from then on.
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: "victim/attack");
            game.Strike();
            game.GoHome();
            SignOut(game);
            // What is announced is noted once the next player is there, and must be the same after
            // the late answer has had its time.
            var announced = Announce();
            game.Run(30);

            Assert.Equal(announced, Announce());

            (string, long) Announce()
            {
                var victim = game.Container.Resolve<AttackEnemyModel>();
                return (victim.Name.Value, victim.Coin.Value);
            }
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Friends_who_are_found_late_arent_those_of_the_next_player() => PlayedGame.Play(
        static game =>
        {
            // Ben needs a game of his own before he can be found as a friend.
            using (var friend = game.OpenAnother(new Browser("Ben")))
            {
                friend.SignInFromTitle();
            }

            game.Step();
            SignInFromMenu(game);
            game.StartAgain();
            // The delay follows the restart and precedes the awaited screens, so that it covers
            // the search for friends during this start.
            game.DelayAnswers(TimeSpan.FromSeconds(50), to: "/friends");
            game.AwaitScreens();
            ClearTheWay(game);
            // No friends yet means that the answer is still on its way. The 60 seconds after the
            // sign-out then outlast the 50 of its delay.
            Assert.False(HasFriends(game));

            SignOut(game);
            ClearTheWay(game);
            game.Run(60);

            Assert.False(HasFriends(game));
        },
        newcomer: Settle,
        browser: new Browser());
}
