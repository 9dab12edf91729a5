/*
 * Plays purchases from the press to the booked result, with coins, packs and chests bought in a
 * simulated game that talks to a running server. A test hands PlayedGame.Play a script, and often
 * a newcomer callback such as Rich that shapes the server's player before the script relies on it.
 * Scripts open the shop or call the store, disturb the network by delaying, losing, refusing or
 * doubling calls, and then step time on until a window or balance appears. Results are judged by
 * comparing what the game shows with what is booked, through Stock and AssertBooked, and by
 * counting calls to the server. Disturbances have to be set before the call they are meant to hit,
 * and MendNetwork ends them.
 */
using System.Globalization;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.Tests.App;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.Monetisation;

/// <summary>The shop with the real server behind it.</summary>
public sealed class PurchaseTests
{
    /// <summary>
    /// Walks through the products the shop model holds at run time, so a product added to the
    /// tuning is tested without a change here.
    /// </summary>
    [Fact]
    public void Every_product_brings_what_its_shelf_says() => PlayedGame.Play(
        game =>
        {
            // Chests are left out because they are paid for with coins and end in a window, while
            // the products here go through the till and end in a larger stock.
            foreach (var (product, value) in game.Container.Resolve<IIAPModel>().DynamicProducts
                .Where(static product => !product.Key.StartsWith("chest", StringComparison.Ordinal)))
            {
                // Taken anew for each product, since the purchases before it have already raised
                // the stock.
                long[] before = Stock(game);

                Assert.Equal(Result.Succes, game.Buy(product));

                var goods = ProductCatalog.GoodsOf(new ProductInfo(product, value.Value))!.Value;
                // The goods' type, cast to a number, is the index into Stock, so the order of that
                // array and the numbers of the enum have to agree. The product is part of both
                // tuples so that a failure names it.
                Assert.Equal((product, before[(int)goods.Type] + goods.Amount), (product, Stock(game)[(int)goods.Type]));
                AssertBooked(game);
            }
        },
        newcomer: Rich);

    /// <summary>
    /// The purchase is posted straight to the server, past the store and its till, so the coins can
    /// reach the screen only if the game takes in a change it didn't start through its shop.
    /// </summary>
    [Fact]
    public void Coins_that_a_game_of_an_earlier_version_buys_are_seen_there_too() => PlayedGame.Play(static game =>
    {
        game.Spin(SlotType.Defence);
        // Read after the spin, so that whatever the spin cost or won isn't counted as part of the
        // purchase.
        long coins = game.Coins;
        game.Await(game.Rest.Post(new PurchaseRequest("gold_1", "a-1")));
        Assert.Equal(coins + 3_500_000, game.Coins);
    });

    /// <summary>
    /// The player could afford the second chest too, so a second payment would not fail for lack of
    /// coins. The balance and the count of calls both have to show a single one.
    /// </summary>
    [Fact]
    public void A_chest_is_paid_for_once_and_opened() => PlayedGame.Play(
        game =>
        {
            long coins = game.Coins;
            game.Open(TypeProduct.Chest);
            game.PressChest();
            game.PressChest();
            game.WaitFor<ChestWindow>();

            Assert.Equal(coins - 7_200_000, game.Coins);
            AssertBooked(game);
            Assert.Equal(1, game.Network.Count("guest/gain"));
        },
        newcomer: Rich);

    /// <summary>
    /// The list first has to stand away from offset 0, or the check after the press would hold even
    /// if nothing had scrolled. No call may go out for a chest that can't be paid for.
    /// </summary>
    [Fact]
    public void A_chest_that_is_too_dear_shows_the_coins_at_once() => PlayedGame.Play(
        static game =>
        {
            game.Open(TypeProduct.Chest);
            var shelves = game.See<NewShopWindow>()!.Find<ScrollList>()!;
            Assert.NotEqual(0, shelves.Offset);

            game.PressChest();

            Assert.Equal(0, shelves.Offset);
            Assert.Equal(0, game.Network.Count("guest/gain"));
        },
        newcomer: static player =>
        {
            // Rich comes first for the village and the cards, then its coins are taken away again,
            // which leaves a balance of zero.
            Rich(player);
            player.TakeCoins(player.Coins);
        });

    [Fact]
    public void A_press_between_the_goods_does_nothing_and_one_on_the_curtains_leaves_the_shop() => PlayedGame.Play(static game =>
    {
        game.Open(TypeProduct.Gold);
        var shop = game.See<NewShopWindow>()!;
        var shelves = shop.Find<ScrollList>()!;

        game.Click(shelves.ToWindow(new(0, 0)));
        Assert.True(shop.IsActive);

        // Positions in the list count from its middle, so half the width is taken off to reach the
        // left edge and 30 is added to land just inside it. With a width of 1000 the press would
        // be at x = -470.
        game.Click(shelves.ToWindow(new(30 - (shelves.Width / 2), 0)));
        Assert.False(shop.IsActive);
    });

    [Fact]
    public void A_shop_that_was_there_before_the_store_names_its_prices_too() => PlayedGame.Play(static game =>
    {
        // The delay has to be in place before the restart, because the prices are asked for while
        // the game starts. It leaves time to open the shop before the store is ready.
        game.DelayAnswers(TimeSpan.FromSeconds(8), to: "iap/prices");
        game.StartAgain();
        game.SignIn();
        game.Container.Resolve<ShopEntrance>().Open(TypeProduct.Gold);
        // The label is found once and read again later, so the window that is already open has to
        // change its own text. Opening a new shop would not pass.
        var price = game.WaitFor<NewShopWindow>().Find<PriceTag>()!.Find<Label>()!;
        Assert.Equal("–", price.Text);

        game.Until(() => game.Container.Resolve<IIAPModel>().IsInit, what: "the store is open");

        Assert.Equal("1.99", price.Text);
    });

    [Fact]
    public void A_chest_that_was_bought_on_another_computer_is_left_to_that_one_first() => PlayedGame.Play(
        static game =>
        {
            // A gain of minus the chest's price, posted directly, is how a purchase from elsewhere
            // looks to the server. The game must hold back for at least half a second before it
            // opens the chest itself.
            game.Await(game.Rest.Post(new GainRequest { addCoins = -7_200_000 }));
            game.Run(0.5);
            Assert.Null(game.See<ChestWindow>());

            // Nobody has opened it there.
            game.WaitFor<ChestWindow>();
        },
        newcomer: Rich);

    /// <summary>
    /// The finger goes down before the screen is locked and comes up after it. A button that looked
    /// only at the release, or only at the press, could still leave for the village and lose sight
    /// of the chest.
    /// </summary>
    [Fact]
    public void Who_has_a_finger_on_the_way_out_when_a_chest_comes_stays_with_it() => PlayedGame.Play(
        static game =>
        {
            var wayOut = game.See<VillageButton>()!.Button;
            var place = wayOut.ToWindow(wayOut.Rectangle.Center);
            // Holding back the reward for half a second gives the script a span in which the
            // loader is locked and the finger can be lifted.
            game.DelayAnswers(TimeSpan.FromSeconds(0.5), to: "guest/GetReward");
            game.Await(game.Rest.Post(new GainRequest { addCoins = -7_200_000 }));
            game.Stage.Touches.Press(place);
            game.Until(() => game.Container.Resolve<LoaderScreenManager>().IsLocked, what: "the chest is on its way");

            game.Stage.Touches.Release(place);
            game.WaitFor<ChestWindow>();

            Assert.Equal(ChunksSettings.SlotGame, game.Screens.CurrentSectorName);
            Assert.False(game.Screens.IsInTransition);
        },
        newcomer: Rich);

    [Fact]
    public void A_chest_is_asked_for_when_the_server_can_be_reached() => PlayedGame.Play(
        static game =>
        {
            game.Open(TypeProduct.Chest);
            game.StopServer();
            game.Run(4);

            game.PressChest();
            // With the server gone the press must end in the dialogue, with no lock left on the
            // screen and no payment sent. After the restart, the button of the dialogue carries
            // the same purchase on, so the chest comes without a second press in the shop.
            game.WaitFor<InternetDialogueWindow>();
            Assert.False(game.Container.Resolve<LoaderScreenManager>().IsLocked);
            Assert.Equal(0, game.Network.Count("guest/gain"));

            game.RestartServer();
            game.Press<InternetDialogueWindow>();
            game.WaitFor<ChestWindow>();
            Assert.Equal(1, game.Network.Count("guest/gain"));
        },
        newcomer: Rich);

    [Fact]
    public void A_chest_that_comes_late_since_the_line_had_broken_opens_over_the_shop() => PlayedGame.Play(
        static game =>
        {
            BuyChestUnheard(game);
            game.Run(3);
            Assert.Null(game.See<ChestWindow>());

            game.MendNetwork();

            // AnyTime is used in place of the usual limit, since the moment at which the game
            // finds its line again isn't fixed by this test.
            game.Until(() => game.See<ChestWindow>() is not null, PlayedGame.AnyTime, "the chest opens");
            Assert.NotNull(game.See<NewShopWindow>());
        },
        newcomer: Rich);

    [Fact]
    public void Who_waits_in_vain_for_a_chest_can_play_on_and_gets_it_later() => PlayedGame.Play(
        static game =>
        {
            BuyChestUnheard(game);
            // Twelve seconds outlast the wait in which the shop can't be left. Compare the test in
            // which the closing button stays dead until the chest is there.
            game.Run(12);

            var shop = game.See<NewShopWindow>()!;
            game.Click(shop.Find<ShopPlate>()!.Find<Button>()!);
            Assert.False(shop.IsActive);

            game.MendNetwork();
            game.Until(() => game.See<ChestWindow>() is not null, PlayedGame.AnyTime, "the chest opens");
        },
        newcomer: Rich);

    /// <summary>
    /// The answer to the payment is held back for nine seconds while news of the chest is not, so
    /// the chest overtakes it. The lock that the payment set must be gone by the time the window
    /// shows.
    /// </summary>
    [Fact]
    public void A_chest_that_comes_before_its_late_answer_opens_when_the_player_can_see_it() => PlayedGame.Play(
        static game =>
        {
            game.DelayAnswers(TimeSpan.FromSeconds(9), to: "guest/gain");
            game.Open(TypeProduct.Chest);
            game.PressChest();

            game.WaitFor<ChestWindow>();

            Assert.False(game.Container.Resolve<LoaderScreenManager>().IsLocked);
        },
        newcomer: Rich);

    [Fact]
    public void Who_buys_a_chest_can_go_nowhere_until_it_is_there() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
            game.DelayAnswers(TimeSpan.FromSeconds(1));
            game.DelayAnswers(TimeSpan.FromSeconds(0.5), to: "serverRoute");
            game.Open(TypeProduct.Chest);
            var shop = game.See<NewShopWindow>()!;
            game.PressChest();
            var close = shop.Find<ShopPlate>()!.Find<Button>()!;

            // The condition doubles as the test: whenever it is evaluated it presses the closing
            // button and checks that the shop is still open. The check comes before the look for
            // the chest, so it also covers the last round.
            game.Until(
                () =>
                {
                    game.Click(close);
                    Assert.True(shop.IsActive);
                    return game.See<ChestWindow>() is not null;
                },
                what: "the chest is there");
        },
        newcomer: Rich);

    [Fact]
    public void A_pack_that_was_bought_on_another_computer_covers_nothing_here() => PlayedGame.Play(
        static game =>
        {
            game.Open(TypeProduct.Gold);
            game.Await(game.Rest.Post(new PurchaseRequest("first_time_sale_pack", "a-1")));
            // Two seconds with the shop open must bring no chest, as the player here didn't buy
            // the pack. Closing the shop is what lets the chest appear.
            game.Run(2);
            Assert.Null(game.See<ChestWindow>());

            game.See<NewShopWindow>()!.Close();
            game.WaitFor<ChestWindow>();
            Assert.Equal(game.BookedCoins, game.Coins);
        },
        newcomer: Rich);

    [Theory]
    [InlineData("coins")]
    [InlineData("pack")]
    [InlineData("missing coins")]
    public void The_coins_on_the_screen_grow_once_when_they_are_paid(string purchase) => PlayedGame.Play(
        game =>
        {
            var errand = Errand.Named(purchase);
            errand.Prepare?.Invoke(game);
            // The first entry is the balance after the preparation and before the purchase, so
            // coins that the preparation brings don't count as growth.
            List<long> shown = [game.Coins];
            errand.Do(game);
            for (int frame = 0; frame < 300; frame++)
            {
                game.Step();
                // The text is read from the screen, not from the model, because a counter that
                // jumps back would show only there. Thousands separators are allowed and the
                // culture is fixed, so the machine's settings don't matter.
                shown.Add(long.Parse(
                    game.Stage.Find<CoinValue>()!.Find<Label>()!.Text, NumberStyles.AllowThousands, CultureInfo.InvariantCulture));
            }

            // The list equals its sorted self only if the number never falls. 100, 150, 140, 150
            // would fail, because sorted it reads 100, 140, 150, 150. The next check rules out a
            // number that never moved.
            Assert.Equal(shown.Order(), shown);
            Assert.True(shown[0] < shown[^1]);
            Assert.Equal(game.BookedCoins, shown[^1]);
        },
        newcomer: Errand.MakeCustomer);

    /// <summary>
    /// The first purchase is turned down at the till, and still the second goes straight there: it
    /// is the answer about the age that is remembered, not a completed payment.
    /// </summary>
    [Fact]
    public void The_first_purchase_begins_with_the_question_for_the_age_and_no_other_does() => PlayedGame.Play(static game =>
    {
        var store = game.Container.Resolve<IIAPController>();
        var first = store.Buy("gold_1", "store", InAppType.Coins);
        game.WaitFor<ZAgePopup>();
        Assert.Null(game.See<Till>());
        game.AnswerTill(false);
        game.Await(first);
        game.Run(1);

        _ = store.Buy("gold_1", "store", InAppType.Coins);

        game.WaitFor<Till>();
        Assert.Null(game.See<ZAgePopup>());
    });

    [Fact]
    public void Nobody_pays_whose_question_for_the_age_went_unanswered() => PlayedGame.Play(static game =>
    {
        var purchase = game.Container.Resolve<IIAPController>().Buy("gold_1", "store", InAppType.Coins);
        game.WaitFor<ZAgePopup>();

        // Closes the question without an answer. The pending purchase has to end as failed instead
        // of waiting on a window that no longer exists.
        game.Container.Resolve<IWindowManager>().CloseAll();

        Assert.Equal(Result.Fail, game.Await(purchase));
        game.Run(1);
        Assert.Null(game.See<Till>());
    });

    [Fact]
    public void Who_has_spent_his_coins_on_another_computer_sees_so_when_he_presses_a_chest() => PlayedGame.Play(
        static game =>
        {
            // Raises the balance in the game alone, while the server's player has nothing.
            // 10,000,000 covers the chest's 7,200,000, so the press gets past the check that would
            // otherwise scroll to the coins.
            game.Container.Resolve<IPlayerController>().SetCoinsValue(10_000_000);
            game.Open(TypeProduct.Chest);

            game.PressChest();

            game.Until(() => game.Coins == game.BookedCoins, what: "the shop shows what he has left");
        },
        newcomer: static player =>
        {
            Rich(player);
            player.TakeCoins(player.Coins);
        });

    [Fact]
    public void A_chest_whose_price_has_changed_can_be_bought_in_a_game_that_is_open()
    {
        using ChangedTuning tuning = new();
        PlayedGame.Play(
            game =>
            {
                game.StopServer();
                tuning.Change("dynamicIapSettings", "shopSettings/chests/4/chest_3/value", "7500000");
                game.RestartServer();
                // The new price has to arrive before the shop is opened, or the purchase would be
                // tried at the old one.
                game.Until(
                    () => game.Container.Resolve<IIAPModel>().DynamicProducts["chest_3"].Value == 7_500_000,
                    PlayedGame.AnyTime, "the shop has heard of it");
                long coins = game.Coins;

                game.Open(TypeProduct.Chest);
                game.PressChest();

                game.WaitFor<ChestWindow>();
                Assert.Equal(coins - 7_500_000, game.Coins);
            },
            newcomer: Rich,
            server: options => options with { TuningFolder = tuning.Folder });
    }

    [Fact]
    public void A_press_on_the_button_of_a_chest_that_just_leaves_buys_no_other() => PlayedGame.Play(
        game =>
        {
            game.Open(TypeProduct.Chest);
            game.PressChest();
            var chest = game.WaitFor<ChestWindow>();
            game.Until(() => !chest.IsActive, what: "the cards have been shown");
            // Read after the first chest has been paid for, so any difference later on would be a
            // second payment.
            long coins = game.Coins;

            game.PressChest();
            game.Run(0.3);
            game.PressChest();
            game.Run(2);

            Assert.Equal(coins, game.Coins);
            // The button must come back to life once the chest has left, so a fix that simply kept
            // it dead would fail here.
            game.PressChest();
            game.WaitFor<ChestWindow>();
        },
        newcomer: Rich);

    [Fact]
    public void Who_sends_a_chest_away_can_buy_the_next_at_once() => PlayedGame.Play(
        game =>
        {
            game.Open(TypeProduct.Chest);
            game.PressChest();
            var chest = game.WaitFor<ChestWindow>();
            var next = chest.Find<Button>()!;
            // The button grows in, and a scale of 1 marks that it has its full size and can be
            // clicked.
            game.Until(() => next.Scale == 1, what: "the cards have been shown");
            game.Click(next);
            game.Run(0.4);

            game.PressChest();

            // The comparison with the first window is needed because that one may still be found
            // while it leaves.
            game.Until(() => game.See<ChestWindow>() is { } other && other != chest, seconds: 5, what: "the next chest opens");
        },
        newcomer: Rich);

    [Fact]
    public void A_chest_that_was_paid_for_opens_at_the_next_start() => PlayedGame.Play(
        game =>
        {
            long coins = game.BookedCoins;
            // With the reward refused the chest is paid for but can't be opened, which is the
            // state the restart has to pick up.
            game.RefuseCalls("guest/GetReward");
            game.Open(TypeProduct.Chest);
            game.PressChest();
            game.Until(() => game.Network.Count("guest/GetReward") > 0, what: "the chest is on its way");
            game.MendNetwork();

            game.StartAgain();
            game.SignIn();

            game.WaitFor<ChestWindow>();
            // Both balances are down by one price: the restart neither charges again nor gives the
            // coins back.
            Assert.Equal((coins - 7_200_000, coins - 7_200_000), (game.Coins, game.BookedCoins));
        },
        newcomer: Rich);

    [Theory]
    [InlineData("lost")]
    [InlineData("late")]
    [InlineData("refused")]
    [InlineData("doubled")]
    public void A_purchase_is_credited_once_whatever_befalls_it(string trouble) => PlayedGame.Play(game =>
    {
        long coins = game.Coins;
        const string Call = "guest/iap/purchase";
        (trouble switch
        {
            "lost" => () => game.LoseAnswers(Call, every: 2),
            "late" => () => game.DelayAnswers(TimeSpan.FromSeconds(9), Call),
            "refused" => () => game.RefuseCalls(Call, every: 2),
            _ => (Action)(() => game.DoubleCalls(Call)),
        })();

        // Bought twice because two of the troubles strike every second call, so a single purchase
        // could slip through untouched. Two times 3,500,000 makes the 7,000,000 expected below.
        Assert.Equal(Result.Succes, game.Buy("gold_1"));
        Assert.Equal(Result.Succes, game.Buy("gold_1"));

        Assert.Equal(coins + 7_000_000, game.Coins);
        AssertBooked(game);
    });

    [Fact]
    public void What_was_paid_for_before_the_game_was_closed_comes_at_the_next_start() => PlayedGame.Play(game =>
    {
        long coins = game.Coins;
        // The purchase reaches the server but its answer never comes back, so the game closes
        // without knowing that it was credited. It has to ask again at the next start without
        // being paid twice.
        game.LoseAnswers("guest/iap/purchase");
        _ = game.Container.Resolve<IIAPController>().Buy("gold_1", "store", InAppType.Coins);
        game.AnswerTill(true);
        game.Until(() => game.Network.Count("guest/iap/purchase") > 0, what: "the purchase is sent");
        game.MendNetwork();

        game.StartAgain();
        game.Enter();

        game.Until(() => game.Coins == coins + 3_500_000, what: "the coins are there");
        game.Run(5);
        AssertBooked(game);
        // The second restart must send nothing more. The count stays the same only if the game has
        // dropped the settled purchase from what it keeps.
        int sent = game.Network.Count("guest/iap/purchase");
        game.StartAgain();
        game.Enter();
        game.Run(5);
        Assert.Equal((coins + 3_500_000, sent), (game.Coins, game.Network.Count("guest/iap/purchase")));
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_guest_has_paid_for_follows_him_to_his_account_once(bool isHeard) => PlayedGame.Play(
        game =>
        {
            long coins = game.Coins;
            (isHeard ? () => game.LoseAnswers("guest/iap/purchase") : (Action)(() => game.RefuseCalls("guest/iap/purchase")))();
            _ = game.Container.Resolve<IIAPController>().Buy("gold_1", "store", InAppType.Coins);
            game.AnswerTill(true);
            game.Until(() => game.Network.Count("guest/iap/purchase") > 0, what: "the purchase is sent");
            game.MendNetwork();

            game.StartAgain();
            game.SignInFromTitle();

            game.Until(() => game.BookedCoins >= coins + 3_500_000, what: "the coins are there");
            game.Run(5);
            // The upper bound is one coin short of two payments of 3,500,000. It leaves room for
            // other coins the account may receive, but a double credit fails.
            Assert.InRange(game.BookedCoins, coins + 3_500_000, coins + 6_999_999);
        },
        browser: new Browser());

    [Fact]
    public void Nobody_pays_who_says_no_and_nobody_twice_for_one_press() => PlayedGame.Play(game =>
    {
        long coins = game.Coins;
        var store = game.Container.Resolve<IIAPController>();
        var first = store.Buy("gold_1", "store", InAppType.Coins);
        // The second call ends at once while the first is still waiting for its answer, so two
        // quick presses can't open two payments.
        Assert.Equal(Result.Fail, game.Await(store.Buy("gold_1", "store", InAppType.Coins)));

        game.AnswerTill(false);

        Assert.Equal(Result.Fail, game.Await(first));
        Assert.Equal((coins, 0), (game.Coins, game.Network.Count("guest/iap/purchase")));
    });

    [Fact]
    public void Who_buys_in_a_shop_that_is_older_than_his_loaded_game_isnt_kept_waiting_for_ever() => PlayedGame.Play(game =>
    {
        // Resolved before the switch on purpose: the variable keeps the store of the game that is
        // then replaced, and buying through it must fail rather than hang.
        var store = game.Container.Resolve<IIAPController>();
        game.Await(game.Container.Resolve<IAccountSwitch>().Run(
            game.Container.Resolve<IWindowManager>().ForceShow(new WaitBlockerWindow())));

        Assert.Equal(Result.Fail, game.Await(store.Buy("gold_1", "store", InAppType.Coins)));
        Assert.False(game.Container.Resolve<LoaderScreenManager>().IsLocked);
    });

    /// <summary>
    /// Covers both places where a purchase can be waiting when the game is replaced: at the till
    /// before payment, and after it while the server refuses the call.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_purchase_ends_with_the_game_that_is_replaced_by_another_players(bool hasPaid) => PlayedGame.Play(game =>
    {
        var purchase = game.Container.Resolve<IIAPController>().Buy("gold_1", "store", InAppType.Coins);
        // Set before the till is answered, so that the paid purchase can't finish ahead of the
        // switch.
        game.RefuseCalls("guest/iap/purchase");
        if (hasPaid)
        {
            game.AnswerTill(true);
            game.Until(() => game.Network.Count("guest/iap/purchase") > 0, what: "the purchase is sent");
        }
        else
        {
            game.Press(Texts.AgeYes);
            game.WaitFor<Till>();
        }

        game.Await(game.Container.Resolve<IAccountSwitch>().Run(
            game.Container.Resolve<IWindowManager>().ForceShow(new WaitBlockerWindow())));

        // The old purchase must still come to an end, and leave neither its till nor its lock
        // behind in the new game.
        Assert.Equal(Result.Fail, game.Await(purchase));
        Assert.Equal((null, false), (game.See<Till>(), game.Container.Resolve<LoaderScreenManager>().IsLocked));
    });

    [Fact]
    public void Prices_that_a_former_player_has_asked_for_open_no_store() => PlayedGame.Play(static game =>
    {
        bool isOpen = false;
        var store = game.Container.Resolve<ZPurchases>();
        // Listens before Init is called, so an event raised at once would be caught as well.
        store.OnInitialized += () => isOpen = true;

        store.Init("somebody who has left");
        game.Run(1);

        Assert.False(isOpen);
    });

    /// <summary>Pays for a chest while the server can't tell the game that it is there.</summary>
    private static void BuyChestUnheard(PlayedGame game)
    {
        // The stream is refused before the restart, because stopping the server cuts the open line
        // and the refusal then keeps the game from getting a new one. The method returns once the
        // payment is sent and leaves the refusal in force, so the caller has to mend the network.
        game.RefuseCalls("/stream");
        game.StopServer();
        game.RestartServer();
        game.Open(TypeProduct.Chest);
        game.PressChest();
        game.Until(() => game.Network.Count("guest/gain") > 0, what: "the chest is paid for");
    }

    /// <summary>
    /// Gives the server's player enough for thirteen chests at 7,200,000, which is 93,600,000, so
    /// tests that buy several don't run out.
    /// </summary>
    private static void Rich(ServerPlayer player)
    {
        player.AddCoins(100_000_000);
        player.State.Village = VillageState.Empty(level: 4);
        player.State.Cards.Collections[1] = false;
    }

    /// <summary>
    /// Makes a new array on each call, so an earlier result stays as it was and can be compared.
    /// The order is coins 0, energy 1, feed 2, boosters 3; callers index into it by number.
    /// </summary>
    private static long[] Stock(PlayedGame game)
    {
        var pets = game.Container.Resolve<IPetsModel>();
        return
        [
            game.Coins, game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue,
            pets.CountFeed.CurrentValue, pets.CountBoosters.CurrentValue,
        ];
    }

    /// <summary>
    /// Compares coins and energy, not feed or boosters. It doesn't wait, so the game has to have
    /// settled before the call.
    /// </summary>
    private static void AssertBooked(PlayedGame game)
    {
        var booked = game.ReadPlayer();
        Assert.Equal((booked.coins, booked.energy), (game.Coins, Stock(game)[1]));
    }
}
