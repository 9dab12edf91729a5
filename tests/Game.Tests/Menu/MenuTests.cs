/*
 * Checks that the drawer leads to each place and window it offers, and that a choice can be
 * replaced or dropped while the screens are still moving. Most steps go through Choose, which
 * opens the drawer if needed and presses one item, after which a test looks at the current sector,
 * at the transition or at a window. Sector names change only on arrival, so a test that acts on
 * the way checks IsInTransition or relies on the short pauses in Choose. Tests that need the wheel
 * or the albums start with a village of level 5, where both are open.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Text;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Game.Menu.Drawer;
using HoardQuest.Game.Menu.Help;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player.Settings;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.Slot.SpinButton;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Menu;

/// <summary>The drawer that leads to all screens of the game.</summary>
public sealed class MenuTests
{
    [Fact]
    public void It_leads_everywhere_and_back() => PlayedGame.Play(
        game =>
        {
            (TextKey Way, string Screen)[] screens =
            [
                (Texts.MenuVillageLabel, ChunksSettings.PlayerVillage),
                (Texts.MenuAlbumsLabel, ChunksSettings.Collection),
                (Texts.MenuWheelLabel, ChunksSettings.Wheel),
                (Texts.MenuSlotLabel, ChunksSettings.SlotGame),
            ];
            // The reels come last because the game starts there: each entry is then a real move,
            // and the round ends where it began.
            foreach (var (way, screen) in screens)
            {
                Choose(game, way);
                // The name alone isn't enough, so the wait also asks for the end of the transition
                // before the next way is chosen.
                game.Until(() => game.Screens is { IsInTransition: false } view && view.CurrentSectorName == screen, what: screen);
            }

            AssertOpens<SettingsWindow>(game, Texts.MenuSettingsLabel);
            AssertOpens<VillageInteractionsWindow>(game, Texts.MenuNewsLabel);
            AssertOpens<TournamentWindow>(game, Texts.MenuLeaderboardLabel);
            AssertOpens<VillageBuildingWindow>(game, Texts.MenuBuildLabel);
            AssertOpens<FaqWindow>(game, Texts.MenuFaqLabel);
            // Opening and closing these windows must leave the drawer open, unlike a way that
            // leads to another place.
            Assert.True(Menu(game).IsOpened);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    [Fact]
    public void Who_chooses_another_place_on_the_way_to_the_first_comes_there() => PlayedGame.Play(
        static game =>
        {
            Choose(game, Texts.MenuVillageLabel);
            Choose(game, Texts.MenuWheelLabel);
            // The second choice is made while the screen is still leaving the reels. If the first
            // move were over by then, the test would check two plain moves instead of a change on
            // the way.
            Assert.Equal((ChunksSettings.SlotGame, true), (game.Screens.CurrentSectorName, game.Screens.IsInTransition));

            game.Run(5);
            Assert.Equal(ChunksSettings.Wheel, game.Screens.CurrentSectorName);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    [Fact]
    public void Who_chooses_another_place_on_the_way_to_the_reels_but_then_spins_stays() => PlayedGame.Play(
        static game =>
        {
            // He has to be away from the reels first, and three seconds bring him to the village.
            // The next two choices then queue the wheel behind the move back to the reels.
            Choose(game, Texts.MenuVillageLabel);
            game.Run(3);
            Choose(game, Texts.MenuSlotLabel);
            Choose(game, Texts.MenuWheelLabel);
            game.Click(game.See<SlotGameView>()!.SpinButtonViewController);

            game.Run(3);
            // One call to "guest/random" shows that the spin was really made, and the unchanged
            // sector that it overruled the pending way to the wheel.
            Assert.Equal((ChunksSettings.SlotGame, 1), (game.Screens.CurrentSectorName, game.Network.Count("guest/random")));
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    [Fact]
    public void Who_chooses_another_place_on_the_way_to_the_wheel_but_then_turns_it_stays() => PlayedGame.Play(
        static game =>
        {
            Choose(game, Texts.MenuWheelLabel);
            Choose(game, Texts.MenuVillageLabel);
            // The view may hold several buttons, of which the first that is on gets the press.
            game.Click(game.See<WheelButtonView>()!.FindAll<Engine.Widgets.Button>().First(static button => button.IsOn));

            game.Run(3);
            // The wheel must still be turning after three seconds. Staying there without a turn
            // would mean that the press was lost.
            Assert.Equal(
                (ChunksSettings.Wheel, true),
                (game.Screens.CurrentSectorName, game.Container.Resolve<IWheelModel>().WheelIsSpinning.Value));
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    [Fact]
    public void Who_chooses_two_other_places_on_the_way_comes_to_the_last() => PlayedGame.Play(
        static game =>
        {
            // This first move goes past the drawer, so that both choices made from it fall on a
            // move that is already under way.
            game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
            Choose(game, Texts.MenuWheelLabel);
            Choose(game, Texts.MenuAlbumsLabel);

            game.Run(5);
            Assert.Equal(ChunksSettings.Collection, game.Screens.CurrentSectorName);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    [Fact]
    public void The_list_of_buildings_tells_their_stories() => PlayedGame.Play(
        static game =>
        {
            Choose(game, Texts.MenuBuildLabel);
            var window = game.WaitFor<VillageBuildingWindow>();
            game.Run(0.5);
            game.Click(window.Find<HouseBuildingView>()!.BonusButton);
            game.WaitFor<VillageHintWindow>();
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    /// <summary>
    /// The rows stand for a short tap and for a press held for three seconds, which lasts into the
    /// time when the list may open by itself.
    /// </summary>
    [Theory]
    [InlineData(0.05)]
    [InlineData(3)]
    public void The_list_of_buildings_opens_once_for_who_presses_one_on_his_way_there(double held) => PlayedGame.Play(game =>
    {
        Choose(game, Texts.MenuBuildLabel);
        // The press has to fall on the way to the village, so the test waits for the move to begin
        // and goes only 0.2 seconds into it.
        game.Until(() => game.Screens.IsInTransition);
        game.Run(0.2);
        game.Click(game.Village.HouseContainerViews[0].TargetTransform, held);
        game.Run(3);

        // Both the menu and the press on the house ask for the list, and exactly one may be on the
        // stage.
        Assert.Single(game.Stage.FindAll<VillageBuildingWindow>());
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_list_of_buildings_stays_shut_for_who_does_something_else_on_his_way(bool spins) => PlayedGame.Play(
        game =>
        {
            // Two ways to drop the list: a spin while moving back to the reels, or the choice of
            // another place. The spin needs the detour to the village, so that the list is chosen
            // during the move back.
            if (spins)
            {
                game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
                game.Run(3);
                game.Screens.MoveToSectorByName(ChunksSettings.SlotGame);
                Choose(game, Texts.MenuBuildLabel);
                game.Click(game.See<SlotGameView>()!.SpinButtonViewController);
            }
            else
            {
                Choose(game, Texts.MenuBuildLabel);
                Choose(game, Texts.MenuWheelLabel);
            }

            game.Run(3);
            // Three seconds would be enough for the list to open if the wish for it were still
            // pending.
            Assert.Null(game.See<VillageBuildingWindow>());
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    [Fact]
    public void The_list_of_buildings_also_opens_for_who_is_on_his_way_elsewhere() => PlayedGame.Play(static game =>
    {
        // From the reels this direction leads to the albums, so the list is chosen during a move
        // to a place where it doesn't belong.
        game.Screens.MoveToSectorByDirection(new(2, 0));
        Choose(game, Texts.MenuBuildLabel);
        Assert.True(game.Screens.IsInTransition);

        game.WaitFor<VillageBuildingWindow>();
    });

    [Fact]
    public void The_list_of_buildings_stays_away_from_who_has_gone_to_the_map_instead() => PlayedGame.Play(game =>
    {
        // With each house given a skin and a good status the village is whole, which is what
        // brings the way to the map into the drawer.
        foreach (var house in game.Container.Resolve<VillageModel>().HouseModels.Values)
        {
            house.SetNextSkin(HouseSkin.Farmer);
            house.SetStatus(HouseStatus.Ok);
        }

        Choose(game, Texts.MenuBuildLabel);
        // The village mustn't be reached yet, or the list could open before the map is chosen.
        Assert.True(game.Screens.IsInTransition);
        Choose(game, Texts.MenuMapLabel);
        game.Until(() => game.Stage.Scene is not MainScene, what: "the map");
        game.Run(3);

        // The stage is searched after the scene has changed and three more seconds have passed, so
        // a list that follows him to the map is found too.
        Assert.Null(game.Stage.Find<VillageBuildingWindow>());
    });

    [Fact]
    public void A_double_click_on_a_way_leads_there_and_one_beside_the_drawer_closes_it() => PlayedGame.Play(static game =>
    {
        // Presses of 0.05 seconds with a gap of 0.1 make the pair. The place is a fixed point, so
        // the second press lands where the first did even if the drawer has moved on.
        void DoubleClick(Vector2 place)
        {
            game.Click(place, held: 0.05);
            game.Run(0.1);
            game.Click(place, held: 0.05);
        }

        game.Click(Menu(game).Find<Engine.Widgets.Button>()!);
        game.Run(0.5);
        DoubleClick(new(900, 960));
        game.Run(0.5);
        // The second press of the pair must not open the drawer again after the first has closed
        // it.
        Assert.False(Menu(game).IsOpened);

        game.Click(Menu(game).Find<Engine.Widgets.Button>()!);
        game.Run(0.5);
        var way = Menu(game).FindAll<MenuItemView>().Single(static item => item.Data.Text == Texts.MenuVillageLabel);
        // The item's centre is turned into window coordinates before either press, while the
        // drawer is still open.
        DoubleClick(way.ToWindow(way.Rectangle.Center));
        game.Run(5);
        Assert.Equal((ChunksSettings.PlayerVillage, false), (game.Screens.CurrentSectorName, Menu(game).IsOpened));
    });

    /// <summary>
    /// A village of level 0 has neither way, level 1 adds the wheel and level 2 the albums. The map
    /// is missing in each row, as no village here is whole.
    /// </summary>
    [Theory]
    [InlineData(0, false, false)]
    [InlineData(1, true, false)]
    [InlineData(2, true, true)]
    public void It_has_no_way_to_what_is_locked(int village, bool hasWheel, bool hasAlbums) => PlayedGame.Play(
        game =>
        {
            game.Click(Menu(game).Find<Engine.Widgets.Button>()!);

            TextKey[] ways = [.. Menu(game).FindAll<MenuItemView>().Select(static item => item.Data.Text)];
            Assert.Equal(
                (hasWheel, hasAlbums, false),
                (ways.Contains(Texts.MenuWheelLabel), ways.Contains(Texts.MenuAlbumsLabel), ways.Contains(Texts.MenuMapLabel)));
        },
        newcomer: player => player.State.Village = VillageState.Empty(village));

    [Fact]
    public void The_way_to_the_map_comes_when_the_village_is_whole() => PlayedGame.Play(game =>
    {
        // The drawer is opened before the houses are finished, so the new way has to appear in a
        // drawer that is already open. Choose finds it open and doesn't press its button again.
        game.Click(Menu(game).Find<Engine.Widgets.Button>()!);
        foreach (var house in game.Container.Resolve<VillageModel>().HouseModels.Values)
        {
            house.SetNextSkin(HouseSkin.Farmer);
            house.SetStatus(HouseStatus.Ok);
        }

        Choose(game, Texts.MenuMapLabel);
        game.Until(() => game.Stage.Scene is not MainScene, what: "the map");
    });

    [Fact]
    public void The_shelves_of_albums_can_be_seen_from_the_first_village_on() => PlayedGame.Play(game =>
    {
        // The move goes past the drawer, which has no way to the albums at the first level.
        game.Screens.MoveToSectorByDirection(new(2, 0));
        game.Until(() => game.Screens is { IsInTransition: false, CurrentSectorName: ChunksSettings.Collection }, what: "the shelves");

        // The shelves must be there but locked. Checking both kinds of view keeps an empty screen
        // from passing.
        Assert.NotEmpty(game.Stage.FindAll<LockedCollectionView>());
        Assert.Empty(game.Stage.FindAll<CollectionView>());
    });

    [Fact]
    public void It_waits_for_the_reels() => PlayedGame.Play(game =>
    {
        game.Click(game.See<SpinButtonViewController>()!);
        // After 0.3 seconds the reels are still turning, so the press on the menu button comes at
        // a time when it must do nothing.
        game.Run(0.3);
        game.Click(Menu(game).Find<Engine.Widgets.Button>()!);
        game.Run(0.5);
        Assert.False(Menu(game).IsOpened);
    });

    [Fact]
    public void A_great_win_or_a_whole_village_doesnt_keep_it_shut() => PlayedGame.Play(game =>
    {
        game.Stage.Find<CoinWinEffect>()!.Play(
            SlotGameController.ToSlotValueResult(
                new() { leftTarget = SlotType.Coins, middleTarget = SlotType.Coins, rightTarget = SlotType.Coins }),
            1_000_000);
        // The pause leads into the middle of the celebration, where the drawer must open all the
        // same. The same is done below for the finished village.
        game.Run(0.7);
        Choose(game, Texts.MenuVillageLabel);
        game.Until(() => game.Screens is { IsInTransition: false, CurrentSectorName: ChunksSettings.PlayerVillage }, what: "the village");

        game.Stage.Find<VillageBuildingUIView>()!.ShowVillageCompleteUi(true);
        game.Run(0.7);
        Choose(game, Texts.MenuSlotLabel);
        // Here the name of the sector is enough, as it shows that the way was followed, whether or
        // not the screen has come to rest.
        game.Until(() => game.Screens.CurrentSectorName == ChunksSettings.SlotGame, what: "the reels");
    });

    [Fact]
    public void Quick_hands_copy_the_players_number() => PlayedGame.Play(game =>
    {
        game.Run(2);
        // Ten presses, each followed by 0.35 seconds, open and shut the drawer in quick
        // succession, after which the player's number must be in the clipboard.
        for (int i = 0; i < 10; i++)
        {
            game.Click(Menu(game).Find<Engine.Widgets.Button>()!);
            game.Run(0.35);
        }

        Assert.Equal(game.Rest.UserId.CurrentValue, game.Game.Container.Resolve<IClipboard>().Paste());
    });

    [Fact]
    public void Who_opens_it_right_before_the_wheel_turns_can_still_take_the_prize() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
            game.Run(3);
            game.DoubtServer();
            game.Click(game.See<WheelButtonView>()!.FindAll<Engine.Widgets.Button>().First(static button => button.IsOn));
            // The drawer is opened between the press on the wheel and its turning. The check below
            // makes sure that both overlap, as the test would otherwise miss its case.
            game.Click(Menu(game).Find<Engine.Widgets.Button>()!);
            game.Until(() => game.Container.Resolve<IWheelModel>().WheelIsSpinning.Value, what: "the wheel turns");
            Assert.True(Menu(game).IsOpened);

            // This point lies beside the drawer, so the press closes it and leaves the reward free
            // to be taken.
            game.Click(new Vector2(900, 960));
            var reward = game.WaitFor<WheelReward>();
            game.Run(1);
            game.Click(reward.GetRewardButton);

            // The wheel counts as spinning until the prize has been taken, so this wait would run
            // out if the press on the reward had no effect.
            game.Until(() => !game.Container.Resolve<IWheelModel>().WheelIsSpinning.Value, what: "the wheel is free again");
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    /// <summary>
    /// Looked up on the stage at each call, so no test holds on to a drawer from before. It must be
    /// used only where the stage has one.
    /// </summary>
    private static MenuViewController Menu(PlayedGame game) => game.Stage.Find<MenuViewController>()!;

    /// <summary>
    /// Presses one item of the drawer. The button is pressed only when the drawer is shut, since a
    /// press on an open one would close it. The half second before the item lets the drawer slide
    /// in, and the one after it lets the choice take effect, so a call takes at least one second of
    /// game time.
    /// </summary>
    private static void Choose(PlayedGame game, TextKey way)
    {
        if (!Menu(game).IsOpened)
        {
            game.Click(Menu(game).Find<Engine.Widgets.Button>()!);
        }

        game.Run(0.5);
        // Exactly one item may carry the text, so a locked way or a doubled one fails here instead
        // of further on.
        game.Click(Menu(game).FindAll<MenuItemView>().Single(item => item.Data.Text == way));
        game.Run(0.5);
    }

    /// <summary>
    /// The type must be both a node, to be found on the stage, and a window, to be closed. Closing
    /// at once keeps a fading window from catching the next press.
    /// </summary>
    private static void AssertOpens<T>(PlayedGame game, TextKey way)
        where T : Engine.Nodes.Node, IWindow
    {
        Choose(game, way);
        game.WaitFor<T>().Close(immediately: true);
        game.Run(0.1);
    }
}
