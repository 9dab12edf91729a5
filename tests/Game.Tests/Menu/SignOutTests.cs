/*
 * Plays several people one after another in the same run of the game, so that anything kept in
 * memory from the last player would show up with the next. A test signs in, leaves a trace such as
 * news, a badge, a purchase or a waiting window, signs out and checks that the guest doesn't get
 * it. Some then return to the account, where GoOnThere is needed because the fresh guest and the
 * account both have a game. Changing browser.Person decides who signs in next.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Village.Building;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Village;
using static HoardQuest.Game.Tests.Menu.SignInSteps;

namespace HoardQuest.Game.Tests.Menu;

/// <summary>A player who signs out, and whoever plays next on the same computer.</summary>
public sealed class SignOutTests
{
    [Fact]
    public void Somebody_else_on_the_same_computer_sees_only_his_own_game()
    {
        Browser browser = new();
        PlayedGame.Play(
            game =>
            {
                SignInFromMenu(game);
                // Kept to the end of the test, when Ann returns and must find the same name, level
                // and coins.
                var ann = Describe(game);
                var news = game.Container.Resolve<VisitorNews>();
                // The news are loaded by hand, so there is surely something in memory that signing
                // out must clear.
                game.Await(news.Load([new InteractionParameters { name = "Kuzma" }]));
                Assert.Single(news.Visitors);

                Assert.True(HasFriends(game));

                SignOut(game);
                ClearTheWay(game);
                Assert.Empty(news.Visitors);
                Assert.False(HasFriends(game));
                // A fresh guest has level 0 and 250,000 coins, not Ann's 3. Ben signs in from this
                // game, so he has 250,000 + 500,000 = 750,000.
                Assert.Equal((0, 250_000), (Describe(game).Level, game.Coins));
                browser.Person = "Ben";
                SignInFromMenu(game);
                Assert.Equal(("Ben", 0, 750_000), Describe(game));

                game.StartAgain();
                game.AwaitScreens();
                game.TakeGifts();
                Assert.Equal("Ben", Describe(game).Name);
                SignOut(game);
                browser.Person = "Ann";
                game.Press(Texts.AccountConnectButton);
                GoOnThere(game);
                AwaitPerson(game);
                Assert.Equal(ann, Describe(game));
            },
            newcomer: Settle,
            browser: browser);
    }

    [Fact]
    public void A_calendar_that_waits_for_its_turn_does_not_open_for_the_next_player() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            var calendar = game.Container.Resolve<IMarathonService>();
            var turns = game.Container.Resolve<Turns>();
            // While the turn is held the calendar can only queue. This keeps it waiting across the
            // sign-out, the very moment the test is about.
            using (turns.Hold(Turn.Calendar))
            {
                game.Change(static player => player.State.Village = VillageState.Empty(1));
                game.Until(() => calendar.Enabled.CurrentValue, what: "he has got the calendar");
                // Raises the event for a loaded slot game by hand, which makes the calendar ask
                // for its turn; the assertion makes sure that it really waits before the player
                // leaves.
                game.Container.Resolve<GlobalEventsModel>().OnSlotGameControllerLoaded.OnNext(new SlotGameControllerLoadedData(
                    game.Container.Resolve<ISlotGameController>(), game.Container.Resolve<ICameraMovementController>()));
                Assert.True(turns.IsAwaited(Turn.Calendar));

                SignOut(game);
                ClearTheWay(game);
                Assert.False(calendar.Enabled.CurrentValue);
            }

            // The hold has ended with the block, so the calendar's turn comes now. The extra
            // second gives its window time to open if it wrongly would.
            game.Until(() => !turns.IsAwaited(Turn.Calendar), what: "its turn has come");
            game.Run(1);
            Assert.Null(game.See<MarathonWindow>());
        },
        newcomer: static player => player.State.Village = VillageState.Empty(0),
        browser: new Browser());

    [Fact]
    public void Who_comes_back_in_the_same_run_is_told_his_news_once() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            game.Change(static player =>
                player.State.News = [new NewsState(InteractionType.AttackSuccessful, "Boris", "1", player.Call.Now)]);
            var news = game.Container.Resolve<VisitorNews>();
            game.Until(() => news.Visitors.Length > 0, what: "the news have come");

            SignOut(game);
            game.Press(Texts.AccountConnectButton);
            GoOnThere(game);
            AwaitPerson(game);

            // The same news come from the server a second time when he returns, so they must
            // replace the old ones; adding them would make two.
            Assert.Single(news.Visitors);
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void A_chest_on_his_map_marks_the_way_there_for_him_alone() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            var news = game.Container.Resolve<CampaignDataService>().BadgeIsShowed;
            // Puts a city into the model by hand to bring up the badge, which can take more than a
            // minute to appear.
            game.Container.Resolve<CampaignModel>().UpdateCities([new CityModel(0, CityState.Player)]);
            game.Until(() => news.CurrentValue, seconds: 70, what: "the way to the map is marked");

            SignOut(game);
            // The badge doesn't have to go at once, so six seconds are allowed before it is
            // checked.
            game.Run(6);

            Assert.False(news.CurrentValue);
        },
        browser: new Browser());

    [Fact]
    public void What_he_has_paid_for_waits_for_him_while_somebody_else_plays() => PlayedGame.Play(
        static game =>
        {
            // Taken before he signs in, because the purchase is noted under the guest's id and not
            // under the account.
            string guest = game.Container.Resolve<IRESTService>().UserId.CurrentValue!;
            // In this string the double braces insert the guest's id, while single ones belong to
            // the JSON.
            game.Game.Systems.Preferences.SetString(
                "unfinished_purchases", $$"""[{"Player":"{{guest}}","Transaction":"1","Product":"gold_1","Amount":null,"Cents":99}]""");
            SignInFromMenu(game);
            long coins = game.BookedCoins;

            SignOut(game);
            game.Run(5);
            // After five seconds the next guest still has just his 250,000, so the purchase hasn't
            // been credited to him. It is paid out, as 3,500,000 coins, only when the buyer is
            // back.
            Assert.Equal(250_000, game.BookedCoins);

            game.Press(Texts.AccountConnectButton);
            GoOnThere(game);
            AwaitPerson(game);
            game.Until(() => game.BookedCoins == coins + 3_500_000, what: "the coins are there");
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Prices_in_his_village_follow_his_own_coins_also_after_he_has_signed_out() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            SignOut(game);
            ClearTheWay(game);
            var price = game.Stage.Find<VillageBuildingUIView>()!.GetConcreteOverlayController(HouseBonus.Home).UpgradeButton;
            Assert.False(price.LooksDisabled);

            // With 250,000 coins the upgrade looked affordable. Taking them all must turn the
            // button off, which shows that the price follows the new guest's coins and not those
            // of the player who left.
            game.Change(static player => player.TakeCoins(player.Coins));
            game.Until(() => game.Coins == 0, what: "he has none left");
            Assert.True(price.LooksDisabled);
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Who_cant_sign_out_for_a_broken_line_hears_of_it_and_tries_again() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            // Set after signing in, which would otherwise use up the one refusal. Signing out
            // needs this call as well, since the next guest is signed in with it.
            game.RefuseCalls("accounts/signIn", most: 1);
            // SignOut can't be used here: it would wait for the guest while the game waits for the
            // player to try again.
            PressSignOut(game);
            game.TryAgain();
            // The player came with level 3 from Settle, so level 0 can only be the fresh guest's.
            game.Until(() => Describe(game).Level == 0, seconds: 120, what: "he has left");
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void A_greeting_that_has_to_wait_doesnt_tell_the_next_player_of_somebody_elses_friends()
    {
        Browser browser = new("Ben");
        PlayedGame.Play(
            game =>
            {
                // The other game has a browser of its own with Ann behind it, so it is her account
                // that gets a game, while Ben signs in here. That is why she is asked to choose
                // later on.
                PlayElsewhere(game);
                SignInFromMenu(game);
                // From now on the server names Cleo as a friend to be rewarded for, which gives
                // Ben's greeting something to tell after the restart.
                game.Alter("guest/checkRewards", """{"rewardGivenFor":["Cleo"]}""");
                game.StartAgain();
                game.AwaitScreens();
                List<IWindow> opened = [];
                game.Container.Resolve<IWindowManager>().WindowOpenedEvent += opened.Add;
                // All turns are held while the players change, so a greeting begun for Ben would
                // still be waiting when Ann is in.
                using (game.Container.Resolve<Turns>().Hold())
                {
                    SignOut(game);
                    browser.Person = "Ann";
                    game.Press(Texts.AccountConnectButton);
                    GoOnThere(game);
                    AwaitPerson(game);
                }

                // One round isn't enough, because a window that waits may open only after others
                // have closed. Each round lets at least three seconds pass, which gives the held
                // greeting half a minute to come out.
                for (int i = 0; i < 10; i++)
                {
                    ClearTheWay(game);
                }

                Assert.DoesNotContain(opened, static window => window is FacebookFreeSpinsRewardWindow);
            },
            newcomer: Settle,
            browser: browser);
    }
}
