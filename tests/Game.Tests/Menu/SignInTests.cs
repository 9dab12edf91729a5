using HoardQuest.Backend.Players;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.App;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Menu.Drawer;
using HoardQuest.Game.Menu.Profile;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Player.Settings;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Windows;
using HoardQuest.Game.Tests.Campaign;
using HoardQuest.Game.Tests.Duel;
using HoardQuest.Game.Tests.TutorialPages;
using HoardQuest.Game.Tests.Tutorials;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.TutorialPages;
using HoardQuest.Protocol.Village;
using R3;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.Menu;

/// <summary>A player who keeps the game in an account, takes it elsewhere, and meets friends.</summary>
public sealed class SignInTests
{
    private static readonly CompletedTutorialPagesDataRecord[] AllButLast = [.. KnownPages.All.Where(static page => page.PageId != "riot")];

    private static readonly CompletedTutorialPagesDataRecord[] AllButAlbums =
        [.. KnownPages.All.Where(static page => page.PageId != "collections")];

    [Fact]
    public void His_game_comes_along_and_waits_for_him_on_every_computer() => PlayedGame.Play(
        game =>
        {
            long coins = game.Coins + 500_000, energy = game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue;
            OpenMenu(game);
            game.Until(() => game.Stage.Find<PlayerPanel>()!.IsReceiving, what: "the present flies");
            AwaitPerson(game);
            Assert.Equal(("Ann", 3, coins), Describe(game));
            Assert.Equal(energy + 25, game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue);
            Assert.Equal(coins, game.BookedCoins);

            using (var elsewhere = game.OpenAnother(new Browser()))
            {
                elsewhere.SignInFromTitle();
                Assert.Equal(("Ann", 3, coins), Describe(elsewhere));
            }

            game.StartAgain();
            game.AwaitScreens();
            Assert.Equal(("Ann", 3, coins), Describe(game));
            Assert.DoesNotContain(game.Game.Systems.Log.Recent, static line => line.Text.Contains("Ann", StringComparison.Ordinal));
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Somebody_else_on_the_same_computer_sees_only_his_own_game()
    {
        Browser browser = new();
        PlayedGame.Play(
            game =>
            {
                SignInFromMenu(game);
                var ann = Describe(game);
                var news = game.Container.Resolve<VisitorNews>();
                game.Await(news.Load([new InteractionParameters { name = "Kuzma" }]));
                Assert.Single(news.Visitors);

                Assert.True(HasFriends(game));

                SignOut(game);
                ClearTheWay(game);
                Assert.Empty(news.Visitors);
                Assert.False(HasFriends(game));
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
                var choice = game.WaitFor<GameChoiceWindow>();
                game.Click(choice.FindAll<Button>().ElementAt(1));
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
            using (turns.Hold(Turn.Calendar))
            {
                game.Change(static player => player.State.Village = VillageState.Empty(1));
                game.Until(() => calendar.Enabled.CurrentValue, what: "he has got the calendar");
                game.Container.Resolve<GlobalEventsModel>().OnSlotGameControllerLoaded.OnNext(new SlotGameControllerLoadedData(
                    game.Container.Resolve<ISlotGameController>(), game.Container.Resolve<ICameraMovementController>()));
                Assert.True(turns.IsAwaited(Turn.Calendar));

                SignOut(game);
                ClearTheWay(game);
                Assert.False(calendar.Enabled.CurrentValue);
            }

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
            game.Click(game.WaitFor<GameChoiceWindow>().FindAll<Button>().ElementAt(1));
            AwaitPerson(game);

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
            game.Container.Resolve<CampaignModel>().UpdateCities([new CityModel(0, CityState.Player)]);
            game.Until(() => news.CurrentValue, seconds: 70, what: "the way to the map is marked");

            SignOut(game);
            game.Run(6);

            Assert.False(news.CurrentValue);
        },
        browser: new Browser());

    [Fact]
    public void What_he_has_paid_for_waits_for_him_while_somebody_else_plays() => PlayedGame.Play(
        static game =>
        {
            string guest = game.Container.Resolve<IRESTService>().UserId.CurrentValue!;
            game.Game.Systems.Preferences.SetString(
                "unfinished_purchases", $$"""[{"Player":"{{guest}}","Transaction":"1","Product":"gold_1","Amount":null,"Cents":99}]""");
            SignInFromMenu(game);
            long coins = game.BookedCoins;

            SignOut(game);
            game.Run(5);
            Assert.Equal(250_000, game.BookedCoins);

            game.Press(Texts.AccountConnectButton);
            game.Click(game.WaitFor<GameChoiceWindow>().FindAll<Button>().ElementAt(1));
            AwaitPerson(game);
            game.Until(() => game.BookedCoins == coins + 3_500_000, what: "the coins are there");
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Who_presses_before_the_present_is_there_can_take_it_when_it_has_come() => PlayedGame.Play(
        static game =>
        {
            game.StartAgain();
            game.DelayAnswers(TimeSpan.FromSeconds(6), to: "facebook/connect/data");
            game.SignInFromTitle();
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
            game.Container.Resolve<IWindowManager>().WindowOpenedEvent += shown.Add;
            OpenMenu(game);
            game.Until(() => game.CountedCoins == coins + 500_000, what: "the coins are there");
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
            game.Run(10);
            Assert.Null(game.See<FacebookReceiveFreeRewardsWindow>());

            game.StartAgain();
            game.WaitFor<FacebookReceiveFreeRewardsWindow>();
        },
        browser: new Browser());

    [Fact]
    public void Who_signs_in_while_he_is_greeted_hears_his_news_after_that() => PlayedGame.Play(
        static game =>
        {
            game.Change(static player =>
                player.State.News = [new NewsState(InteractionType.AttackSuccessful, "Boris", "1", player.Call.Now)]);
            SignInInGreeting(game);
            game.WaitFor<VillageInteractionsWindow>();
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Who_turns_to_his_other_game_isnt_told_what_has_happened_to_this_one() => PlayedGame.Play(
        static game =>
        {
            game.Change(static player =>
                player.State.News = [new NewsState(InteractionType.AttackSuccessful, "Boris", "1", player.Call.Now)]);
            TurnToOtherGameInGreeting(game);
            AwaitPerson(game);

            Assert.Empty(game.Container.Resolve<VisitorNews>().Visitors);
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void A_free_meal_that_he_hears_of_late_isnt_taken_from_whoever_plays_then() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: "pets/free_feeding");
            var meal = game.Container.Resolve<IPetsController>().FeedThePet("leo", feedForFree: true);
            SignOut(game);

            Assert.False(meal.IsCompleted);
            game.Await(meal);
            Assert.Equal(DateTime.UnixEpoch, game.Container.Resolve<IPlayerModel>().FreeFeedTime.CurrentValue);
        },
        newcomer: static player =>
        {
            Settle(player);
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
            game.Container.Resolve<GlobalEventsModel>().OnGreatVillageFinished.OnNext(Unit.Default);
            game.Run(1);
            game.Press(Texts.RateusButtonYes);
            game.Run(1);
            game.Press(Texts.RateusButtonSure);
            SignOut(game);
            ClearTheWay(game);
            game.Run(40);

            Assert.Equal(1, game.Network.Count("receiveRewardBeforeReview"));
            Assert.Null(game.See<TemplateWindow>());
            Assert.False(game.Game.Systems.Preferences.HasKey(game.Container.Resolve<IRESTService>().KeyOfPlayer("__RATE_US_PRESENT")));
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 3),
        browser: new Browser());

    [Fact]
    public void How_his_duel_ended_isnt_told_to_whoever_plays_by_then() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");
            game.Change(static player => DuelGame.Win(player, DuelReward.Energy));
            game.StartAgain();
            game.DelayAnswers(TimeSpan.FromSeconds(15), to: "/duels/");
            game.AwaitScreens();
            game.TakeGifts();
            SignOut(game);
            ClearTheWay(game);
            game.Run(20);

            Assert.Null(game.See<DuelResultWindow>());
        },
        newcomer: DuelGame.Prepare,
        browser: new Browser());

    [Fact]
    public void What_he_has_learned_isnt_stored_for_whoever_plays_next_on_a_slow_line() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            game.DelayAnswers(TimeSpan.FromSeconds(4));
            var tutorials = game.Container.Resolve<ITutorialManager>();
            tutorials.RestoreTutorialPage("first", 1, markAsFinished: true);
            tutorials.RestoreTutorialPage("second", 1, markAsFinished: true);
            SignOut(game);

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
            new Pupil(game).LearnUntil(() => game.Network.Count("guest/meta/set") > 0, 60, "the server is told");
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
            game.Container.Resolve<VillageModel>().ContainerControllers[0].Controller.Upgrade();
            SignOut(game);
            var houses = game.Container.Resolve<VillageModel>().HouseModels.Values;
            List<int> seen = [];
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
            game.Await(paid, seconds: 90);

            var album = game.Container.Resolve<ICombinedCollectionsModel>().Collections[2];
            Assert.Equal((0, false), (album.CompletedCount, album.HasBeenCollected.Value));
        },
        newcomer: static player =>
        {
            Settle(player);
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
            game.GiveUpFirstCall("village/attack/", isHeard: false);
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: "village/attack/");
            game.Strike();
            game.GoHome();
            SignOut(game);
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
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: "victim/attack");
            game.Strike();
            game.GoHome();
            SignOut(game);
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
    public void What_a_late_answer_told_of_the_guest_doesnt_stay_on_screen() => PlayedGame.Play(
        static game =>
        {
            var shown = ((PlayerModel)game.Container.Resolve<IPlayerModel>()).DuelTokensAmount;
            shown.Value = 99;
            SignInFromMenu(game);
            game.Until(() => shown.Value < 99, what: "his own tokens are shown");
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Who_turns_to_his_other_game_is_given_what_waits_there_and_not_what_this_one_lacks() => PlayedGame.Play(
        static game =>
        {
            game.Change(static player => player.TakeEnergy(player.Energy));
            TurnToOtherGameInGreeting(game);
            List<IWindow> gifts = [];
            game.Container.Resolve<IWindowManager>().WindowOpenedEvent += gifts.Add;
            AwaitPerson(game);
            game.Run(2);

            Assert.Single(gifts, static window => window is FacebookReceiveFreeRewardsWindow);
            Assert.DoesNotContain(gifts, static window => window is ZeroEnergyRewardWindow);
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void What_a_guest_has_been_offered_isnt_offered_to_him_again_when_he_has_signed_in() => PlayedGame.Play(
        static game =>
        {
            List<IWindow> shown = [];
            game.Container.Resolve<IWindowManager>().WindowOpenedEvent += shown.Add;
            SignInFromMenu(game);
            game.Run(30);

            Assert.DoesNotContain(shown, static window => window is SaleWindow);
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

            game.Change(static player => player.TakeCoins(player.Coins));
            game.Until(() => game.Coins == 0, what: "he has none left");
            Assert.True(price.LooksDisabled);
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void His_calendar_has_a_present_on_a_new_day_also_after_he_has_signed_in() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            var calendar = game.Container.Resolve<IMarathonService>();
            game.Await(calendar.ReceiveRewards());
            Assert.False(calendar.HasPresent);

            game.ServerTime.Advance(TimeSpan.FromDays(1));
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
            game.Network.Trouble = async (request, pass, cancellation) =>
            {
                var answer = await pass(request, cancellation);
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
            game.Until(
                () => login.Guest is { IsOn: true, Parent.Scale: 1 } || game.Stage.Scene is MainScene { Ready.CurrentValue: true },
                what: "he is in, or may choose");
            if (game.Stage.Scene is not MainScene)
            {
                game.Click(login.Guest);
                game.AwaitScreens();
            }

            Assert.Equal(3, Describe(game).Level);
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
            game.GiveUpFirstCall("account/move", isHeard: hasMoved);
            OpenMenu(game);
            game.WaitFor<RequestTimeoutWindow>();

            game.MendNetwork();
            game.RefuseCalls("accounts/", most: isLineStillBroken ? 1 : 0);
            game.StartAgain();
            if (isLineStillBroken)
            {
                game.TryAgain();
            }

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
    [InlineData(true)]
    [InlineData(false)]
    public void Who_has_two_games_chooses(bool goesOnThere) => PlayedGame.Play(
        game =>
        {
            using (var elsewhere = game.OpenAnother(new Browser()))
            {
                elsewhere.SignInFromTitle();
            }

            game.Step();
            var guest = Describe(game);
            OpenMenu(game);
            var window = game.WaitFor<GameChoiceWindow>();
            game.Run(0.5);
            game.Click(window.FindAll<Button>().ElementAt(goesOnThere ? 1 : 0));
            ClearTheWay(game);
            game.Run(1);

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
            var choice = game.WaitFor<GameChoiceWindow>();
            game.Pass(TimeSpan.FromHours(hours), secondsPerFrame: 60);
            game.RefuseCalls(broken ?? "nowhere");
            game.Click(choice.FindAll<Button>().ElementAt(1));
            game.WaitFor<StartAwardWindow>().Close();
            Assert.Equal(("Ann", 0, 250_000), Describe(game));

            game.MendNetwork();
            game.StartAgain();
            game.WaitFor<StartAwardWindow>().Close();
            game.Press<FacebookReceiveFreeRewardsWindow>();
            game.Until(() => game.Coins == 750_000, what: "the present is theirs");
        },
        newcomer: Settle,
        browser: new Browser());

    [Theory]
    [InlineData("accounts/")]
    [InlineData("signIn/token")]
    public void Who_cant_be_signed_in_for_a_broken_line_hears_of_it_and_tries_again(string broken) => PlayedGame.Play(
        game =>
        {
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
            game.RefuseCalls(broken, most: 1);
            SignInFromMenu(game);
            Assert.Equal(("Ann", true), (Describe(game).Name, HasFriends(game)));
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Who_cant_sign_out_for_a_broken_line_hears_of_it_and_tries_again() => PlayedGame.Play(
        static game =>
        {
            SignInFromMenu(game);
            game.RefuseCalls("accounts/signIn", most: 1);
            PressSignOut(game);
            game.TryAgain();
            game.Until(() => Describe(game).Level == 0, seconds: 120, what: "he has left");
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
            game.Game.Container.Rebind<IAnalyticsController>(reports);
            var login = game.Stage.Permanent.Find<LoginScreen>()!;
            game.Until(() => login.Facebook is { IsOn: true, Parent.Scale: 1 }, what: "the way in is open");
            game.Click(login.Facebook);
            game.Press<GameChoiceWindow>(); // the first game is the one from here
            game.AwaitScreens();

            Assert.Equal(guest, Describe(game));
            Assert.Equal(
                ["Technical started_log_in_via_facebook", "Technical logged_in_as_guest"],
                reports.Events.Where(static told => told.Contains("log_in_") || told.Contains("logged_in_")));
        },
        newcomer: Settle,
        browser: new Browser());

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_changes_his_mind_on_the_title_or_has_no_browser_has_his_buttons_back(bool isMissing) => PlayedGame.Play(
        game =>
        {
            using var elsewhere = game.OpenAnother(new Browser(null) { IsMissing = isMissing });
            var login = elsewhere.Stage.Permanent.Find<LoginScreen>()!;
            elsewhere.Until(() => login.Facebook is { IsOn: true, Parent.Scale: 1 }, what: "the way in is open");
            elsewhere.Click(login.Facebook);
            elsewhere.Press(Texts.AccountBrowserAgain);
            elsewhere.Press(Texts.AccountBrowserCancel);
            elsewhere.Until(() => login.Facebook is { IsOn: true, Parent.Scale: 1 }, what: "he can choose again");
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
            game.Pass(TimeSpan.FromMinutes(10), secondsPerFrame: 60);
            ClearTheWay(game);

            game.SpendLastEnergy();
            game.WaitFor<FacebookFreeSpinsConnectWindow>();
            game.Press(Texts.AccountConnectButton);
            game.Run(5);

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
            Assert.Equal(signsIn, game.See<NewShopWindow>() is null);
        },
        newcomer: static player =>
        {
            player.State.Village = VillageState.Empty(0);
            (player.State.Gifts.ConnectRewardTaken, player.State.Gifts.ZeroEnergyTaken) = (true, true);
        },
        browser: new Browser());

    [Fact]
    public void A_name_that_the_server_confirms_late_isnt_given_to_the_next_player() => PlayedGame.Play(
        static game =>
        {
            PlayElsewhere(game);
            game.DelayAnswers(TimeSpan.FromSeconds(50), to: "profile/change");
            var change = game.Container.Resolve<IGuestProfileController>().ChooseProfileData("Guest", 1);
            OpenMenu(game);
            game.Click(game.WaitFor<GameChoiceWindow>().FindAll<Button>().ElementAt(1));
            AwaitPerson(game);
            Assert.False(change.IsCompleted);
            game.Await(change);

            Assert.Equal("Ann", Describe(game).Name);
        },
        newcomer: Settle,
        browser: new Browser());

    [Fact]
    public void Friends_who_are_found_late_arent_those_of_the_next_player() => PlayedGame.Play(
        static game =>
        {
            using (var friend = game.OpenAnother(new Browser("Ben")))
            {
                friend.SignInFromTitle();
            }

            game.Step();
            SignInFromMenu(game);
            game.StartAgain();
            game.DelayAnswers(TimeSpan.FromSeconds(50), to: "/friends");
            game.AwaitScreens();
            ClearTheWay(game);
            Assert.False(HasFriends(game));

            SignOut(game);
            ClearTheWay(game);
            game.Run(60);

            Assert.False(HasFriends(game));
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
                PlayElsewhere(game);
                SignInFromMenu(game);
                game.Alter("guest/checkRewards", """{"rewardGivenFor":["Cleo"]}""");
                game.StartAgain();
                game.AwaitScreens();
                List<IWindow> opened = [];
                game.Container.Resolve<IWindowManager>().WindowOpenedEvent += opened.Add;
                using (game.Container.Resolve<Turns>().Hold())
                {
                    SignOut(game);
                    browser.Person = "Ann";
                    game.Press(Texts.AccountConnectButton);
                    game.Click(game.WaitFor<GameChoiceWindow>().FindAll<Button>().ElementAt(1));
                    AwaitPerson(game);
                }

                for (int i = 0; i < 10; i++)
                {
                    ClearTheWay(game);
                }

                Assert.DoesNotContain(opened, static window => window is FacebookFreeSpinsRewardWindow);
            },
            newcomer: Settle,
            browser: browser);
    }

    [Fact]
    public void Who_changes_at_the_wheel_to_a_game_without_one_comes_to_the_reels() => PlayedGame.Play(
        static game =>
        {
            PlayElsewhere(game);
            game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
            game.Until(() => game.Screens is { IsInTransition: false, CurrentSectorName: ChunksSettings.Wheel });
            OpenMenu(game);
            game.Click(game.WaitFor<GameChoiceWindow>().FindAll<Button>().ElementAt(1));
            AwaitPerson(game);
            Assert.Equal(0, Describe(game).Level);

            Assert.Equal(ChunksSettings.SlotGame, game.Screens.CurrentSectorName);
        },
        newcomer: Settle,
        browser: new Browser());

    private static void Settle(ServerPlayer player)
    {
        player.State.Village = VillageState.Empty(3);
        player.AddCoins(700_000);
    }

    private static void LeavePresentInGreeting(PlayedGame game)
    {
        game.StartAgain();
        game.SignInFromTitle();
        var present = game.WaitFor<FacebookReceiveFreeRewardsWindow>();
        present.Close();
        game.Until(() => !present.Exists, what: "it is gone");
    }

    private static (string Name, int Level, long Coins) Describe(PlayedGame game)
    {
        game.Until(() => game.Container.Resolve<IPlayerModel>().Profile.CurrentValue is not null);
        return (
            game.Container.Resolve<IPlayerModel>().Profile.CurrentValue!.Name,
            game.Container.Resolve<VillageModel>().Level,
            game.Coins);
    }

    private static void SignInFromMenu(PlayedGame game)
    {
        OpenMenu(game);
        AwaitPerson(game);
    }

    private static void TurnToOtherGameInGreeting(PlayedGame game)
    {
        PlayElsewhere(game);
        SignInInGreeting(game);
        game.Click(game.WaitFor<GameChoiceWindow>().FindAll<Button>().ElementAt(1));
    }

    /// <summary>Gives the player's account a game of its own, in which all lessons but the last are learned.</summary>
    private static void PlayElsewhere(PlayedGame game)
    {
        using (var elsewhere = game.OpenAnother(new Browser()))
        {
            elsewhere.SignInFromTitle();
            elsewhere.Change(static player => player.State.TutorialPages = AllButLast);
        }

        game.Step();
    }

    private static void SignInInGreeting(PlayedGame game)
    {
        game.StartAgain();
        game.SignIn();
        game.WaitFor<FacebookFreeSpinsConnectWindow>();
        game.Run(1);
        game.Press(Texts.AccountConnectButton);
    }

    private static void AwaitPerson(PlayedGame game)
    {
        game.Until(
            () => game.Container.Resolve<IPlayerModel>().Profile.CurrentValue is { UserType: UserType.Facebook },
            seconds: 120, what: "he is known");
        ClearTheWay(game);
    }

    private static bool HasFriends(PlayedGame game)
    {
        var menu = game.Stage.Find<MenuViewController>()!;
        game.Until(menu.Toggle, what: "the menu opens");
        bool hasFriends = menu.FindAll<MenuItemView>().Any(static item => item.Data.Text == Texts.MenuFriendsLabel);
        menu.Toggle();
        game.Run(1);
        return hasFriends;
    }

    private static void SignOut(PlayedGame game)
    {
        PressSignOut(game);
        game.Until(
            () => game.Container.Resolve<IPlayerModel>().Profile.CurrentValue is { UserType: UserType.Guest },
            seconds: 120, what: "he has left");
        game.Until(
            () =>
            {
                game.See<StartAwardWindow>()?.Close();
                return game.See<FacebookFreeSpinsConnectWindow>() is { IsActive: true };
            },
            seconds: 120,
            what: "the next one is asked for his own game");
    }

    private static void PressSignOut(PlayedGame game)
    {
        game.Container.Resolve<IWindowManager>().CloseAll();
        game.Run(0.5);
        game.Container.Resolve<IWindowManager>().Show(new SettingsWindow());
        game.Press(Texts.SettingsSignOut);
        game.Press(Texts.SettingsSignOut); // yes, really
    }

    /// <summary>Waits until everything is loaded, and closes the offers that come then.</summary>
    private static void ClearTheWay(PlayedGame game)
    {
        var windows = game.Container.Resolve<IWindowManager>();
        game.Until(() => windows.GetWindow(nameof(WaitBlockerWindow)) is null, seconds: 120, what: "everything is loaded");
        game.Run(3);
        game.Until(
            () =>
            {
                Array.ForEach(windows.GetWindows(), static window => _ = window is { IsActive: true } && window.Close());
                return windows.GetWindows().Length == 0;
            },
            what: "nothing is in the way");
    }

    private static void OpenMenu(PlayedGame game)
    {
        var menu = game.Stage.Find<MenuViewController>()!;
        game.Click(menu.Find<Button>()!);
        game.Run(0.5);
        game.Click(menu.Find<FacebookMenuItemView>()!);
    }
}
