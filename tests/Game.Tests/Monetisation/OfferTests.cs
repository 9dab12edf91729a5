/*
 * Checks which offers are open, when their windows and icons come and go, and that what is bought
 * arrives once and in full. The scenarios run in PlayedGame: they write offer records into the
 * server's documents, move its clock or change its tuning, and then compare IEventsOffersManager,
 * the windows and the balances. Records lie under offers/ followed by a player's id, or under
 * offers/game for everybody. Purchases go through the helpers PayFor, AnswerTill and Buy, and
 * FindOpen works out the expected offers from records and settings.
 */
using HoardQuest.Backend;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Backend.Tuning;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.App.Loading;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Icons;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Monetisation.Sales;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Tests.LiveEvents;
using HoardQuest.Game.Tests.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Tests.Monetisation;

/// <summary>What is offered to the player, and when.</summary>
public sealed class OfferTests
{
    /// <summary>
    /// Reads the offers from the tuning files themselves, so an offer that is added there without a
    /// look in OfferLook fails here and not when its window is to open.
    /// </summary>
    [Fact]
    public void Every_offer_that_opens_has_a_window() => Assert.All(
        TuningFiles.Load(new ServerOptions { DataFolder = "" }.TuningFolder).Settings<Offers>().offers,
        static offer => Assert.NotNull(OfferLook.Find(offer.Id)));

    [Fact]
    public void A_pack_that_was_taken_is_off_for_good_though_its_time_runs_on() => PlayedGame.Play(static game =>
    {
        // The record gets a siege without a city before the pack that belongs to this case is
        // taken.
        game.Change(static player => player.State.Gifts.SiegesWithoutCity = 1);
        var sales = game.Container.Resolve<ISalesController>();
        SaleData pack = new() { Id = game.Container.Resolve<CampaignModel>().NoCitiesToAttackSale!.Id, Duration = 60_000 };
        sales.Init(new([pack]));
        Assert.True(pack.Enabled.CurrentValue);

        Assert.True(game.Await(sales.ReceiveRewards(pack)));
        game.Run(2.5);

        // The timer counts milliseconds in steps of a second: after two and a half seconds, two
        // steps are gone, and 60,000 - 2,000 leaves 58,000. It runs on although the pack is no
        // longer enabled.
        Assert.Equal((58_000, false), (pack.Timer.CurrentValue, pack.Enabled.CurrentValue));
    });

    [Fact]
    public void The_energy_of_a_free_pack_is_there_when_its_chest_opens() => PlayedGame.Play(
        static game =>
        {
            game.Change(static player =>
            {
                // Prepares the record for both things the test relies on, the pack for a siege
                // without a city and the chest that is in it.
                player.State.Gifts.SiegesWithoutCity = 1;
                player.State.Cards.Owe("chest_1");
            });
            SaleData pack = new()
            {
                Id = game.Container.Resolve<CampaignModel>().NoCitiesToAttackSale!.Id,
                Items = [new() { type = SaleItemType.Energy, value = 10 }, new() { type = SaleItemType.Chest, value = "chest_1" }],
            };
            var energy = game.Container.Resolve<IPlayerModel>().EnergyAmount;

            // The balances follow the player's document until a usual call has been answered.
            game.Await(game.Rest.Get(new ReadyToBadgeRequest()));
            long before = energy.CurrentValue;

            // Not awaited, because the energy has to be checked at the moment when the chest's
            // window is open and not after all is over.
            game.Container.Resolve<ISalesController>().ReceiveRewards(pack).Forget();
            game.WaitFor<ChestWindow>();

            Assert.True(energy.CurrentValue > before);
        },
        newcomer: static player => player.State.Cards.Collections[1] = false);

    [Fact]
    public void Ten_days_of_offers_open_wait_close_and_come_back_as_their_records_say() => PlayedGame.Play(
        game =>
        {
            var manager = game.Container.Resolve<IEventsOffersManager>();
            List<string> windows = [];
            game.Container.Resolve<IWindowManager>().WindowOpenedEvent += window => windows.Add(window.WindowId);
            // Steps of 12 hours from 0 to 240 make 21 rounds, which cover ten days with both ends.
            for (int hours = 0; hours <= 240; hours += 12)
            {
                // Any call lets the server look at its clock.
                game.Change(static _ => { });
                game.Run(3);
                // Both sides are sorted by id, so this compares which offers are visible and not
                // their order on the screen.
                Assert.Equal(FindOpen(game), manager.VisibleOffers.Select(static offer => offer.Id).Order());
                Assert.Equal(manager.VisibleOffers.Count, game.Stage.Find<LiveIcons>()!.FindAll<LiveIcon>().Count());
                // Closing one window can let the next one come, so this goes on until none is
                // active. The two seconds after each closing give the next one time to open.
                while (game.Container.Resolve<IWindowManager>().GetWindows().FirstOrDefault(static window => window.IsActive) is { } window)
                {
                    // The calendar comes, too, but never at the same time.
                    Assert.Single(game.Container.Resolve<IWindowManager>().GetWindows(), static other => other.IsActive);
                    window.Close();
                    game.Run(2);
                }

                game.Pass(TimeSpan.FromHours(12));
            }

            // The first offer's window opened at the start already.
            Assert.Equal(
                ["CommonSaleWindow", "GamerPackSaleWindow"],
                windows.Where(static id => id.Contains("Sale", StringComparison.Ordinal)));
            // Each start shows the window of an open offer once.
            Assert.Single(game.StartAgainAndWatch(), nameof(SaleWindow));
            // One offer is still open after the new start. The calm checked below is therefore not
            // due to a lack of offers.
            Assert.Single(game.Container.Resolve<IEventsOffersManager>().VisibleOffers);
            game.Change(static _ => { });
            game.Run(10);
            // Neither another call nor ten more seconds bring back the window that this start has
            // already shown.
            Assert.Null(game.See<SaleWindow>());
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 3));

    [Fact]
    public void An_offer_that_had_to_make_room_opens_its_window_again_when_it_is_back() => PlayedGame.Play(
        static game =>
        {
            List<string> windows = [];
            // Subscribed after the game has started, so a window that opened earlier isn't listed.
            // CharmingPetsSale at the end of the list thus stands for its return.
            game.Container.Resolve<IWindowManager>().WindowOpenedEvent += window => windows.Add(window.WindowId);
            string[] stronger = ["oasis_pack", "wild_jungle_pack"];
            Change(offers =>
            {
                foreach (string id in stronger)
                {
                    // Copies the record of charming_pets with another id, so the stronger offers
                    // are open for the same time.
                    offers[id] = offers["charming_pets"] with { OfferId = id };
                }
            });
            // The names don't matter here; the loop just closes as many windows as there are
            // stronger offers.
            foreach (string _ in stronger)
            {
                game.WaitFor<SaleWindow>().Close();
                game.Run(1);
            }

            Assert.DoesNotContain(game.Container.Resolve<IEventsOffersManager>().VisibleOffers, static offer => offer.Id == "charming_pets");
            // Taking one of the two stronger offers away frees the place that charming_pets had to
            // give up.
            Change(static offers => offers.Remove("oasis_pack"));
            game.WaitFor<SaleWindow>();

            Assert.Equal(["WildJungleSaleWindow", "OasisPackSale", "CharmingPetsSale"], windows);

            // Finds the player's offer records, lets the caller change them and stores them again.
            // The document must exist already, which the newcomer callback sees to.
            void Change(Action<Dictionary<string, OfferRecordModel>> change) => game.Change(player =>
            {
                string path = $"offers/{player.Uid}";
                var offers = player.Call.Documents.Find<Dictionary<string, OfferRecordModel>>(path)!;
                change(offers);
                player.Call.Documents.Set(path, offers);
            });
        },
        newcomer: static player =>
        {
            // One opening that begins now is what makes the offer visible from the start.
            OfferRecordModel offer = new() { OfferId = "charming_pets", RepeatCount = 1, OpenTime = player.Call.Now };
            player.Call.Documents.Set($"offers/{player.Uid}", new Dictionary<string, OfferRecordModel> { [offer.OfferId] = offer });
        });

    [Fact]
    public void An_offer_for_everybody_opens_its_window_once_for_each_player_of_the_computer() => PlayedGame.Play(static game =>
    {
        // This document holds for all players and not for one id, so the second account created
        // below meets the same offer.
        game.Change(static player => player.Call.Documents.Set("offers/game", new Dictionary<string, OfferRecordModel>
        {
            ["charming_pets"] = new() { OfferId = "charming_pets", RepeatCount = 1, OpenTime = player.Call.Now },
        }));
        int opened = 0;
        // Counts openings of a SaleWindow only; other windows are closed by CloseAll but don't
        // matter for the count.
        game.Container.Resolve<IWindowManager>().WindowOpenedEvent += window => opened += window is SaleWindow ? 1 : 0;
        CloseAll();
        Assert.Equal(1, opened);

        game.Await(game.Container.Resolve<CloudAuth>().CreateUser("ben@players.example", "a secret of his own"));
        LoadAnew();
        // The new account sees the offer's window for the first time, which makes two openings on
        // this computer.
        Assert.Equal(2, opened);

        LoadAnew();
        // Loading the same account again adds none, so what has been seen is remembered for each
        // player beyond a loading.
        Assert.Equal(2, opened);

        void LoadAnew()
        {
            // Loads the game's data as a change of account does. The limit is 300 seconds, since a
            // whole loading takes longer than a usual call.
            game.Await(game.Game.Container.Create<InGameAccountSwitchDataLoaderStrategy>().Initialize(), 300);
            CloseAll();
        }

        void CloseAll()
        {
            // Looks once a second, twenty times, and closes at most one window each time, so
            // windows that wait behind others get their turn.
            for (int second = 0; second < 20; second++)
            {
                game.Run(1);
                game.Container.Resolve<IWindowManager>().GetWindows().FirstOrDefault(static window => window.IsActive)?.Close();
            }
        }
    });

    [Fact]
    public void An_offer_counts_down_to_nothing() => PlayedGame.Play(
        game =>
        {
            // Starts with a value outside the expected range, so the first check also shows that a
            // subscriber is told the current time at once.
            var left = TimeSpan.MaxValue;
            using var clock = game.Container.Resolve<IEventsOffersManager>().VisibleOffers[0].TimeLeft.Subscribe(time => left = time);
            Assert.InRange(left, TimeSpan.FromDays(2), TimeSpan.FromDays(3));

            // Four days are more than the two to three that are left. The time must stop at zero
            // and not become negative.
            game.Pass(TimeSpan.FromDays(4));

            Assert.Equal(TimeSpan.Zero, left);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 3));

    [Fact]
    public void An_offer_that_closes_in_a_spin_hides_its_icon_at_once() => PlayedGame.Play(
        game =>
        {
            var icons = game.See<SlotGameView>()!.Find<LiveIcons>()!;
            Assert.Single(icons.FindAll<LiveIcon>(), static icon => icon.IsOn);
            // Holds back changes to the offers as a spin does, so the list of visible offers stays
            // as it is while the time runs out.
            game.Container.Resolve<EventsOffersBlocker>().Activate();

            game.Pass(TimeSpan.FromDays(4));

            Assert.Single(game.Container.Resolve<IEventsOffersManager>().VisibleOffers);
            // The offer is still in the list, but its icon is already off: the icon goes by the
            // time and doesn't wait for the list.
            Assert.DoesNotContain(icons.FindAll<LiveIcon>(), static icon => icon.IsOn);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 3));

    [Fact]
    public void An_offer_that_is_withdrawn_takes_its_window_along()
    {
        using ChangedTuning tuning = new();
        PlayedGame.Play(
            game =>
            {
                game.Click(game.See<SlotGameView>()!.Find<LiveIcon>()!);
                game.WaitFor<SaleWindow>();
                game.StopServer();
                // The tuning is changed while the server is stopped, so the restarted one begins
                // without any offers. The list of first openings is emptied along with the offers.
                tuning.Change("offers", "offers", "[]");
                tuning.Change("server", "offers/firstOpenings", "[]");
                game.RestartServer();

                // The window is open when the offer is withdrawn and nobody closes it, so it has
                // to go by itself.
                game.Until(() => game.See<SaleWindow>() is null, PlayedGame.AnyTime, "its window has closed");
                Assert.Empty(game.Container.Resolve<IEventsService>().Offers);
            },
            newcomer: static player => player.State.Village = VillageState.Empty(level: 3),
            server: options => options with { TuningFolder = tuning.Folder });
    }

    [Fact]
    public void An_offer_that_is_prolonged_lasts_longer_in_open_games_too()
    {
        using ChangedTuning tuning = new();
        PlayedGame.Play(
            game =>
            {
                // The same object is watched to the end, so an open game has to prolong the offer
                // that it holds already.
                var offer = game.Container.Resolve<IEventsOffersManager>().VisibleOffers[0];
                Assert.InRange(offer.TimesToNextStateLeft.CurrentValue, TimeSpan.FromDays(2), TimeSpan.FromDays(3));
                game.StopServer();
                // Six days in the form days, hours, minutes, seconds. With hardly any of them
                // used, more than four are left, which the former two to three can't reach.
                tuning.Change("offers", "offers/0/LifeTime", "\"6:00:00:00\"");
                game.RestartServer();

                game.Until(
                    () => offer.TimesToNextStateLeft.CurrentValue > TimeSpan.FromDays(4), PlayedGame.AnyTime, "the game has learned of it");
            },
            newcomer: static player => player.State.Village = VillageState.Empty(level: 3),
            server: options => options with { TuningFolder = tuning.Folder });
    }

    [Fact]
    public void A_pack_brings_all_that_its_window_shows() => PlayedGame.Play(
        game =>
        {
            long coins = game.Coins, energy = game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue;
            game.Click(game.See<SlotGameView>()!.Find<LiveIcon>()!);
            var window = game.WaitFor<SaleWindow>();
            game.Run(1);
            game.PayFor(window);
            game.WaitFor<ChestWindow>();

            // The amounts are checked while the chest is still open, so coins and energy don't
            // wait for it to close.
            Assert.Equal((coins + 8_000_000, energy + 100), (game.Coins, game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue));
            // What the game shows must also be what is booked; a sum that was only shown would be
            // lost at the next start.
            Assert.Equal((game.Coins, energy + 100), (game.BookedCoins, game.ReadPlayer().energy));
            game.Until(() => game.Container.Resolve<IEventsOffersManager>().VisibleOffers.Count == 0, what: "the offer has gone");
        },
        newcomer: static player =>
        {
            player.State.Village = VillageState.Empty(level: 3);
            player.State.Cards.Collections[1] = false;
        });

    /// <summary>
    /// The first pack reports two events as soon as its window is asked for, the second none until
    /// the window is open. The space at the end of the first event belongs to the expected text.
    /// </summary>
    [Theory]
    [InlineData("first_time_sale_pack", "OBSStartPlayerBuyFirstTimerPack ", "OfferShowed first_time_sale_pack")]
    [InlineData("charming_pets")]
    public void An_offer_is_reported_once_its_window_is_open(string pack, params string[] atOnce) => PlayedGame.Play(
        game =>
        {
            TestAnalytics reports = new();
            // Rebound before the window is made, so its reports go to the list that the test
            // reads.
            game.Container.Rebind<IAnalyticsController>(reports);
            var offer = game.Container.Resolve<IEventsOffersManager>().VisibleOffers.Single(offer => offer.Id == pack);

            game.Container.Resolve<IWindowManager>().Show(new SaleWindow(offer, OfferLook.Find(pack)!));

            // Compared with no run after Show, so only what was reported during that call is in
            // the list.
            Assert.Equal(atOnce, OfOffers());
            game.WaitFor<SaleWindow>();
            Assert.Equal($"OfferShowed {pack}", OfOffers().Last());

            // Keeps only the reports about offers, and is evaluated afresh at each call, so later
            // events are included.
            IEnumerable<string> OfOffers() => reports.Events.Where(static told => told.Contains("Offer") || told.Contains("FirstTimerPack"));
        },
        newcomer: player =>
        {
            OfferRecordModel offer = new() { OfferId = pack, RepeatCount = 1, OpenTime = player.Call.Now };
            player.Call.Documents.Set($"offers/{player.Uid}", new Dictionary<string, OfferRecordModel> { [offer.OfferId] = offer });
        });

    /// <summary>
    /// The first pack already counts as open while its window is coming in, so the first click
    /// closes it. The other one ignores that click.
    /// </summary>
    [Theory]
    [InlineData("first_time_sale_pack", true)]
    [InlineData("charming_pets", false)]
    public void An_offer_that_is_still_coming_in_closes_only_if_it_counts_as_open(string pack, bool closes) => PlayedGame.Play(
        game =>
        {
            var offer = game.Container.Resolve<IEventsOffersManager>().VisibleOffers.Single(offer => offer.Id == pack);
            var window = game.Container.Resolve<IWindowManager>().Show(new SaleWindow(offer, OfferLook.Find(pack)!));
            // A fifth of a second is short enough for the window to be still on its way in.
            game.Run(0.2);

            game.Click(new Vector2(540, 60));
            game.Run(0.6);
            Assert.Equal(closes, !window.Exists);

            // By now the window has had time to come in, so the same click closes the one that
            // stayed. Where the window has gone already, nothing is left to close.
            game.Click(new Vector2(540, 60));
            game.Run(0.6);
            Assert.False(window.Exists);
        },
        newcomer: player =>
        {
            OfferRecordModel offer = new() { OfferId = pack, RepeatCount = 1, OpenTime = player.Call.Now };
            player.Call.Documents.Set($"offers/{player.Uid}", new Dictionary<string, OfferRecordModel> { [offer.OfferId] = offer });
        });

    [Fact]
    public void What_a_pack_holds_for_the_pets_can_be_used_at_once() => PlayedGame.Play(
        static game =>
        {
            var pets = game.Container.Resolve<IPetsModel>();
            (int food, int experience) = (pets.CountFeed.CurrentValue, pets.CountBoosters.CurrentValue);

            game.Buy("charming_pets");
            // The purchase can be over before its contents are in the model, so this waits for the
            // food before both amounts are compared.
            game.Until(() => pets.CountFeed.CurrentValue > food, what: "the pack is there");

            // Exact sums, so a pack that was credited twice would fail as well as one that never
            // came.
            Assert.Equal((food + 15, experience + 15_000), (pets.CountFeed.CurrentValue, pets.CountBoosters.CurrentValue));
        },
        newcomer: static player =>
        {
            OfferRecordModel offer = new() { OfferId = "charming_pets", RepeatCount = 1, OpenTime = player.Call.Now };
            player.Call.Documents.Set($"offers/{player.Uid}", new Dictionary<string, OfferRecordModel> { [offer.OfferId] = offer });
        });

    [Fact]
    public void The_next_offer_comes_when_the_bought_pack_has_been_seen() => PlayedGame.Play(
        static game =>
        {
            // The delay opens a gap of three seconds between the closing of the offer and the
            // arrival of its pack, in which the next offer could push in.
            game.DelayAnswers(TimeSpan.FromSeconds(3), to: "guest/GetReward");

            // A day later, the next offer is due.
            game.ServerTime.Advance(TimeSpan.FromDays(1));
            var offer = game.Container.Resolve<IEventsOffersManager>().VisibleOffers[0];
            game.Container.Resolve<IWindowManager>().Show(new SaleWindow(offer, OfferLook.Find(offer.Id)!));
            var window = game.WaitFor<SaleWindow>();
            game.Run(1);
            game.PayFor(window);
            game.Until(() => game.See<SaleWindow>() is null, what: "the offer has closed");
            // Either window ends the wait, so a wrong order fails in the check below and not as a
            // timeout.
            game.Until(
                () => game.See<ChestWindow>() is not null || game.See<SaleWindow>() is not null, what: "the pack or another offer is here");
            var chest = Assert.IsType<ChestWindow>(game.Container.Resolve<IWindowManager>().GetWindows().Single(static one => one.IsActive));
            // The next offer is visible already; only its window waits for the chest to be closed.
            Assert.NotEmpty(game.Container.Resolve<IEventsOffersManager>().VisibleOffers);

            chest.Close();

            game.WaitFor<SaleWindow>();
        },
        newcomer: static player =>
        {
            player.State.Village = VillageState.Empty(level: 5);
            player.State.Cards.Collections[1] = false;
            player.State.Began -= TimeSpan.FromDays(60);
        });

    [Fact]
    public void Coins_for_a_building_are_enough_for_it() => PlayedGame.Play(game =>
    {
        var house = game.Container.Resolve<VillageModel>().HouseModels[HouseBonus.Statue];
        BuyMissingCoins(game);
        game.AnswerTill(true);
        // The player had no coins left when the offer opened, so any amount above zero comes from
        // the purchase.
        game.Until(() => game.Coins > 0, what: "the coins are there");

        Assert.Equal(game.BookedCoins, game.Coins);
        Assert.Equal(5_000_000, game.Coins);
        // Ties the amount to the building: 5,000,000 must cover the price of the statue, even if
        // either number is tuned.
        Assert.True(game.Coins >= house.Price);
    });

    [Fact]
    public void Who_asks_again_for_coins_that_he_has_paid_for_gets_them_and_pays_no_more() => PlayedGame.Play(game =>
    {
        // The calls that report the purchase fail, so the player has paid at the till but gets no
        // coins yet.
        game.GiveUpCalls("iap/purchase");
        BuyMissingCoins(game);
        game.AnswerTill(true);
        game.Until(() => game.See<VillageNotEnoughCoinsSaleWindow>() is null, what: "the window has closed");
        Assert.Equal(0, game.Coins);
        game.MendNetwork();
        game.Container.Resolve<FailureWindows>().CloseWayOut();

        BuyMissingCoins(game);
        // The till isn't answered this time. The coins have to come from the payment already made,
        // and a till that opened would leave the wait unfulfilled.
        game.Until(() => game.Coins > 0, what: "the coins are there");

        Assert.Null(game.See<Till>());
        Assert.Equal(game.BookedCoins, game.Coins);
    });

    /// <summary>
    /// Covers both ways out: a player who clicks the window away while the answer is late, and a
    /// call that fails without reaching the server.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_offer_that_the_server_does_not_make_keeps_nobody_waiting(bool isImpatient) => PlayedGame.Play(game =>
    {
        if (isImpatient)
        {
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: "coins/actual");
        }
        else
        {
            game.GiveUpFirstCall("coins/actual", isHeard: false);
        }

        var window = game.Container.Resolve<IWindowManager>().Show(new VillageNotEnoughCoinsSaleWindow(HouseBonus.Statue));
        game.Run(1);
        if (isImpatient)
        {
            game.Click(new Vector2(540, 60));
        }

        // At most 20 seconds after the one above is less than the delay of 30, so the impatient
        // player's window goes before the answer comes.
        game.Until(() => !window.Exists, 20, "the window has gone");
    });

    [Fact]
    public void The_sign_of_waiting_turns_until_the_coins_can_be_bought() => PlayedGame.Play(static game =>
    {
        var window = game.Container.Resolve<IWindowManager>().Show(new VillageNotEnoughCoinsSaleWindow(HouseBonus.Statue));
        game.Until(() => window.Find<PriceTag>() is not null, what: "the coins are offered");
        game.Run(0.1);
        // The price is there, but the panel is still coming in and can't be used, so the sign of
        // waiting must still turn.
        Assert.NotNull(window.Find<ImageSpinnerController>());

        game.Until(() => window.IsActive, what: "the panel is there");

        Assert.Null(window.Find<ImageSpinnerController>());
    });

    [Fact]
    public void An_offer_names_its_price_as_soon_as_the_store_does() => PlayedGame.Play(
        static game =>
        {
            // Holds the prices back for eight seconds and then starts the game anew, so an offer
            // can be shown before the store is ready.
            game.DelayAnswers(TimeSpan.FromSeconds(8), to: "iap/prices");
            game.StartAgain();
            game.SignIn();
            var manager = game.Container.Resolve<IEventsOffersManager>();
            game.Until(() => manager.VisibleOffers.Count > 0, what: "there is an offer");
            var offer = manager.VisibleOffers[0];
            // The label is taken from the open window and kept, so the price must appear in it
            // without the window being opened again.
            var price = game.Container.Resolve<IWindowManager>().Show(new SaleWindow(offer, OfferLook.Find(offer.Id)!))
                .Find<PriceTag>()!.Find<Label>()!;
            // A dash takes the place of the price as long as the store hasn't named one.
            Assert.Equal("–", price.Text);

            game.Until(() => game.Container.Resolve<IIAPModel>().IsInit, what: "the store is open");

            Assert.Equal("1.99", price.Text);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 3));

    /// <summary>
    /// Takes all the player's coins, opens the offer of coins for the statue and presses its buying
    /// button. The till is left to the caller, because a purchase that was paid before doesn't ask
    /// again.
    /// </summary>
    private static void BuyMissingCoins(PlayedGame game)
    {
        game.Change(static player => player.TakeCoins(player.Coins));
        game.Container.Resolve<IWindowManager>().Show(new VillageNotEnoughCoinsSaleWindow(HouseBonus.Statue));
        var window = game.WaitFor<VillageNotEnoughCoinsSaleWindow>();
        // The window comes up before the server has said what it offers. The button is looked for
        // only once the price is there.
        game.Until(() => window.Find<PriceTag>() is not null, what: "the coins are offered");
        game.Run(0.5);
        game.Click(window.FindAll<Button>().Last());
    }

    /// <summary>
    /// Works out which offers should be visible, apart from the manager under test. Those open at
    /// the server's time are ordered by priority and cut to the allowed number: with three open at
    /// priorities 5, 3 and 1 and room for two, the last drops out. The ids are sorted at the end
    /// for comparison.
    /// </summary>
    private static IEnumerable<string> FindOpen(PlayedGame game)
    {
        var records = game.Await(game.Documents.Get<Dictionary<string, OfferRecordModel>>($"offers/{game.Rest.UserId.CurrentValue}"))!;
        var settings = game.Await(game.Container.Resolve<ISettingsRepository>().GetSettingsAsync<Offers>());
        // An offer without a record gives the default here, so IsOpened decides about offers that
        // have never been opened as well.
        return settings.offers.Where(offer => offer.IsOpened(records.GetValueOrDefault(offer.Id), game.ServerTime.GetUtcNow()))
            .OrderByDescending(static offer => offer.Priority).Take(settings.maxOffersVisible).Select(static offer => offer.Id).Order();
    }
}
