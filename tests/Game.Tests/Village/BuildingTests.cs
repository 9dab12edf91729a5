using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Drawer;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Game.Village.Sandbox;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;
using R3;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.Village;

public sealed class BuildingTests
{
    [Fact]
    public void The_first_press_shows_the_price_and_the_second_one_builds() => PlayedGame.Play(player =>
    {
        GoToVillage(player);
        var (game, house) = (player.Game, HouseOf(player, HouseBonus.TownHall));
        var overlay = GetConcreteOverlayController(player, HouseBonus.TownHall);
        long coins = player.Coins, price = house.Model.Price;
        game.Click(overlay.UpgradeButton);
        Assert.True(overlay.Hint.Enabled);
        Assert.Contains(overlay.UpgradeButton.FindAll<Label>(), label => label.Text == HousePayment.Format(price));
        Assert.Equal(0, player.Network.Count("village/upgrade"));

        overlay.UpgradeButton.Click();
        house.Controller.Upgrade();
        Assert.Equal(
            (HouseStatus.WaitOk, coins - price, true),
            (house.Model.Status.CurrentValue, player.Coins, house.IsImproved.CurrentValue));
        Assert.False(overlay.UpgradeButton.Enabled);
        game.Until(() => house.Model.Status.CurrentValue == HouseStatus.Ok, what: "the server has answered");
        game.Run(0.1);
        Assert.Equal((true, true), (house.IsImproved.CurrentValue, overlay.UpgradeButton.Enabled));
        game.Until(() => !house.IsImproved.CurrentValue, what: "the town hall stands");

        Assert.Equal((HouseStatus.Ok, 1), (house.Model.Status.CurrentValue, house.Model.Stage.CurrentValue));
        Assert.Equal(("village-1/town-hall-1", 1), (house.View.House!.CurrentIcon.Name, house.View.House.Scale));
        Assert.Equal((coins - price, coins - price), (player.Coins, player.BookedCoins));
        Assert.Equal(1, player.Network.Count("village/upgrade"));
    });

    [Theory]
    [InlineData(0.2)]
    [InlineData(1)]
    [InlineData(1.4)]
    public void A_building_can_be_raised_again_while_it_still_goes_up(double pause) => PlayedGame.Play(
        player =>
        {
            GoToVillage(player);
            var house = HouseOf(player, HouseBonus.Home);
            house.Controller.Upgrade();
            player.Run(pause);
            house.Controller.Upgrade();
            player.Until(() => !house.IsImproved.CurrentValue, what: "it stands");

            Assert.Equal(2, house.Model.Stage.CurrentValue);
            Assert.Equal(("village-1/home-2", Vector2.One), (house.View.House!.CurrentIcon.Name, house.View.House.Stretching));
        },
        newcomer: static player => player.AddCoins(10_000_000));

    [Fact]
    public void A_village_that_returns_to_the_game_while_it_is_open_is_built_on()
    {
        using ChangedTuning tuning = new();
        tuning.TakeOutLastVillage();
        PlayedGame.Play(
            player =>
            {
                player.StopServer();
                tuning.Restore();
                player.RestartServer();
                GoToVillage(player);
                var wall = HouseOf(player, HouseBonus.Wall);
                wall.Controller.Upgrade();
                player.Until(() => wall.Model.Stage.CurrentValue == 1, what: "the wall stands");
            },
            newcomer: static player =>
            {
                player.State.Village = VillageState.Empty(19);
                player.AddCoins(1_000_000_000);
            },
            server: options => options with { TuningFolder = tuning.Folder });
    }

    [Fact]
    public void The_card_of_a_building_stays_until_the_player_presses_elsewhere() => PlayedGame.Play(player =>
    {
        GoToVillage(player);
        var overlay = GetConcreteOverlayController(player, HouseBonus.TownHall);
        player.Click(overlay.UpgradeButton);
        player.Run(0.5);
        player.Click(overlay.Hint.HintButton);
        player.WaitFor<VillageHintWindow>();
        player.Run(0.5);
        Assert.True(overlay.Hint.Enabled);

        player.Click(new Vector2(540, 1900));
        player.Run(0.1);

        Assert.False(overlay.Hint.Enabled);
    });

    [Fact]
    public void A_finger_that_slides_off_the_card_of_a_building_closes_it() => PlayedGame.Play(static player =>
    {
        GoToVillage(player);
        var overlay = GetConcreteOverlayController(player, HouseBonus.TownHall);
        player.Click(overlay.UpgradeButton);
        player.Run(0.5);
        player.Stage.Touches.Press(overlay.Hint.HintButton.ToWindow(default));
        player.Run(0.1);
        Assert.True(overlay.Hint.Enabled);

        player.Stage.Touches.Move(new(540, 1900));
        player.Run(0.1);

        Assert.False(overlay.Hint.Enabled);
    });

    [Fact]
    public void A_press_on_another_price_opens_that_card_in_place_of_the_first() => PlayedGame.Play(player =>
    {
        GoToVillage(player);
        var (first, second) = (
            GetConcreteOverlayController(player, HouseBonus.Marketplace), GetConcreteOverlayController(player, HouseBonus.Wall));
        player.Click(first.UpgradeButton);
        player.Run(1);
        player.Click(second.UpgradeButton);

        Assert.Equal((false, true), (first.Hint.Enabled, second.Hint.Enabled));
    });

    [Theory]
    [InlineData(0.5f)]
    [InlineData(0.95f)]
    public void A_double_press_on_each_price_builds_every_house(float height) => PlayedGame.Play(
        newcomer: static player => player.AddCoins(1_000_000),
        play: player =>
        {
            GoToVillage(player);
            foreach (var house in Enum.GetValues<HouseBonus>())
            {
                var price = GetConcreteOverlayController(player, house).UpgradeButton;
                var place = price.ToWindow(new(0, (height - 0.5f) * price.Height));
                player.Click(place);
                player.Run(0.1);
                player.Click(place);
                player.Run(0.1);
            }

            player.Until(() => player.Network.Count("village/upgrade") == Enum.GetValues<HouseBonus>().Length, 10, "all are begun");
        });

    [Theory]
    [InlineData(0.2)]
    [InlineData(0.45)]
    public void A_double_click_on_a_building_opens_the_list_and_buys_nothing(double pause) => PlayedGame.Play(
        newcomer: static player => player.AddCoins(1_000_000),
        play: player =>
        {
            GoToVillage(player);
            foreach (var house in Enum.GetValues<HouseBonus>())
            {
                player.Click(HouseOf(player, house).View.TargetTransform);
                player.Run(pause);
                player.Click(HouseOf(player, house).View.TargetTransform);
                player.Run(1);

                Assert.True(player.See<VillageBuildingWindow>()?.Close());
                player.Run(1);
            }

            Assert.Equal(0, player.Network.Count("village/upgrade"));
        });

    [Fact]
    public void A_free_repair_does_not_look_too_dear_for_an_empty_purse_and_names_its_price() => PlayedGame.Play(
        static player =>
        {
            GoToVillage(player);
            var overlay = GetConcreteOverlayController(player, HouseBonus.Home);
            Assert.Equal((true, false), (overlay.FixByAdsButton.Enabled, overlay.FixByAdsButton.LooksDisabled));
            string price = HousePayment.Format(HouseOf(player, HouseBonus.Home).Model.FixValue.CurrentValue);

            player.Click(overlay.FixByAdsButton);
            Assert.Contains(overlay.Hint.FindAll<Label>(), label => label.IsOn && label.Text == price);

            player.Click(HouseOf(player, HouseBonus.Home).View.TargetTransform);
            var row = player.WaitFor<VillageBuildingWindow>().BuildingViews[(int)HouseBonus.Home];
            Assert.True(row.FixForAdsButton.IsOn);
            Assert.Contains(row.FindAll<Label>(), label => label.IsOn && label.Text == price);
        },
        newcomer: static player =>
        {
            player.State.Village = VillageState.Empty(6).With(HouseBonus.Home, new BuildingState(3, IsBroken: true));
            player.TakeCoins(player.Coins);
        });

    [Fact]
    public void A_step_that_the_server_refuses_leaves_building_and_coins_as_they_were() => PlayedGame.Play(player =>
    {
        var house = HouseOf(player, HouseBonus.Wall);
        long coins = player.Coins;
        player.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.Contains("village/upgrade", StringComparison.Ordinal)
                ? Network.Answer(System.Net.HttpStatusCode.OK, """{"result":1}""")
                : pass(request, cancellation);

        house.Controller.Upgrade();
        var windows = player.Container.Resolve<IWindowManager>();
        player.Until(() => windows.GetWindow(InternetDialogueWindow.Id) is not null, what: "the player hears of it");

        Assert.Equal((HouseStatus.None, coins, coins), (house.Model.Status.CurrentValue, player.Coins, player.BookedCoins));
        player.Press<InternetDialogueWindow>();
        player.Until(() => !house.IsImproved.CurrentValue, what: "the builders are gone");
        Assert.Null(windows.GetWindow(InternetDialogueWindow.Id));
        Assert.Equal("village-1/wall-0", house.View.House!.CurrentIcon.Name);
    });

    [Fact]
    public void Coins_that_came_in_on_another_computer_pay_for_a_building_here() => PlayedGame.Play(static player =>
    {
        var house = HouseOf(player, HouseBonus.Home);
        player.Container.Resolve<IPlayerController>().SetCoinsValue(0);

        player.Container.Create<HousePayment>().PayWithCoins(house.Controller);

        player.Until(() => house.Model.Stage.CurrentValue == 1, what: "it is built");
    });

    [Fact]
    public void Coins_that_are_on_their_way_to_one_building_pay_for_no_other() => PlayedGame.Play(static player =>
    {
        var (home, wall) = (HouseOf(player, HouseBonus.Home), HouseOf(player, HouseBonus.Wall));
        player.Change(static server => server.TakeCoins(server.Coins - 100_000));
        player.Until(() => player.Coins == 100_000, PlayedGame.AnyTime);
        player.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.Contains("village/upgrade", StringComparison.Ordinal)
                ? Network.StaySilent(player.Game.Loop, cancellation)
                : pass(request, cancellation);
        var payment = player.Container.Create<HousePayment>();

        payment.PayWithCoins(home.Controller);
        payment.PayWithCoins(wall.Controller);

        Assert.Equal((HouseStatus.WaitOk, HouseStatus.None), (home.Model.Status.CurrentValue, wall.Model.Status.CurrentValue));
        Assert.Equal(100_000 - home.Model.Price, player.Coins);
        player.WaitFor<VillageNotEnoughCoinsSaleWindow>();
    });

    [Fact]
    public void Who_has_spent_his_coins_on_another_computer_learns_here_that_they_are_missing() => PlayedGame.Play(static player =>
    {
        var house = HouseOf(player, HouseBonus.TownHall);
        long coins = player.Coins;
        player.Await(player.Rest.Get(new VillageUpgradeRequest(HouseBonus.TownHall)));
        player.Until(() => house.Model.Stage.CurrentValue == 1, PlayedGame.AnyTime);
        player.Container.Resolve<IPlayerController>().SetCoinsValue(coins);
        Assert.InRange(house.Model.Price, player.BookedCoins + 1, coins);

        house.Controller.Upgrade();

        player.WaitFor<VillageNotEnoughCoinsSaleWindow>();
        Assert.Null(player.Container.Resolve<IWindowManager>().GetWindow(InternetDialogueWindow.Id));
        Assert.Equal((1, player.BookedCoins), (house.Model.Stage.CurrentValue, player.Coins));
    }, newcomer: static player => player.TakeCoins(player.Coins));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_happens_to_the_village_elsewhere_is_seen_at_once(bool hasMovedToAnotherAccount) => PlayedGame.Play(player =>
    {
        if (hasMovedToAnotherAccount)
        {
            MoveToAnotherAccount(player);
        }

        var house = HouseOf(player, HouseBonus.TownHall);
        player.Container.Resolve<IPlayerController>().SetGuardValue(2);

        // As from another window of the same player.
        player.Await(player.Rest.Get(new VillageUpgradeRequest(HouseBonus.TownHall)));
        player.Until(() => house.View.House!.CurrentIcon.Name == "village-1/town-hall-1", PlayedGame.AnyTime);

        Assert.Equal((1, 0), (house.Model.Stage.CurrentValue, player.Container.Resolve<IPlayerModel>().GuardAmount.CurrentValue));
    }, browser: new Browser());

    [Fact]
    public void Who_has_taken_a_city_on_another_computer_finds_his_new_village_here_too() => PlayedGame.Play(static player =>
    {
        // The connection breaks just when the game is to load the new village.
        player.Network.Trouble = static (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.EndsWith("guest/gameModel", StringComparison.Ordinal)
                ? Network.Refuse()
                : pass(request, cancellation);
        player.Change(static server => server.State.Village = VillageState.Empty(1));
        player.Until(() => player.See<ServerErrorWindow>() is not null, PlayedGame.AnyTime, "the player hears of it");
        player.Network.Trouble = null;
        player.Press<ServerErrorWindow>();

        player.Until(() => player.Container.Resolve<VillageModel>().Level == 1, PlayedGame.AnyTime, "the game follows");
        player.Until(
            () => player.Container.Resolve<IWindowManager>().GetWindow(nameof(WaitBlockerWindow)) is null,
            what: "everything is loaded");

        Assert.Equal("village-2/town-hall-0", HouseOf(player, HouseBonus.TownHall).View.House!.CurrentIcon.Name);
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_clouds_open_again_after_an_absence_whatever_became_of_the_news(bool areLost) => PlayedGame.Play(player =>
    {
        var window = (ImaginaryWindow)player.Container.Resolve<IWindowEvents>();
        var clouds = (IActivatable)player.Container.Resolve<IFocusCloudsOverlayController>();
        window.Minimise();
        player.Run(5);
        player.Network.Trouble = (request, pass, cancellation) =>
            areLost && request.RequestUri!.AbsolutePath.Contains("documents/villages", StringComparison.Ordinal)
                ? Network.Refuse()
                : pass(request, cancellation);

        window.Restore();
        Assert.False(clouds.IsInactive);
        player.Until(() => clouds.IsInactive, what: "the sky is clear");

        Assert.Equal(areLost ? 4 : 1, player.Network.Count("documents/villages"));
    });

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_hit_bursts_before_its_owner_and_is_a_ruin_for_whoever_comes_back_to_the_game(bool isAway, int bursts) =>
        PlayedGame.Play(
            player =>
            {
                GoToVillage(player);
                var (home, window) = (HouseOf(player, HouseBonus.Home), (ImaginaryWindow)player.Container.Resolve<IWindowEvents>());
                int seen = 0;
                using var listener = home.Model.IsChanged.Subscribe(_ => seen++);
                if (isAway)
                {
                    window.Minimise();
                }

                LoseHome(player);
                window.Restore();
                player.Run(2);

                Assert.Equal((bursts, true), (seen, home.View.House!.BuildingIsDestroyed.CurrentValue));
            },
            newcomer: LeaveOneStep);

    [Fact]
    public void What_tells_of_a_building_or_its_price_is_closed_by_its_buttons_alone() => PlayedGame.Play(static player =>
    {
        var windows = player.Container.Resolve<IWindowManager>();
        foreach (var window in (IWindow[])[new VillageHintWindow(HouseBonus.Wall), new BuildingFixRewardForAdsWindow("5", canPay: true)])
        {
            windows.Show(window);
            player.Run(1);
            player.Click(new Vector2(20, 1000));
            Assert.True(window.IsActive);
            player.Click(((Node)window).FindAll<Button>().First(static button => button.Look == Buttons.Close));
            Assert.False(window.IsActive);
        }
    });

    [Fact]
    public void A_whole_village_is_celebrated_before_its_builder_and_the_way_leads_back_to_the_reels() => PlayedGame.Play(
        static player =>
        {
            var party = player.Stage.Find<VillageCompletePanel>()!;
            HouseOf(player, HouseBonus.Wall).Controller.Upgrade();
            player.Run(5);
            Assert.False(party.Enabled);

            GoToVillage(player);
            player.Until(() => party.Enabled, 3);
            player.Run(0.4);
            player.Click(party.GoToSlotMachineButton);
            player.Run(0.4);
            Assert.True(party.IsShown, "The press was meant for what was there before.");

            player.Click(party.GoToSlotMachineButton);
            player.Until(() => !player.Screens.IsInTransition);

            Assert.Equal((ChunksSettings.SlotGame, false), (player.Screens.CurrentSectorName, party.Enabled));
        },
        newcomer: LeaveOneStep);

    [Fact]
    public void A_whole_village_can_be_shown_to_friends()
    {
        using var player = PlayedGame.Open(LeaveOneStep);
        Browser browser = new(person: null);
        BuildFile build = new()
        {
            WebPage = "https://example.org/game", SignInPages = "https://example.org/", FacebookAppIds = ["1", "2", "3"],
        };
        player.Game.Container.Rebind<IWebPages>(browser);
        player.Game.Container.Rebind(new ProjectBuildSettings(player.Game.Systems.Preferences, build));
        player.Enter();
        ((PlayerModel)player.Container.Resolve<IPlayerModel>()).Profile.Value =
            new FacebookProfileModel { Name = "Ann", Uid = "1", FacebookUid = "2", ReceivedConnectReward = true };

        GoToVillage(player);
        HouseOf(player, HouseBonus.Wall).Controller.Upgrade();
        var party = player.WaitFor<VillageCompletePanel>();
        player.Run(3);
        player.Click(party.FacebookShareCompleteButton);

        Assert.EndsWith("=https%3A%2F%2Fexample.org%2Fgame", browser.Address, StringComparison.Ordinal);
    }

    [Fact]
    public void Who_is_led_away_before_his_last_building_stands_celebrates_when_he_is_back() => PlayedGame.Play(
        static player =>
        {
            var party = player.Stage.Find<VillageCompletePanel>()!;
            HouseOf(player, HouseBonus.Wall).Controller.Upgrade();
            player.SetOut(VillageType.Attack);
            player.Strike();
            player.GoHome();
            player.Run(3);
            Assert.False(party.IsShown);

            GoToVillage(player);
            player.Until(() => party.IsShown, 3);
        },
        newcomer: LeaveOneStep);

    [Fact]
    public void Who_opens_the_menu_while_his_last_building_goes_up_celebrates_once_it_is_shut() => PlayedGame.Play(
        static player =>
        {
            var (party, menu) = (player.Stage.Find<VillageCompletePanel>()!, player.Stage.Find<MenuViewController>()!);
            GoToVillage(player);
            HouseOf(player, HouseBonus.Wall).Controller.Upgrade();
            Assert.True(menu.Toggle());
            player.Run(5);
            Assert.False(party.IsShown);

            menu.Toggle();
            player.Until(() => party.IsShown, 3);
        },
        newcomer: LeaveOneStep);

    [Fact]
    public void Two_last_buildings_are_celebrated_also_if_the_server_hears_of_the_second_one_first() => PlayedGame.Play(
        static player =>
        {
            GoToVillage(player);
            TaskCompletionSource isWallBuilt = new(TaskCreationOptions.RunContinuationsAsynchronously);
            player.Network.Trouble = async (request, pass, cancellation) =>
            {
                string path = request.RequestUri!.AbsolutePath;
                if (path.EndsWith($"village/upgrade/{(int)HouseBonus.Home}", StringComparison.Ordinal))
                {
                    await isWallBuilt.Task;
                }

                var answer = await pass(request, cancellation);
                if (path.EndsWith($"village/upgrade/{(int)HouseBonus.Wall}", StringComparison.Ordinal))
                {
                    isWallBuilt.SetResult();
                }

                return answer;
            };
            HouseOf(player, HouseBonus.Home).Controller.Upgrade();
            HouseOf(player, HouseBonus.Wall).Controller.Upgrade();

            player.Until(() => player.Stage.Find<VillageCompletePanel>()!.IsShown, 10);
        },
        newcomer: static player =>
        {
            LeaveOneStep(player);
            player.State.Village = player.State.Village.With(HouseBonus.Home, new(VillageSettingsRecord.Stages - 1));
        });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_village_that_is_hit_while_it_is_finished_is_celebrated_once_when_it_is_repaired(bool startsAgain) => PlayedGame.Play(
        player =>
        {
            GoToVillage(player);
            HouseOf(player, HouseBonus.Wall).Controller.Upgrade();
            LoseHome(player);
            Assert.True(HouseOf(player, HouseBonus.Wall).IsImproved.CurrentValue);
            player.Run(5);
            Assert.False(player.Stage.Find<VillageCompletePanel>()!.IsShown);

            if (startsAgain)
            {
                player.StartAgain();
                player.Enter();
                GoToVillage(player);
            }

            var party = player.Stage.Find<VillageCompletePanel>()!;
            HouseOf(player, HouseBonus.Home).Controller.Upgrade();
            player.Until(() => party.IsShown, 5);

            // The next hit ends the celebration, and the next repair begins it again.
            LoseHome(player);
            player.Until(() => !party.IsShown, 1);
            HouseOf(player, HouseBonus.Home).Controller.Upgrade();
            player.Until(() => party.IsShown, 5);
            player.Run(3);
            player.Click(party.GoToSlotMachineButton);
            player.Run(3);

            GoToVillage(player);
            LoseHome(player);
            HouseOf(player, HouseBonus.Home).Controller.Upgrade();
            player.Run(5);
            Assert.Equal((true, false), (player.Container.Resolve<VillageModel>().IsComplete, party.IsShown));
        },
        newcomer: LeaveOneStep);

    [Fact]
    public void A_building_that_passes_by_on_the_way_to_the_reels_opens_no_list() => PlayedGame.Play(player =>
    {
        GoToVillage(player);
        player.Screens.MoveToSectorByName(ChunksSettings.SlotGame);
        player.Run(0.1);

        player.Click(HouseOf(player, HouseBonus.Home).View.TargetTransform);
        player.Run(0.5);

        Assert.Null(player.Container.Resolve<IWindowManager>().GetWindow(nameof(VillageBuildingWindow)));
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_has_built_a_whole_village_is_told_what_comes_next_and_finds_the_list_again(bool hasAllCities) => PlayedGame.Play(
        player =>
        {
            GoToVillage(player);
            HouseOf(player, HouseBonus.Wall).Controller.Upgrade();
            var party = player.Stage.Find<VillageCompletePanel>()!;
            player.Until(() => party.IsShown, 10);
            Assert.Contains(
                party.FindAll<Label>(),
                label => label.Key == (hasAllCities ? Texts.VillageCompleteLastText : Texts.VillageCompleteText));

            player.Run(3);
            player.Click(party.GoToSlotMachineButton);
            player.Run(3);
            GoToVillage(player);
            player.Click(player.Stage.Find<VillageBuildingUIView>()!.BuildingButton);
            player.WaitFor<VillageBuildingWindow>();
        },
        newcomer: player =>
        {
            LeaveOneStep(player);
            if (hasAllCities)
            {
                player.State.Campaign.Cities = [.. player.State.Campaign.Cities.Select(static _ => new CityRecord(CityState.Player))];
            }
        });

    [Fact]
    public void The_list_builds_what_can_be_paid_and_says_what_is_missing_for_the_rest() => PlayedGame.Play(player =>
    {
        GoToVillage(player);
        var windows = player.Container.Resolve<IWindowManager>();
        var house = HouseOf(player, HouseBonus.Home);
        player.Click(house.View.TargetTransform);
        player.Run(0.5);
        var list = (VillageBuildingWindow)windows.GetWindow(nameof(VillageBuildingWindow))!;
        Assert.Equal(Enum.GetValues<HouseBonus>(), list.BuildingViews.Select(static row => row.Model.Bonus));
        player.Click(list.BuildingViews[(int)HouseBonus.Home].UpgradeButton);
        player.Until(() => house.Model.Stage.CurrentValue == 1);

        house.Model.SetUpgradeValue(player.Coins + 1);
        player.Run(2);
        player.Click(house.View.TargetTransform);
        player.Run(0.5);
        list = (VillageBuildingWindow)windows.GetWindow(nameof(VillageBuildingWindow))!;
        player.Click(list.BuildingViews[(int)HouseBonus.Home].UpgradeButton);

        Assert.NotNull(windows.GetWindow(nameof(VillageNotEnoughCoinsSaleWindow)));
        Assert.Equal(1, player.Network.Count("village/upgrade"));
    });

    [Fact]
    public void Who_pays_though_a_break_would_do_sees_the_builders_come() => PlayedGame.Play(
        static player =>
        {
            GoToVillage(player);
            var house = HouseOf(player, HouseBonus.Home);
            player.Click(house.View.TargetTransform);
            var window = player.WaitFor<VillageBuildingWindow>();
            player.Run(0.5);
            player.Click(window.BuildingViews[(int)HouseBonus.Home].FixForAdsButton);
            player.WaitFor<BuildingFixRewardForAdsWindow>();
            player.Press(Texts.WindowAdFixPay);

            player.Until(() => player.See<VillageBuildingWindow>() is null, 1);
            Assert.True(house.IsImproved.CurrentValue);
        },
        newcomer: static player =>
        {
            player.State.Village = VillageState.Empty(6).With(HouseBonus.Home, new BuildingState(3, IsBroken: true));
            player.AddCoins(1_000_000);
        });

    [Theory]
    [InlineData(0)]
    [InlineData(20)]
    public void A_new_village_brings_a_chest_whose_energy_pours_into_the_machine(int hastyClicks) => PlayedGame.Play(player =>
    {
        var energy = player.Container.Resolve<IPlayerModel>().EnergyAmount;
        long before = energy.CurrentValue;
        var windows = ArriveInNewVillage(player, 20);
        Assert.Equal(before - 20, energy.CurrentValue);

        for (int i = 0; i < hastyClicks; i++)
        {
            player.Click(new Vector2(540, 960));
            player.Run(0.1);
        }

        player.Until(() => windows.GetWindow(nameof(NewLocationChestWindow)) is null);
        player.Until(() => !player.Screens.IsInTransition);

        Assert.Equal((ChunksSettings.SlotGame, before), (player.Screens.CurrentSectorName, energy.CurrentValue));
    });

    [Fact]
    public void Energy_from_a_chest_that_is_closed_early_counts_at_once() => PlayedGame.Play(player =>
    {
        var energy = player.Container.Resolve<IPlayerModel>().EnergyAmount;
        long before = energy.CurrentValue;
        var windows = ArriveInNewVillage(player, 20);

        windows.CloseAll();

        Assert.Equal(before, energy.CurrentValue);
    });

    [Theory]
    [InlineData("true")]
    [InlineData("false")]
    public void Where_the_server_lets_him_a_player_can_try_all_villages(string isEnabled)
    {
        using var player = PlayedGame.Open();
        player.Alter(
            "guest/gameModel", "{\"remoteFeaturesResponse\":{\"Features\":{\"TestVillageScene\":{\"Enabled\":" + isEnabled + "}}}}");
        player.Enter();
        GoToVillage(player);
        var button = player.Stage.Find<VillageBuildingUIView>()!.DebugTestSceneButton;
        Assert.Equal(isEnabled == "true", button.Enabled);
        if (!button.Enabled)
        {
            return;
        }

        player.Click(button);
        player.Until(() => player.Stage.Scene is VillagesTestSceneController { Ready.CurrentValue: true }, what: "the villages are there");
        player.Run(1);
        foreach (string control in (string[])["Pirate", "close", "quit"])
        {
            player.Click(player.Stage.FindAll<Button>().First(button => button.Caption?.Text == control));
        }

        player.AwaitScreens();
    }

    private static void MoveToAnotherAccount(PlayedGame player)
    {
        Assert.True(player.Await(player.Container.Resolve<IAccountManager>().Login(LoginType.Facebook)).Successful);
        player.Run(1);
    }

    private static void LeaveOneStep(ServerPlayer player)
    {
        BuildingState finished = new(VillageSettingsRecord.Stages);
        player.State.Village = new(Level: 0, [finished, finished, finished, finished, new(VillageSettingsRecord.Stages - 1)]);
        player.AddCoins(10_000_000);
    }

    private static void LoseHome(PlayedGame player)
    {
        player.Change(static server =>
            server.State.Village = server.State.Village.With(HouseBonus.Home, new(VillageSettingsRecord.Stages, IsBroken: true)));
        player.Until(() => HouseOf(player, HouseBonus.Home).Model.Status.CurrentValue == HouseStatus.Broken, PlayedGame.AnyTime);
    }

    private static void GoToVillage(PlayedGame player)
    {
        player.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
        player.Until(() => !player.Screens.IsInTransition);
    }

    /// <summary>Lets the neighbours bring their chest, with energy that the server has paid already.</summary>
    private static IWindowManager ArriveInNewVillage(PlayedGame player, int energy)
    {
        GoToVillage(player);
        var campaign = player.Container.Resolve<CampaignStateHolder>();
        (campaign.State, campaign.Energy) = (CampaignExitState.CityCaptured, energy);
        player.Stage.Find<PlayerVillage>()!.Rebuild();
        var windows = player.Container.Resolve<IWindowManager>();
        player.Until(() => windows.GetWindow(nameof(NewLocationChestWindow)) is not null);
        return windows;
    }

    private static HouseContainerController HouseOf(PlayedGame player, HouseBonus building) =>
        player.Container.Resolve<VillageModel>().ContainerControllers.First(house => house.Model.Bonus == building);

    private static OverlayBuildingViewController GetConcreteOverlayController(PlayedGame player, HouseBonus building) =>
        player.Stage.Find<VillageBuildingUIView>()!.GetConcreteOverlayController(building);
}
