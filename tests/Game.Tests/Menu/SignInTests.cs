/*
 * Plays signing in from the guest's first press to the account's game on another computer, with
 * broken lines, lost answers and restarts on the way. Most tests start from Settle, so level 3 and
 * the coins prove that the guest's own game has come along. Trouble is set on the network before
 * the menu is opened and mended before the restart where the game has to recover. Tests about
 * things that must not appear subscribe to opened windows or let time run before they look.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Game.App;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Tests.Duel;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.Village;
using static HoardQuest.Game.Tests.Menu.SignInSteps;

namespace HoardQuest.Game.Tests.Menu;

/// <summary>A player who keeps the game in an account, takes it elsewhere, and meets friends.</summary>
public sealed class SignInTests
{
    [Fact]
    public void His_game_comes_along_and_waits_for_him_on_every_computer() => PlayedGame.Play(
        game =>
        {
            // Both amounts are taken while he is a guest. The 500,000 coins and 25 energy of the
            // present are added on top, so a present lost or given twice shows in the sums.
            long coins = game.Coins + 500_000, energy = game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue;
            OpenMenu(game);
            game.Until(() => game.Stage.Find<PlayerPanel>()!.IsReceiving, what: "the present flies");
            AwaitPerson(game);
            Assert.Equal(("Ann", 3, coins), Describe(game));
            Assert.Equal(energy + 25, game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue);
            // The coins on screen and the booked ones are compared separately, since the counters
            // could be right while the balance behind them is not.
            Assert.Equal(coins, game.BookedCoins);

            // A second game with a browser of its own stands for another computer; it must find
            // the same name, level and coins through the account alone.
            using (var elsewhere = game.OpenAnother(new Browser()))
            {
                elsewhere.SignInFromTitle();
                Assert.Equal(("Ann", 3, coins), Describe(elsewhere));
            }

            game.StartAgain();
            game.AwaitScreens();
            Assert.Equal(("Ann", 3, coins), Describe(game));
            // The player's name must not get into the log.
            Assert.DoesNotContain(game.Game.Systems.Log.Recent, static line => line.Text.Contains("Ann", StringComparison.Ordinal));
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Who_signs_in_while_he_is_greeted_hears_his_news_after_that() => PlayedGame.Play(
        static game =>
        {
            // The news are there before he signs in, so they compete with the greeting; the test
            // passes when their window opens in the end.
            game.Change(static player =>
                player.State.News = [new NewsState(InteractionType.AttackSuccessful, "Boris", "1", player.Call.Now)]);
            SignInInGreeting(game);
            game.WaitFor<VillageInteractionsWindow>();
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void How_his_duel_ended_isnt_told_to_whoever_plays_by_then() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            var duel = DuelGame.Begin(game);
            // The duel is won on the server and the game restarted, so the result is something the
            // game must ask for anew.
            game.Change(static player => DuelGame.Win(player, DuelReward.Energy));
            game.StartAgain();
            // Holds back answers about duels for fifteen seconds, so that the result can arrive
            // when its player has already signed out.
            game.DelayAnswers(TimeSpan.FromSeconds(15), to: "/duels/");
            game.AwaitScreens();
            game.TakeGifts();
            SignOut(game);
            ClearTheWay(game);
            // Longer than the delay of fifteen seconds, so an answer asked for before the sign-out
            // has come by the time the window is looked for.
            game.Run(20);

            Assert.Null(game.See<DuelResultWindow>());
        },
        newcomer: DuelGame.Prepare,
        browser: new Browser());

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Of_two_changes_of_accounts_at_once_the_second_waits_for_the_first(bool leaves)
    {
        // Kept in a variable because the person behind the browser changes in the middle of the
        // test.
        Browser browser = new();
        PlayedGame.Play(
            game =>
            {
                // The first change is a sign-out with true and a sign-in with false. Neither is
                // waited for, so the second one starts while the first may still be under way.
                if (leaves)
                {
                    SignInFromMenu(game);
                    PressSignOut(game);
                }
                else
                {
                    game.Container.Create<FacebookLinkForRewardStrategy>().Link().Forget();
                }

                browser.Person = "Ben";
                game.Await(game.Container.Create<FacebookLinkForRewardStrategy>().Link(), 120);
                ClearTheWay(game);

                var (name, _, coins) = Describe(game);
                Assert.Equal(("Ben", game.BookedCoins), (name, coins));
                // The profile and the cloud user must agree: if the two changes ran into each
                // other, one could be left with the first person.
                Assert.Equal("Ben", game.Container.Resolve<CloudAuth>().CurrentUser!.DisplayName);
            },
            newcomer: Settle,
            browser: browser);
    }

    [Fact]
    public void What_a_late_answer_told_of_the_guest_doesnt_stay_on_screen() => PlayedGame.Play(
        static game =>
        {
            var shown = ((PlayerModel)game.Container.Resolve<IPlayerModel>()).DuelTokensAmount;
            // Writes 99 into the model by hand, as a late answer about the guest would. A lower
            // value afterwards shows that signing in has put the account's own amount in its
            // place.
            shown.Value = 99;
            SignInFromMenu(game);
            game.Until(() => shown.Value < 99, what: "his own tokens are shown");
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void What_a_guest_has_been_offered_isnt_offered_to_him_again_when_he_has_signed_in() => PlayedGame.Play(
        static game =>
        {
            List<IWindow> shown = [];
            // Subscribed only now, so an offer the guest saw before doesn't count; a SaleWindow
            // opened from here on would be a repetition.
            game.Container.Resolve<IWindowManager>().WindowOpenedEvent += shown.Add;
            SignInFromMenu(game);
            game.Run(30);

            Assert.DoesNotContain(shown, static window => window is SaleWindow);
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void His_calendar_has_a_present_on_a_new_day_also_after_he_has_signed_in() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            var calendar = game.Container.Resolve<IMarathonService>();
            // Today's present is taken first, otherwise HasPresent could be true from the start
            // and the new day would prove nothing.
            game.Await(calendar.ReceiveRewards());
            Assert.False(calendar.HasPresent);

            game.ServerTime.Advance(TimeSpan.FromDays(1));
            // Changes nothing in the player's state; only the server's clock has moved, and the
            // calendar must notice that.
            game.Change(static _ => { });
            game.Until(() => calendar.HasPresent, what: "there is a new day");
        },
        newcomer: Settle,
        browser: new Browser());

    [Theory]
    [InlineData("accounts/signIn")]
    [InlineData("account/exists")]
    [InlineData("account/move")]
    [InlineData("guest/receiveReward")]
    public void Nothing_is_lost_if_the_game_is_closed_in_the_middle(string moment) => PlayedGame.Play(
        game =>
        {
            long coins = game.Coins;
            bool hasCome = false;
            // Lets the first matching request through to the server and then keeps its answer
            // back, as if the game were closed between the two. The server has done its part and
            // the game doesn't know it, which is the moment when something could be lost or done
            // twice.
            game.Network.Trouble = async (request, pass, cancellation) =>
            {
                var answer = await pass(request, cancellation);
                // Requests after the first match get their answers, so only one moment is broken
                // in each case. The path is compared by its end, whatever stands before it.
                if (hasCome || !request.RequestUri!.AbsolutePath.EndsWith(moment, StringComparison.Ordinal))
                {
                    return answer;
                }

                hasCome = true;
                return await Network.StaySilent(game.Game.Loop, cancellation);
            };
            OpenMenu(game);
            game.Until(() => hasCome, what: moment);
            game.Step();

            game.MendNetwork();
            game.StartAgain();
            var login = game.Stage.Permanent.Find<LoginScreen>()!;
            // Both ends are allowed, depending on how far signing in had got: the game goes
            // straight to the main scene, or the title shows its guest button at full size.
            game.Until(
                () => login.Guest is { IsOn: true, Parent.Scale: 1 } || game.Stage.Scene is MainScene { Ready.CurrentValue: true },
                what: "he is in, or may choose");
            if (game.Stage.Scene is not MainScene)
            {
                game.Click(login.Guest);
                game.AwaitScreens();
            }

            Assert.Equal(3, Describe(game).Level);
            // Not an equality, because the present of the sign-in may or may not have been added
            // by then.
            Assert.True(game.Coins >= coins);
        },
        newcomer: Settle,
        browser: new Browser());

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void Who_never_hears_whether_his_game_has_moved_finds_it_at_the_next_start(bool hasMoved, bool isLineStillBroken) => PlayedGame.Play(
        game =>
        {
            long coins = game.Coins;
            // The game never gets an answer in either case; isHeard decides whether the move has
            // taken place on the server all the same.
            game.GiveUpFirstCall("account/move", isHeard: hasMoved);
            OpenMenu(game);
            game.WaitFor<RequestTimeoutWindow>();

            game.MendNetwork();
            // With 0 no call is refused. With 1 the first account call after the restart fails
            // too, and the player has to try again before he can go on.
            game.RefuseCalls("accounts/", most: isLineStillBroken ? 1 : 0);
            game.StartAgain();
            if (isLineStillBroken)
            {
                game.TryAgain();
            }

            // If the game has moved, it opens by itself; if not, he is still on the title and has
            // to press start. Both ways lead to level 3 and the same coins.
            if (!hasMoved)
            {
                game.PressStart();
            }

            game.AwaitScreens();
            Assert.Equal((3, coins), (Describe(game).Level, game.Coins));
        },
        newcomer: Settle,
        browser: new Browser());

    [Theory]
    [InlineData("accounts/")]
    [InlineData("signIn/token")]
    public void Who_cant_be_signed_in_for_a_broken_line_hears_of_it_and_tries_again(string broken) => PlayedGame.Play(
        game =>
        {
            // Only one call fails, so the single press on trying again must be enough to finish
            // signing in.
            game.RefuseCalls(broken, most: 1);
            OpenMenu(game);
            game.TryAgain();
            AwaitPerson(game);
        },
        newcomer: Settle,
        browser: new Browser());

    [Theory]
    [InlineData("graph/me")]
    [InlineData("graph/me/friends")]
    public void Who_signs_in_on_a_bad_line_has_his_name_and_his_friends(string broken) => PlayedGame.Play(
        game =>
        {
            // Nobody presses anything after this refusal, so the game itself has to get over the
            // failed call and still show the name and the friends.
            game.RefuseCalls(broken, most: 1);
            SignInFromMenu(game);
            Assert.Equal(("Ann", true), (Describe(game).Name, HasFriends(game)));
        },
        newcomer: Settle,
        browser: new Browser());

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_changes_his_mind_on_the_title_or_has_no_browser_has_his_buttons_back(bool isMissing) => PlayedGame.Play(
        game =>
        {
            // There is no person behind this browser, so signing in can't finish; with isMissing
            // there isn't even a browser to open.
            using var elsewhere = game.OpenAnother(new Browser(null) { IsMissing = isMissing });
            var login = elsewhere.Stage.Permanent.Find<LoginScreen>()!;
            // A scale of 1 means that the button has finished appearing. The same condition is
            // used at the end, so the title must return to just this state after the cancel.
            elsewhere.Until(() => login.Facebook is { IsOn: true, Parent.Scale: 1 }, what: "the way in is open");
            elsewhere.Click(login.Facebook);
            elsewhere.Press(Texts.AccountBrowserAgain);
            elsewhere.Press(Texts.AccountBrowserCancel);
            elsewhere.Until(() => login.Facebook is { IsOn: true, Parent.Scale: 1 }, what: "he can choose again");
        },
        browser: new Browser());
}
