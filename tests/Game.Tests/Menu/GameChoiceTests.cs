/*
 * Checks what happens when a guest's account turns out to have another game already, and he goes
 * on with that one or keeps the one from here. A test first lets a second client or PlayElsewhere
 * create the other game, then brings up the choice in the menu, in the greeting or on the title,
 * and answers it. Describe gives the values that tell the two games apart, so it is read before
 * the choice wherever the guest's own game must survive. The tests share no state: each gets its
 * own PlayedGame, its own Browser and a newcomer prepared by Settle.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Menu.Profile;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot.Windows;
using HoardQuest.Game.Tests.Tutorials;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;
using R3;
using static HoardQuest.Game.Tests.Menu.SignInSteps;

namespace HoardQuest.Game.Tests.Menu;

/// <summary>A player whose account has another game already.</summary>
public sealed class GameChoiceTests
{
    [Fact]
    public void Who_turns_to_his_other_game_isnt_told_what_has_happened_to_this_one() => PlayedGame.Play(
        static game =>
        {
            // The news has to be in this game's state before the player turns away, or the empty
            // visitor list at the end would prove nothing.
            game.Change(static player =>
                player.State.News = [new NewsState(InteractionType.AttackSuccessful, "Boris", "1", player.Call.Now)]);
            TurnToOtherGameInGreeting(game);
            AwaitPerson(game);

            Assert.Empty(game.Container.Resolve<VisitorNews>().Visitors);
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Who_turns_to_his_other_game_is_given_what_waits_there_and_not_what_this_one_lacks() => PlayedGame.Play(
        static game =>
        {
            // Taking exactly the energy he has leaves none, which is the lack that
            // ZeroEnergyRewardWindow would answer if it followed him into the other game.
            game.Change(static player => player.TakeEnergy(player.Energy));
            TurnToOtherGameInGreeting(game);
            List<IWindow> gifts = [];
            // Listening begins after the choice and before the other person is awaited, so windows
            // of the guest's own greeting don't count. The list also keeps windows that have
            // closed again by the time of the check.
            game.Container.Resolve<IWindowManager>().WindowOpenedEvent += gifts.Add;
            AwaitPerson(game);
            game.Run(2);

            Assert.Single(gifts, static window => window is FacebookReceiveFreeRewardsWindow);
            Assert.DoesNotContain(gifts, static window => window is ZeroEnergyRewardWindow);
        },
        newcomer: Settle,
        browser: new Browser());

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_has_two_games_chooses(bool goesOnThere) => PlayedGame.Play(
        game =>
        {
            // The other game is made by a second client with a browser of its own, which is
            // disposed of before the first client goes on.
            using (var elsewhere = game.OpenAnother(new Browser()))
            {
                elsewhere.SignInFromTitle();
            }

            game.Step();
            // The guest is described before the menu opens. Read after the choice, the values
            // would only be compared with themselves.
            var guest = Describe(game);
            OpenMenu(game);
            var window = game.WaitFor<GameChoiceWindow>();
            game.Run(0.5);
            // The window lists the game from here first and the other one second, so index 1 goes
            // on there and index 0 stays.
            game.Click(window.FindAll<Button>().ElementAt(goesOnThere ? 1 : 0));
            ClearTheWay(game);
            game.Run(1);

            // The other game shows as Ann at level 0 with 250_000, while staying must give back
            // the guest's values unchanged. The spin afterwards shows that the chosen game can
            // really be played.
            Assert.Equal(goesOnThere ? ("Ann", 0, 250_000) : guest, Describe(game));
            Assert.NotNull(game.Spin(SlotType.Defence));
        },
        newcomer: Settle,
        browser: new Browser());

    /// <summary>The player may take so long to choose that the credential from the browser has expired.</summary>
    [Theory]
    [InlineData(0, null)]
    [InlineData(2, null)]
    [InlineData(0, "accounts/")]
    public void Who_turns_to_his_other_game_is_offered_its_present_whenever_he_answers(int hours, string? broken) => PlayedGame.Play(
        game =>
        {
            PlayElsewhere(game);
            OpenMenu(game);
            game.WaitFor<GameChoiceWindow>();
            // Two hours at 60 seconds per frame take 120 frames, and the rows with 0 hours answer
            // without a wait.
            game.Pass(TimeSpan.FromHours(hours), secondsPerFrame: 60);
            // Rows without a broken path name "nowhere", so that the same steps serve all three.
            // The last row has calls to "accounts/" refused until the network is mended below.
            game.RefuseCalls(broken ?? "nowhere");
            GoOnThere(game);
            game.WaitFor<StartAwardWindow>().Close();
            Assert.Equal(("Ann", 0, 250_000), Describe(game));

            // The present has to outlast both a refused call and a restart, so it is taken only
            // after the network is mended and the game has started again.
            game.MendNetwork();
            game.StartAgain();
            game.WaitFor<StartAwardWindow>().Close();
            game.Press<FacebookReceiveFreeRewardsWindow>();
            // The wait ends only at exactly 750_000 coins, so a present that is paid twice in one
            // go fails as well.
            game.Until(() => game.Coins == 750_000, what: "the present is theirs");
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Who_prefers_the_game_from_here_on_the_title_goes_on_with_it() => PlayedGame.Play(
        static game =>
        {
            using (var elsewhere = game.OpenAnother(new Browser()))
            {
                elsewhere.SignInFromTitle();
            }

            game.Step();
            var guest = Describe(game);
            game.StartAgain();
            TestAnalytics reports = new();
            // The recorder is bound before the click on the login button, so that the events from
            // that click on reach it.
            game.Game.Container.Rebind<IAnalyticsController>(reports);
            var login = game.Stage.Permanent.Find<LoginScreen>()!;
            // The pattern also fails while the button is null, so the click comes only once it
            // exists, is on and its parent has grown to full scale.
            game.Until(() => login.Facebook is { IsOn: true, Parent.Scale: 1 }, what: "the way in is open");
            game.Click(login.Facebook);
            game.Press<GameChoiceWindow>(); // the first game is the one from here
            game.AwaitScreens();

            Assert.Equal(guest, Describe(game));
            // The filter keeps both the start of a login and its outcome. As the lists are
            // compared whole, a repeated report, a wrong order or an added login by another way
            // fails too.
            Assert.Equal(
                ["Technical started_log_in_via_facebook", "Technical logged_in_as_guest"],
                reports.Events.Where(static told => told.Contains("log_in_") || told.Contains("logged_in_")));
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void A_name_that_the_server_confirms_late_isnt_given_to_the_next_player() => PlayedGame.Play(
        static game =>
        {
            PlayElsewhere(game);
            // The delay is set before the name is sent, and 50 seconds leave time to change games
            // while the answer is on its way.
            game.DelayAnswers(TimeSpan.FromSeconds(50), to: "profile/change");
            var change = game.Container.Resolve<IGuestProfileController>().ChooseProfileData("Guest", 1);
            OpenMenu(game);
            GoOnThere(game);
            AwaitPerson(game);
            // This makes sure that the answer is really late. Had it come before the change of
            // games, the test would pass without touching the case it is for.
            Assert.False(change.IsCompleted);
            game.Await(change);

            Assert.Equal("Ann", Describe(game).Name);
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Who_changes_at_the_wheel_to_a_game_without_one_comes_to_the_reels() => PlayedGame.Play(
        static game =>
        {
            PlayElsewhere(game);
            game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
            // The wheel must be reached for good before the menu opens, otherwise the change would
            // start from a screen still in motion.
            game.Until(() => game.Screens is { IsInTransition: false, CurrentSectorName: ChunksSettings.Wheel });
            OpenMenu(game);
            GoOnThere(game);
            AwaitPerson(game);
            // Level 0 shows that the other game is the one being played, and a village at that
            // level has no wheel yet to stay at.
            Assert.Equal(0, Describe(game).Level);

            Assert.Equal(ChunksSettings.SlotGame, game.Screens.CurrentSectorName);
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void What_a_guest_has_asked_for_before_he_turns_to_his_other_game_doesnt_open_there() => PlayedGame.Play(
        static game =>
        {
            PlayElsewhere(game);
            game.StartAgain();
            game.SignIn();
            game.WaitFor<FacebookFreeSpinsConnectWindow>();
            game.Run(1);
            var windows = game.Container.Resolve<IWindowManager>();
            // The pet window is requested while the connect window is still there, so the request
            // is pending when the player turns to his other game.
            windows.Show(new PetWindow(game.Screens));
            game.Press(Texts.AccountConnectButton);
            GoOnThere(game);
            // Only a profile of the Facebook type shows that the change is through. The two
            // seconds after it give a leftover request time to open its window, so its absence
            // means something.
            game.Until(
                () => game.Container.Resolve<IPlayerModel>().Profile.CurrentValue is { UserType: UserType.Facebook },
                seconds: 120, what: "he is known");
            game.Run(2);

            Assert.Null(game.See<PetWindow>());
        },
        newcomer: Settle,
        browser: new Browser());

    /// <summary>
    /// Stops right after the choice without waiting for the other person, so that callers can
    /// attach listeners before AwaitPerson.
    /// </summary>
    private static void TurnToOtherGameInGreeting(PlayedGame game)
    {
        PlayElsewhere(game);
        SignInInGreeting(game);
        GoOnThere(game);
    }
}
