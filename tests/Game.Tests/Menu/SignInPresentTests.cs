/*
 * Plays the sign-in present through whole runs of the game: pressed too early, received by a guest
 * from the menu, put off by a trip to the map, closed untaken, and offered when energy is gone. A
 * test that expects a window waits for it with Press or WaitFor; one that expects none lets some
 * seconds run first, because an immediate look would pass before the window had a chance to open.
 * The newcomer callback sets the player's state on the server, such as his village or the lessons
 * he has learned.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Player;
using HoardQuest.Game.Tests.Campaign;
using static HoardQuest.Game.Tests.Menu.SignInSteps;

namespace HoardQuest.Game.Tests.Menu;

/// <summary>What a player is given for signing in.</summary>
public sealed class SignInPresentTests
{
    [Fact]
    public void Who_presses_before_the_present_is_there_can_take_it_when_it_has_come() => PlayedGame.Play(
        static game =>
        {
            game.StartAgain();
            // This answer comes six seconds late, so the first press falls before the present is
            // there. The eight seconds that follow outlast the delay, and the second press can
            // take it.
            game.DelayAnswers(TimeSpan.FromSeconds(6), to: "facebook/connect/data");
            game.SignInFromTitle();
            // Read before the present is taken, so that the growth of 500,000 below is measured
            // from the right balance.
            long coins = game.Coins;
            game.Press<FacebookReceiveFreeRewardsWindow>();
            game.Run(8);
            game.Press<FacebookReceiveFreeRewardsWindow>();
            game.Until(() => game.Coins == coins + 500_000, what: "the present is theirs");
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void What_a_guest_has_for_signing_in_is_on_the_counters_at_once() => PlayedGame.Play(
        static game =>
        {
            long coins = game.Coins;
            List<IWindow> shown = [];
            // Subscribed before the menu is opened, so that a window that opens and closes again
            // in between is caught too.
            game.Container.Resolve<IWindowManager>().WindowOpenedEvent += shown.Add;
            OpenMenu(game);
            game.Until(() => game.CountedCoins == coins + 500_000, what: "the coins are there");
            // The coins may be counted before a window would open, so ten more seconds are given
            // for an unwanted one to show up.
            game.Run(10);

            Assert.DoesNotContain(shown, static window => window is FacebookReceiveFreeRewardsWindow);
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Who_goes_to_the_map_before_his_present_has_come_takes_it_at_home() => PlayedGame.Play(
        static game =>
        {
            game.StartAgain();
            game.SignInFromTitle();
            game.OpenMap(EnterPoint.UserEnter);
            game.LeaveMap();

            game.Press<FacebookReceiveFreeRewardsWindow>();

            var windows = game.Container.Resolve<IWindowManager>();
            game.Until(() => windows.GetWindow(typeof(FacebookReceiveFreeRewardsWindow)) is null, what: "he has it");
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Present_that_was_not_taken_in_the_greeting_comes_again_before_the_next_start() => PlayedGame.Play(
        static game =>
        {
            // This leaves the present closed but not taken; the press that follows succeeds only
            // if the window opens a second time without a restart.
            LeavePresentInGreeting(game);

            game.Press<FacebookReceiveFreeRewardsWindow>();

            var player = game.Container.Resolve<IPlayerModel>();
            game.Until(() => player.Profile.CurrentValue is { ReceivedConnectReward: true }, what: "the present is theirs");
            game.Run(10);
            Assert.Null(game.See<FacebookReceiveFreeRewardsWindow>());
        },
        newcomer: static player => player.State.TutorialPages = AllButLast,
        browser: new Browser());

    [Fact]
    public void After_a_way_home_from_the_map_it_waits_for_the_next_start() => PlayedGame.Play(
        static game =>
        {
            LeavePresentInGreeting(game);
            // By now the present has been closed twice, once in the greeting and once after it.
            // The way home from the map must not bring it a third time, but a restart must.
            game.WaitFor<FacebookReceiveFreeRewardsWindow>().Close();
            game.OpenMap(EnterPoint.UserEnter);
            game.LeaveMap();
            game.Run(10);
            Assert.Null(game.See<FacebookReceiveFreeRewardsWindow>());

            game.StartAgain();
            game.WaitFor<FacebookReceiveFreeRewardsWindow>();
        },
        newcomer: static player => player.State.TutorialPages = AllButLast,
        browser: new Browser());

    [Fact]
    public void After_the_last_lesson_it_comes_again_only_at_the_next_start() => PlayedGame.Play(
        static game =>
        {
            LeavePresentInGreeting(game);
            // This newcomer isn't given AllButLast, and that is what differs from the tests above:
            // here closing the present in the greeting is followed by silence until the restart.
            game.Run(10);
            Assert.Null(game.See<FacebookReceiveFreeRewardsWindow>());

            game.StartAgain();
            game.WaitFor<FacebookReceiveFreeRewardsWindow>();
        },
        browser: new Browser());

    [Fact]
    public void Who_runs_out_of_energy_is_offered_the_present_for_signing_in_each_time() => PlayedGame.Play(
        static game =>
        {
            game.SpendLastEnergy();
            game.WaitFor<FacebookFreeSpinsConnectWindow>().Close();
            game.WaitFor<FreeSpinsForAdsOnEmptyEnergyWindow>();
            ClearTheWay(game);
            // Ten minutes pass in frames of a minute. The way is cleared before and after, since a
            // window left open would stand between the player and his next spin.
            game.Pass(TimeSpan.FromMinutes(10), secondsPerFrame: 60);
            ClearTheWay(game);

            game.SpendLastEnergy();
            game.WaitFor<FacebookFreeSpinsConnectWindow>();
            game.Press(Texts.AccountConnectButton);
            game.Run(5);

            // Energy was spent to the last, so the 25 are what signing in has brought. With energy
            // in hand again, the player must not be shown the shop.
            Assert.Equal(25, game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue);
            Assert.Null(game.See<NewShopWindow>());
        },
        newcomer: Settle,
        browser: new Browser());

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_signs_in_when_energy_runs_out_isnt_led_to_the_shop_even_if_it_brings_none(bool signsIn) => PlayedGame.Play(
        game =>
        {
            game.SpendLastEnergy();
            var offer = game.WaitFor<FacebookFreeSpinsConnectWindow>();
            if (signsIn)
            {
                game.Press(Texts.AccountConnectButton);
            }
            else
            {
                offer.Close();
            }

            game.Run(10);

            Assert.Equal(0, game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue);
            // The shop is absent exactly when he has signed in: with true it must be null, with
            // false, when the offer was merely closed, it must be open.
            Assert.Equal(signsIn, game.See<NewShopWindow>() is null);
        },
        newcomer: static player =>
        {
            // Both gifts are marked as taken already, so signing in adds no energy and the amount
            // stays at 0 in both cases. Without this the case with true would get energy and prove
            // nothing about the shop.
            player.State.Village = VillageState.Empty(0);
            (player.State.Gifts.ConnectRewardTaken, player.State.Gifts.ZeroEnergyTaken) = (true, true);
        },
        browser: new Browser());

    private static void LeavePresentInGreeting(PlayedGame game)
    {
        game.StartAgain();
        game.SignInFromTitle();
        var present = game.WaitFor<FacebookReceiveFreeRewardsWindow>();
        present.Close();
        // Waits for the window to be gone, or the next search for the same type could find this
        // one while it is still closing.
        game.Until(() => !present.Exists, what: "it is gone");
    }
}
