/*
 * Plays whole games, client against server, to check how a village is built, damaged, replaced and
 * reloaded. A test usually goes to the village, acts through a house controller, a click or a
 * change on the server, lets game time run, and then compares models, pictures and requests.
 * Failures are staged by setting Network.Trouble, a handler that either answers a request itself
 * or hands it to pass. Player.Until waits for a condition, whereas Run advances a fixed time, so
 * the order of these calls decides which moment is tested.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Game.Village.Sandbox;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;
using R3;
using static HoardQuest.Game.Tests.Village.BuildingSteps;

namespace HoardQuest.Game.Tests.Village;

public sealed class BuildingTests
{
    /// <summary>
    /// The pauses place the second upgrade at different moments after the first; in all three cases
    /// both must count, giving stage 2.
    /// </summary>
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
            // Only when IsImproved has fallen back are stage and picture final; an earlier look
            // could meet the building in mid-change.
            player.Until(() => !house.IsImproved.CurrentValue, what: "it stands");

            Assert.Equal(2, house.Model.Stage.CurrentValue);
            // The number at the end of the icon's name is the stage, so two upgrades give home-2.
            // Stretching must be back at one, or the overlapping animations would have left the
            // picture distorted.
            Assert.Equal(("village-1/home-2", Vector2.One), (house.View.House!.CurrentIcon.Name, house.View.House.Stretching));
        },
        newcomer: static player => player.AddCoins(10_000_000));

    [Fact]
    public void A_village_that_returns_to_the_game_while_it_is_open_is_built_on()
    {
        using ChangedTuning tuning = new();
        // Has to precede Play, whose server is started on this tuning folder, so that the game
        // begins without the last village.
        tuning.TakeOutLastVillage();
        PlayedGame.Play(
            player =>
            {
                // The tuning is put back while the server is down, so it is the restarted server
                // that works with the full set, under a client that has stayed open throughout.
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
                // Puts the newcomer into the village that was taken out; the large sum of coins
                // keeps the price from deciding the outcome.
                player.State.Village = VillageState.Empty(19);
                player.AddCoins(1_000_000_000);
            },
            server: options => options with { TuningFolder = tuning.Folder });
    }

    [Theory]
    [InlineData(0.2)]
    [InlineData(0.45)]
    public void A_double_click_on_a_building_opens_the_list_and_buys_nothing(double pause) => PlayedGame.Play(
        newcomer: static player => player.AddCoins(1_000_000),
        play: player =>
        {
            GoToVillage(player);
            // Goes through the buildings in one game, closing the list after each, so a click that
            // bought something anywhere would show in the single count at the end.
            foreach (var house in Enum.GetValues<HouseBonus>())
            {
                player.Click(HouseOf(player, house).View.TargetTransform);
                player.Run(pause);
                player.Click(HouseOf(player, house).View.TargetTransform);
                player.Run(1);

                // See gives null when the list isn't open, and Assert.True fails on null as well
                // as on false, so this line proves that the window had opened.
                Assert.True(player.See<VillageBuildingWindow>()?.Close());
                player.Run(1);
            }

            Assert.Equal(0, player.Network.Count("village/upgrade"));
        });

    [Fact]
    public void A_step_that_the_server_refuses_leaves_building_and_coins_as_they_were() => PlayedGame.Play(player =>
    {
        var house = HouseOf(player, HouseBonus.Wall);
        long coins = player.Coins;
        // The refusal is in the body, not in the status: the call succeeds over HTTP but carries
        // result 1. Since pass isn't called for it, the server never receives the upgrade and its
        // booked coins can't move.
        player.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.Contains("village/upgrade", StringComparison.Ordinal)
                ? Network.Answer(System.Net.HttpStatusCode.OK, """{"result":1}""")
                : pass(request, cancellation);

        house.Controller.Upgrade();
        var windows = player.Container.Resolve<IWindowManager>();
        player.Until(() => windows.GetWindow(InternetDialogueWindow.Id) is not null, what: "the player hears of it");

        // Checked while the dialogue is still open: the coins must be back before the player
        // confirms anything, not merely after the builders have left.
        Assert.Equal((HouseStatus.None, coins, coins), (house.Model.Status.CurrentValue, player.Coins, player.BookedCoins));
        player.Press<InternetDialogueWindow>();
        player.Until(() => !house.IsImproved.CurrentValue, what: "the builders are gone");
        // Confirming must end the matter; a second dialogue here would mean that the refusal was
        // reported twice.
        Assert.Null(windows.GetWindow(InternetDialogueWindow.Id));
        Assert.Equal("village-1/wall-0", house.View.House!.CurrentIcon.Name);
    });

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
        // Gives the client two shields that the server knows nothing of. They serve as a marker:
        // the count falls to 0 only if the news refreshes the player as well as the village.
        player.Container.Resolve<IPlayerController>().SetGuardValue(2);

        // As from another window of the same player.
        player.Await(player.Rest.Get(new VillageUpgradeRequest(HouseBonus.TownHall)));
        // The request went past the house's controller, so the new picture has to come from the
        // news of the change and not from a local upgrade.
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
        // Moving the server's player to level 1 makes the client ask for the game model, which the
        // handler above refuses, and so the error window appears.
        player.Change(static server => server.State.Village = VillageState.Empty(1));
        player.Until(() => player.See<ServerErrorWindow>() is not null, PlayedGame.AnyTime, "the player hears of it");
        // The connection is mended before the button is pressed; otherwise the reload that follows
        // would be refused again.
        player.Network.Trouble = null;
        player.Press<ServerErrorWindow>();

        player.Until(() => player.Container.Resolve<VillageModel>().Level == 1, PlayedGame.AnyTime, "the game follows");
        // The level changes before loading has ended, so the picture is examined only after the
        // blocking window has gone.
        player.Until(
            () => player.Container.Resolve<IWindowManager>().GetWindow(nameof(WaitBlockerWindow)) is null,
            what: "everything is loaded");

        // Levels count from 0 but pictures from 1, so level 1 shows village-2; the fresh village
        // has its town hall at stage 0.
        Assert.Equal("village-2/town-hall-0", HouseOf(player, HouseBonus.TownHall).View.House!.CurrentIcon.Name);
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_clouds_open_again_after_an_absence_whatever_became_of_the_news(bool areLost) => PlayedGame.Play(player =>
    {
        var window = (ImaginaryWindow)player.Container.Resolve<IWindowEvents>();
        var clouds = player.Container.Resolve<IFocusCloudsOverlayController>();
        window.Minimise();
        player.Run(5);
        // Installed while the window is minimised, so that it is in place for the request that the
        // return brings about. With areLost false it lets everything through.
        player.Network.Trouble = (request, pass, cancellation) =>
            areLost && request.RequestUri!.AbsolutePath.Contains("documents/villages", StringComparison.Ordinal)
                ? Network.Refuse()
                : pass(request, cancellation);

        window.Restore();
        // No frame has run since Restore, so the clouds must close within that very call and hide
        // the old village before it can be seen.
        Assert.False(clouds.IsInactive);
        player.Until(() => clouds.IsInactive, what: "the sky is clear");

        // An answered request is made once. When all of them are refused, the count must stop at
        // four, with the sky clearing nonetheless instead of staying shut for good.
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
                // Subscribed after the arrival and before the hit, so that the count covers what
                // the hit itself sets off.
                using var listener = home.Model.IsChanged.Subscribe(_ => seen++);
                if (isAway)
                {
                    window.Minimise();
                }

                // LoseHome returns only once the client's model is broken. In the away case the
                // hit is therefore known before the window is restored, and coming back must show
                // the ruin without playing the burst: 0 signals instead of 1.
                LoseHome(player);
                window.Restore();
                player.Run(2);

                Assert.Equal((bursts, true), (seen, home.View.House!.BuildingIsDestroyed.CurrentValue));
            },
            newcomer: LeaveOneStep);

    [Fact]
    public void A_building_that_passes_by_on_the_way_to_the_reels_opens_no_list() => PlayedGame.Play(player =>
    {
        GoToVillage(player);
        player.Screens.MoveToSectorByName(ChunksSettings.SlotGame);
        // GoToVillage ended at rest, so a tenth of a second later the screens are still moving and
        // the house can yet be hit by the click.
        player.Run(0.1);

        player.Click(HouseOf(player, HouseBonus.Home).View.TargetTransform);
        // Leaves time for a list that opens with a delay; an assertion straight after the click
        // could pass too early.
        player.Run(0.5);

        Assert.Null(player.Container.Resolve<IWindowManager>().GetWindow(nameof(VillageBuildingWindow)));
    });

    [Theory]
    [InlineData(0)]
    [InlineData(20)]
    public void A_new_village_brings_a_chest_whose_energy_pours_into_the_machine(int hastyClicks) => PlayedGame.Play(player =>
    {
        var energy = player.Container.Resolve<IPlayerModel>().EnergyAmount;
        long before = energy.CurrentValue;
        // The chest's 20 energy is already part of what the server paid, so the display first
        // drops by 20 and must regain exactly that: from 100, say, to 80 and back to 100.
        var windows = ArriveInNewVillage(player, 20);
        Assert.Equal(before - 20, energy.CurrentValue);

        // Twenty clicks at intervals of 0.1 spread over two seconds of the chest's show; they may
        // hurry it but must neither lose energy nor count it twice.
        for (int i = 0; i < hastyClicks; i++)
        {
            player.Click(new Vector2(540, 960));
            player.Run(0.1);
        }

        // Two waits in this order: the return to the reels is judged after the chest has closed,
        // and the sector is read once the movement is over.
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

        // No time runs between closing and checking, so the energy must be credited within
        // CloseAll and not at the end of an animation.
        Assert.Equal(before, energy.CurrentValue);
    });

    [Fact]
    public void A_village_that_is_put_up_twice_at_once_has_each_building_once() => PlayedGame.Play(static player =>
    {
        var village = player.Stage.Find<PlayerVillage>()!;
        // The second call comes before any frame has passed, while the first may be unfinished.
        // Houses left over from it would push the count above the number of HouseBonus values.
        village.Rebuild();
        village.Rebuild();
        player.Run(1);

        Assert.Equal(
            Enum.GetValues<HouseBonus>().Length,
            player.Container.Resolve<VillageModel>().ContainerControllers.Count);
    });

    [Theory]
    [InlineData("true")]
    [InlineData("false")]
    public void Where_the_server_lets_him_a_player_can_try_all_villages(string isEnabled)
    {
        // Opened by hand rather than through Play, because the server's answer has to be altered
        // before the player enters and the game reads it.
        using var player = PlayedGame.Open();
        player.Alter(
            "guest/gameModel", "{\"remoteFeaturesResponse\":{\"Features\":{\"TestVillageScene\":{\"Enabled\":" + isEnabled + "}}}}");
        player.Enter();
        GoToVillage(player);
        var button = player.Stage.Find<VillageBuildingUIView>()!.DebugTestSceneButton;
        Assert.Equal(isEnabled == "true", button.Enabled);
        // With the feature off, the disabled button is all there is to check, and the rest of the
        // journey is skipped.
        if (!button.Enabled)
        {
            return;
        }

        player.Click(button);
        player.Until(() => player.Stage.Scene is VillagesTestSceneController { Ready.CurrentValue: true }, what: "the villages are there");
        player.Run(1);
        // The order matters: a village is chosen, closed, and then the scene is left. Buttons are
        // sought again by caption for each click, and First throws if one is missing.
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

    /// <summary>Lets the neighbours bring their chest, with energy that the server has paid already.</summary>
    private static IWindowManager ArriveInNewVillage(PlayedGame player, int energy)
    {
        GoToVillage(player);
        // State and energy have to be set before Rebuild, after which the chest is expected to
        // appear; the wait below ends as soon as its window exists, with the energy still inside.
        var campaign = player.Container.Resolve<CampaignStateHolder>();
        (campaign.State, campaign.Energy) = (CampaignExitState.CityCaptured, energy);
        player.Stage.Find<PlayerVillage>()!.Rebuild();
        var windows = player.Container.Resolve<IWindowManager>();
        player.Until(() => windows.GetWindow(nameof(NewLocationChestWindow)) is not null);
        return windows;
    }
}
