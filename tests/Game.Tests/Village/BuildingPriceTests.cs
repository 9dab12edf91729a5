/*
 * Follows a player who pays for buildings and repairs, by the price buttons above the houses, by
 * the list window and by calling the payment directly. A first press opens a card with the price
 * and a second one pays; the client takes the coins at once and the server confirms later. Several
 * tests therefore let the client's count and the booked coins drift apart, or hold back the
 * answer, to see which one decides. The newcomer callbacks prepare the purse or village of a new
 * player, and HouseOf and GoToVillage are the shared steps for reaching a house.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;
using R3;
using static HoardQuest.Game.Tests.Village.BuildingSteps;

namespace HoardQuest.Game.Tests.Village;

public sealed class BuildingPriceTests
{
    [Fact]
    public void The_first_press_shows_the_price_and_the_second_one_builds() => PlayedGame.Play(player =>
    {
        GoToVillage(player);
        var (game, house) = (player.Game, HouseOf(player, HouseBonus.TownHall));
        var overlay = GetConcreteOverlayController(player, HouseBonus.TownHall);
        // Taken before the upgrade, because the later checks measure the purse against the old
        // balance and the old price.
        long coins = player.Coins, price = house.Model.Price;
        game.Click(overlay.UpgradeButton);
        Assert.True(overlay.Hint.Enabled);
        Assert.Contains(overlay.UpgradeButton.FindAll<Label>(), label => label.Text == HousePayment.Format(price));
        Assert.Equal(0, player.Network.Count("village/upgrade"));

        overlay.UpgradeButton.Click();
        // A further upgrade while the first still waits for its answer must be ignored. The coins
        // fall by one price, and one request is counted at the end.
        house.Controller.Upgrade();
        // This is the state before the server has answered: the coins are already gone and the
        // building work is already shown.
        Assert.Equal(
            (HouseStatus.WaitOk, coins - price, true),
            (house.Model.Status.CurrentValue, player.Coins, house.IsImproved.CurrentValue));
        Assert.False(overlay.UpgradeButton.Enabled);
        game.Until(() => house.Model.Status.CurrentValue == HouseStatus.Ok, what: "the server has answered");
        game.Run(0.1);
        // The answer has come but the work is still being shown, so IsImproved outlasts the WaitOk
        // state, and the button is usable again.
        Assert.Equal((true, true), (house.IsImproved.CurrentValue, overlay.UpgradeButton.Enabled));
        game.Until(() => !house.IsImproved.CurrentValue, what: "the town hall stands");

        Assert.Equal((HouseStatus.Ok, 1), (house.Model.Status.CurrentValue, house.Model.Stage.CurrentValue));
        Assert.Equal(("village-1/town-hall-1", 1), (house.View.House!.CurrentIcon.Name, house.View.House.Scale));
        // The count on the screen and the booked coins must agree once everything has settled.
        Assert.Equal((coins - price, coins - price), (player.Coins, player.BookedCoins));
        Assert.Equal(1, player.Network.Count("village/upgrade"));
    });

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
        // The press on the card's own button opened a window, and that must not count as a press
        // elsewhere.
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
        // The finger goes down and stays down. Holding it on the card keeps the card open, and the
        // move below has to close it without the finger being lifted.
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

        // One press has to do both, close the old card and open the new one, without a press in
        // between to dismiss the first.
        Assert.Equal((false, true), (first.Hint.Enabled, second.Hint.Enabled));
    });

    /// <summary>
    /// The value is the place on the button's height: 0.5 is its centre, 0.95 is close to its edge.
    /// </summary>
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
                // Measured from the centre, so 0.95 gives an offset of 0.45 of the height. It is
                // worked out once before the first press, so the second one hits the same spot
                // even though the card has opened by then.
                var place = price.ToWindow(new(0, (height - 0.5f) * price.Height));
                player.Click(place);
                player.Run(0.1);
                player.Click(place);
                player.Run(0.1);
            }

            // Counts the requests sent and does not wait for finished houses; one is expected for
            // each building.
            player.Until(() => player.Network.Count("village/upgrade") == Enum.GetValues<HouseBonus>().Length, 10, "all are begun");
        });

    [Fact]
    public void A_free_repair_does_not_look_too_dear_for_an_empty_purse_and_names_its_price() => PlayedGame.Play(
        static player =>
        {
            GoToVillage(player);
            var overlay = GetConcreteOverlayController(player, HouseBonus.Home);
            // The purse is empty, yet the repair by ad costs no coins, so its button must not be
            // greyed like one that cannot be paid.
            Assert.Equal((true, false), (overlay.FixByAdsButton.Enabled, overlay.FixByAdsButton.LooksDisabled));
            string price = HousePayment.Format(HouseOf(player, HouseBonus.Home).Model.FixValue.CurrentValue);

            player.Click(overlay.FixByAdsButton);
            // IsOn leaves out labels that exist but are hidden, since the price has to be readable
            // on the card.
            Assert.Contains(overlay.Hint.FindAll<Label>(), label => label.IsOn && label.Text == price);

            player.Click(HouseOf(player, HouseBonus.Home).View.TargetTransform);
            // The enum value serves as the row's index, which holds because the rows stand in the
            // order of HouseBonus.
            var row = player.WaitFor<VillageBuildingWindow>().BuildingViews[(int)HouseBonus.Home];
            Assert.True(row.FixForAdsButton.IsOn);
            Assert.Contains(row.FindAll<Label>(), label => label.IsOn && label.Text == price);
        },
        newcomer: static player =>
        {
            // A broken home at stage 3 with no coins at all, so that a repair is due and cannot be
            // paid.
            player.State.Village = VillageState.Empty(6).With(HouseBonus.Home, new BuildingState(3, IsBroken: true));
            player.TakeCoins(player.Coins);
        });

    [Fact]
    public void Coins_that_came_in_on_another_computer_pay_for_a_building_here() => PlayedGame.Play(static player =>
    {
        var house = HouseOf(player, HouseBonus.Home);
        // Changes the client's count alone. The coins still exist on the server, so the payment
        // must go through in spite of the 0 shown here.
        player.Container.Resolve<IPlayerController>().SetCoinsValue(0);

        player.Container.Create<HousePayment>().PayWithCoins(house.Controller);

        player.Until(() => house.Model.Stage.CurrentValue == 1, what: "it is built");
    });

    [Fact]
    public void Coins_that_are_on_their_way_to_one_building_pay_for_no_other() => PlayedGame.Play(static player =>
    {
        var (home, wall) = (HouseOf(player, HouseBonus.Home), HouseOf(player, HouseBonus.Wall));
        // Changes the server's side, so the test has to wait until the client has heard of the new
        // balance.
        player.Change(static server => server.TakeCoins(server.Coins - 100_000));
        player.Until(() => player.Coins == 100_000, PlayedGame.AnyTime);
        // Upgrade requests are left without an answer while others pass. The home's payment thus
        // stays on its way for the rest of the test.
        player.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.Contains("village/upgrade", StringComparison.Ordinal)
                ? Network.StaySilent(player.Game.Loop, cancellation)
                : pass(request, cancellation);
        var payment = player.Container.Create<HousePayment>();

        payment.PayWithCoins(home.Controller);
        payment.PayWithCoins(wall.Controller);

        // The wall keeps the status None: what is left after the home's price does not cover it,
        // although the server has not yet confirmed that payment.
        Assert.Equal((HouseStatus.WaitOk, HouseStatus.None), (home.Model.Status.CurrentValue, wall.Model.Status.CurrentValue));
        Assert.Equal(100_000 - home.Model.Price, player.Coins);
        player.WaitFor<VillageNotEnoughCoinsSaleWindow>();
    });

    [Fact]
    public void Who_has_spent_his_coins_on_another_computer_learns_here_that_they_are_missing() => PlayedGame.Play(static player =>
    {
        var house = HouseOf(player, HouseBonus.TownHall);
        long coins = player.Coins;
        // Sent past the house's controller, as if the upgrade had been bought on another computer
        // with the same account.
        player.Await(player.Rest.Get(new VillageUpgradeRequest(HouseBonus.TownHall)));
        player.Until(() => house.Model.Stage.CurrentValue == 1, PlayedGame.AnyTime);
        // Puts back the old count, so the client believes in coins that have been spent.
        player.Container.Resolve<IPlayerController>().SetCoinsValue(coins);
        // Makes sure that the case is the intended one: the next price is more than is booked but
        // no more than the client shows.
        Assert.InRange(house.Model.Price, player.BookedCoins + 1, coins);

        house.Controller.Upgrade();

        player.WaitFor<VillageNotEnoughCoinsSaleWindow>();
        // The refusal must be understood as a lack of coins and not be reported as a lost
        // connection.
        Assert.Null(player.Container.Resolve<IWindowManager>().GetWindow(InternetDialogueWindow.Id));
        // The stage has not moved, and the client has given up its outdated count for the booked
        // one.
        Assert.Equal((1, player.BookedCoins), (house.Model.Stage.CurrentValue, player.Coins));
    }, newcomer: static player => player.TakeCoins(player.Coins));

    [Fact]
    public void What_tells_of_a_building_or_its_price_is_closed_by_its_buttons_alone() => PlayedGame.Play(static player =>
    {
        var windows = player.Container.Resolve<IWindowManager>();
        foreach (var window in (IWindow[])[new VillageHintWindow(HouseBonus.Wall), new BuildingFixRewardForAdsWindow("5", canPay: true)])
        {
            windows.Show(window);
            player.Run(1);
            // A point near the edge of the screen, away from the buttons, which must leave the
            // window open.
            player.Click(new Vector2(20, 1000));
            Assert.True(window.IsActive);
            player.Click(((Node)window).FindAll<Button>().First(static button => button.Look == Buttons.Close));
            Assert.False(window.IsActive);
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
        // Other code here indexes the rows by the enum value, so the order matters and not just
        // the number of rows.
        Assert.Equal(Enum.GetValues<HouseBonus>(), list.BuildingViews.Select(static row => row.Model.Bonus));
        player.Click(list.BuildingViews[(int)HouseBonus.Home].UpgradeButton);
        player.Until(() => house.Model.Stage.CurrentValue == 1);

        // One coin more than the player has, the smallest shortfall there can be.
        house.Model.SetUpgradeValue(player.Coins + 1);
        player.Run(2);
        player.Click(house.View.TargetTransform);
        player.Run(0.5);
        list = (VillageBuildingWindow)windows.GetWindow(nameof(VillageBuildingWindow))!;
        player.Click(list.BuildingViews[(int)HouseBonus.Home].UpgradeButton);

        Assert.NotNull(windows.GetWindow(nameof(VillageNotEnoughCoinsSaleWindow)));
        // The one request is that of the first upgrade. The second press was refused without
        // asking the server to build.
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
            // Opens the offer to repair for an ad. The player then chooses the button that pays
            // with coins instead.
            player.Click(window.BuildingViews[(int)HouseBonus.Home].FixForAdsButton);
            player.WaitFor<BuildingFixRewardForAdsWindow>();
            player.Press(Texts.WindowAdFixPay);

            // The list has to close by itself within a second, or it would cover the building
            // work.
            player.Until(() => player.See<VillageBuildingWindow>() is null, 1);
            Assert.True(house.IsImproved.CurrentValue);
        },
        newcomer: static player =>
        {
            player.State.Village = VillageState.Empty(6).With(HouseBonus.Home, new BuildingState(3, IsBroken: true));
            player.AddCoins(1_000_000);
        });

    /// <summary>
    /// Needs the village's view on the stage, so callers go through GoToVillage first; without it
    /// Find has nothing to return.
    /// </summary>
    private static OverlayBuildingViewController GetConcreteOverlayController(PlayedGame player, HouseBonus building) =>
        player.Stage.Find<VillageBuildingUIView>()!.GetConcreteOverlayController(building);
}
