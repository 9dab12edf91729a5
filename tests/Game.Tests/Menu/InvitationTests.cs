/*
 * Checks that a signed-in player can invite friends, that a friend who comes pays once, and that
 * an invitation without a result can be repeated. One Browser object is shared between the test
 * and the running game: changing its Person decides whom the next visit brings back. SignIn
 * therefore comes first, while the browser still answers for the player, and only then is a friend
 * put in. Befall arms a network fault just before the call it should hit, and CloseWindows and
 * AwaitButton clear the screen and wait for the next step.
 */
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Player;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Attack;

namespace HoardQuest.Game.Tests.Menu;

/// <summary>A player who has signed in, and brings friends along.</summary>
public sealed class InvitationTests
{
    /// <summary>
    /// Each row pairs a trouble with the path it strikes, either the call that reports the
    /// invitation or the one that asks for rewards. The first row is the undisturbed case.
    /// </summary>
    [Theory]
    [InlineData("nothing", "")]
    [InlineData("lost", "guest/invites")]
    [InlineData("doubled", "guest/invites")]
    [InlineData("refused", "guest/invites")]
    [InlineData("lost", "guest/checkRewards")]
    [InlineData("doubled", "guest/checkRewards")]
    [InlineData("late", "guest/checkRewards")]
    public void A_friend_who_comes_pays_once_whatever_befalls_a_call(string trouble, string call)
    {
        Browser browser = new();
        PlayedGame.Play(
            game =>
            {
                SignIn(game);
                game.SpendLastEnergy();
                game.WaitFor<FacebookFreeSpinsInviteWindow>();
                // From here on the browser answers with the friend. Set before SignIn, this would
                // have signed the player himself in as Ben.
                browser.Person = "Ben";
                Befall(game, trouble, call);
                game.Press(Texts.AccountInviteButton);
                // The wait asks for more than zero calls instead of exactly one, as a doubled or
                // repeated call may bring the count higher.
                game.Until(() => game.Network.Count("guest/invites") > 0, what: "the server is told");
                AwaitButton(game);
                using (var friend = game.OpenAnother(new Browser("Ben")))
                {
                    friend.SignInFromTitle();
                }

                game.Step();
                // The booked coins are read after the friend has come but before the restart that
                // pays, so the reward can be measured as a difference.
                long coins = game.BookedCoins;
                game.StartAgain();
                game.AwaitScreens();
                CloseWindows(game, until: () => game.See<FacebookFreeSpinsRewardWindow>() is not null);
                var news = game.WaitFor<FacebookFreeSpinsRewardWindow>();
                Assert.Contains(news.FindAll<Label>(), static label => label.Text.StartsWith("Ben ", StringComparison.Ordinal));
                // One friend is worth 250_000, and the booked coins and the counted ones must both
                // have risen by just that much.
                Assert.Equal((coins + 250_000, coins + 250_000), (game.BookedCoins, game.CountedCoins));
                // Energy may lie anywhere from 25 to 27, both included, so the check leaves room
                // for a little more than the lowest amount.
                Assert.InRange(game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue, 25, 27);

                // A second start on a mended network shows that the reward is spent: no reward
                // window among the gifts, and the same booked coins as before.
                game.MendNetwork();
                game.StartAgain();
                game.AwaitScreens();
                List<IWindow> shown = [];
                game.Container.Resolve<IWindowManager>().WindowOpenedEvent += shown.Add;
                game.TakeGifts();
                Assert.DoesNotContain(shown, static window => window is FacebookFreeSpinsRewardWindow);
                Assert.Equal(coins + 250_000, game.BookedCoins);
            },
            browser: browser);
    }

    [Theory]
    [InlineData(Browser.Nobody)]
    [InlineData("cancel")]
    [InlineData("silence")]
    public void Who_invites_nobody_can_do_so_later(string choice)
    {
        Browser browser = new();
        PlayedGame.Play(
            game =>
            {
                SignIn(game);
                game.Container.Resolve<IWindowManager>().Show(new FacebookFreeSpinsInviteWindow());
                game.WaitFor<FacebookFreeSpinsInviteWindow>();
                // Visits are counted before the press, because signing in may have used the
                // browser already.
                int visits = browser.Visits;
                // In the first row the browser comes back with nobody. In the other two Person is
                // null, and the test itself ends the wait by cancelling or by letting time pass.
                browser.Person = choice == Browser.Nobody ? choice : null;
                game.Press(Texts.AccountInviteButton);
                game.Until(() => browser.Visits > visits, what: "the browser asks");
                if (choice == "cancel")
                {
                    game.Press(Texts.AccountBrowserCancel);
                }
                else if (choice == "silence")
                {
                    // Ten minutes at 60 seconds per frame pass in 10 frames.
                    game.Pass(TimeSpan.FromMinutes(10), secondsPerFrame: 60);
                }

                // The button must be usable again after each way of inviting nobody, and no
                // invitation may have reached the server by then.
                AwaitButton(game);
                Assert.Equal(0, game.Network.Count("guest/invites"));

                browser.Person = "Ben";
                game.Press(Texts.AccountInviteButton);
                // Since the count was zero above, exactly one call means that the repeated attempt
                // was reported once.
                game.Until(() => game.Network.Count("guest/invites") == 1, what: "the server is told");
            },
            browser: browser);
    }

    [Fact]
    public void Who_finds_no_friend_to_attack_can_invite_one()
    {
        Browser browser = new();
        PlayedGame.Play(
            game =>
            {
                SignIn(game);
                game.SetOut(VillageType.Attack);
                game.Press(Texts.AttackFriends);
                game.WaitFor<VillageSelectFriendToAttackWindow>();
                browser.Person = "Cleo";
                game.Press(Texts.AccountInviteButton);
                game.Until(() => game.Network.Count("guest/invites/1003") == 1, what: "the server is told");

                // The player cancels another one, and closes the list at once.
                browser.Person = null;
                game.Press(Texts.AccountInviteButton);
                game.Press(Texts.AccountBrowserCancel);
                // The list closes at once, without waiting for the cancelled visit to settle. The
                // second that follows lets whatever the visit left behind run with the list gone.
                game.See<VillageSelectFriendToAttackWindow>()!.Close(immediately: true);
                game.Run(1);
            },
            browser: browser);
    }

    [Fact]
    public void A_press_beside_it_closes_good_news_but_no_offer() => PlayedGame.Play(static game =>
    {
        var windows = game.Container.Resolve<IWindowManager>();
        Assert.True(StaysAfterPress(windows.Show(new FacebookFreeSpinsConnectWindow())));
        Assert.True(StaysAfterPress(windows.Show(new FacebookFreeSpinsInviteWindow())));
        Assert.False(StaysAfterPress(windows.Show(new FacebookFreeSpinsRewardWindow("Ben"))));

        // Tells whether the window is still active after a click beside it. It is closed in either
        // case and given 0.6 seconds, so that the next one isn't judged with this one in the way.
        bool StaysAfterPress(IWindow window)
        {
            game.Run(1.5);
            // A window that had never become active would otherwise look like one closed by the
            // press.
            Assert.True(window.IsActive);
            game.Click(new Microsoft.Xna.Framework.Vector2(540, 60));
            game.Run(0.1);
            bool stays = window.IsActive;
            window.Close();
            game.Run(0.6);
            return stays;
        }
    });

    /// <summary>
    /// Leaves a signed-in player with no window open. Gifts are taken first, then three seconds let
    /// late windows appear before the rest are closed.
    /// </summary>
    private static void SignIn(PlayedGame game)
    {
        game.StartAgain();
        game.SignInFromTitle();
        game.TakeGifts();
        game.Run(3);
        CloseWindows(game, until: () => game.Container.Resolve<IWindowManager>().GetWindows().Length == 0);
    }

    /// <summary>
    /// The condition is read before anything is closed, and once it holds nothing more is closed in
    /// that pass. That is how the window a caller waits for survives, while the others go one pass
    /// after another.
    /// </summary>
    private static void CloseWindows(PlayedGame game, Func<bool> until) => game.Until(
        () =>
        {
            bool isDone = until();
            Array.ForEach(
                game.Container.Resolve<IWindowManager>().GetWindows(), window => _ = !isDone && window.IsActive && window.Close());
            return isDone;
        },
        what: "nothing else is in the way");

    /// <summary>
    /// Looks for the caption across the whole stage, as the button appears in different windows,
    /// and asks for one that is both on and open to presses.
    /// </summary>
    private static void AwaitButton(PlayedGame game) => game.Until(
        () => game.Stage.FindAll<Button>().Any(static button => button is { IsOn: true, Interactable: true } && button.Caption?.Key == Texts.AccountInviteButton),
        what: "more can be invited");

    /// <summary>
    /// Lost answers and refusals strike only once, so that a repeated call can succeed. A trouble
    /// without a case, such as "nothing", leaves the network as it is.
    /// </summary>
    private static void Befall(PlayedGame game, string trouble, string call)
    {
        switch (trouble)
        {
            case "lost":
                game.LoseAnswers(call, most: 1);
                break;
            case "doubled":
                game.DoubleCalls(call);
                break;
            case "refused":
                game.RefuseCalls(call, most: 1);
                break;
            case "late":
                game.DelayAnswers(TimeSpan.FromSeconds(30), call);
                break;
        }
    }
}
