/*
 * Plays the main scene with swipes and clicks and checks on which screen the player ends and what
 * he has set off on the way. The screens lie on a grid in steps of two: village (2, 0), slot
 * machine (2, 2) and wheel (2, 4), with albums beside each at x = 4. The view moves against the
 * finger, so a swipe down leads to a smaller y. Tests wait for Moving to let a switch end, or run
 * for less to act while the screens still glide. Swipe, Where and Return are the shared steps.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.App;
using HoardQuest.Game.App.Grid;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.App;

public sealed class ScreenTests
{
    /// <summary>
    /// The tenth of a second on top makes sure that the switch is over, and not just in its last
    /// frame.
    /// </summary>
    private const float Moving = ScreenSwitcher.SwitchDuration + 0.1f;

    [Fact]
    public void Swipes_lead_the_player_round_all_screens_that_he_may_see() => PlayedGame.Play(game =>
    {
        var screens = ((MainScene)game.Stage.Scene!).Switcher;
        Assert.Equal("SlotGame (2, 2)", Where(screens));
        (Vector2 From, Vector2 By, string Then)[] swipes =
        [
            (new(540, 900), new(0, 300), "PlayerVillage (2, 0)"),
            (new(540, 900), new(300, 0), "PlayerVillage (2, 0)"),
            (new(700, 900), new(-300, 0), "PlayerVillage (2, 0)"),
            (new(1000, 1750), new(-300, 0), "Collection (4, 0)"),
            (new(540, 1500), new(300, 0), "PlayerVillage (2, 0)"),
            (new(540, 1700), new(0, -300), "SlotGame (2, 2)"),
            (new(1000, 1650), new(-300, 0), "Collection (4, 2)"),
        ];
        // Each swipe starts on the screen where the one before ended, so the rows depend on their
        // order. Rows two and three lead nowhere. In the village the same move to the left leads
        // to the albums from (1000, 1750) but not from (700, 900), so the place where the finger
        // goes down matters too.
        foreach (var (from, by, then) in swipes)
        {
            Swipe(game, from, by);
            Assert.Equal(then, Where(screens));
        }
    });

    [Fact]
    public void A_swipe_that_is_over_before_the_next_picture_leads_on_all_the_same() => PlayedGame.Play(static game =>
    {
        // No frame runs between press and release, so the game learns of both at once and must
        // still see the whole way of 300.
        game.Stage.Touches.Press(new(540, 900));
        game.Stage.Touches.Release(new(540, 1200));
        game.Run(Moving);

        Assert.Equal(ChunksSettings.PlayerVillage, game.Screens.CurrentSectorName);
    });

    [Fact]
    public void The_wheel_shows_the_energy_that_turns_cost_also_after_its_screen_was_built_anew() => PlayedGame.Play(
        game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
            game.Run(Moving);

            // The screens are replaced here, so the purse is looked up only afterwards; one found
            // earlier could belong to the old screens.
            game.Await(((MainScene)game.Stage.Scene!).RebuildScreens());

            var purse = game.Stage.Find<PlayerPanel>()!.Find<EnergyPurse>()!;
            Assert.True(purse.IsOn);
            game.Change(static player => player.AddEnergy(1000));
            game.Run(3);
            // The 1,000 added above come on top of 65, which shows that the new purse still
            // follows the player.
            Assert.Equal("1,065", purse.Find<Label>()!.Text);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(1));

    [Fact]
    public void The_albums_lead_back_to_the_screen_that_their_button_shows() => PlayedGame.Play(
        static game =>
        {
            (string Neighbour, PictureId Icon)[] ways =
            [
                (ChunksSettings.SlotGame, Pictures.IconSlots),
                (ChunksSettings.Wheel, Pictures.IconWheel),
                (ChunksSettings.PlayerVillage, Pictures.IconVillage),
            ];
            foreach (var (neighbour, icon) in ways)
            {
                game.Screens.MoveToSectorByName(neighbour);
                game.Run(Moving);
                // One step of the grid to the right leads from any of the three neighbours to the
                // albums in the same row.
                game.Screens.MoveToSectorByDirection(new(2, 0));
                game.Run(Moving);

                // There are albums in several rows, so the one at the current sector is picked.
                // Single fails if there is none or more than one.
                var room = game.Stage.FindAll<Collection>().Single(room => room.GridPosition == game.Screens.CurrentSector);
                game.Click(room.FindAll<Picture>().Single(picture => picture.Id == icon));
                game.Run(Moving);

                Assert.Equal(neighbour, game.Screens.CurrentSectorName);
            }
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    [Fact]
    public void A_swipe_presses_no_button_on_its_way() => PlayedGame.Play(game =>
    {
        var view = game.Stage.Find<SlotGameView>()!;
        var bet = game.Container.Resolve<SlotGameModel>().CurrentRate;
        // Kept so that a press on the button would show as a changed bet.
        var before = bet.Value;

        var button = view.ButtonRateIncrease;
        // The finger goes down in the middle of the button and leaves it downwards, so the same
        // touch could be taken for a press or a swipe. It must count as a swipe only.
        Swipe(game, button.ToWindow(button.Rectangle.Center), new(0, 300));

        Assert.Equal(("PlayerVillage (2, 0)", before), (Where(((MainScene)game.Stage.Scene!).Switcher), bet.Value));
    });

    [Fact]
    public void The_way_to_the_wheel_opens_with_a_later_village()
    {
        // Opened and signed in by hand at level 3, where the row of the wheel can be reached from
        // the slot machine.
        using var started = PlayedGame.Open(static player => player.State.Village = VillageState.Empty(3));
        started.SignIn();
        started.TakeGifts();
        var screens = ((MainScene)started.Stage.Scene!).Switcher;
        (Vector2 From, Vector2 By, string Then)[] swipes =
        [
            (new(540, 900), new(0, -300), "Wheel (2, 4)"),
            (new(1000, 900), new(-300, 0), "Collection (4, 4)"),
            (new(540, 1500), new(300, 0), "Wheel (2, 4)"),
            (new(540, 900), new(0, 300), "SlotGame (2, 2)"),
        ];
        foreach (var (from, by, then) in swipes)
        {
            Swipe(started, from, by);
            Assert.Equal(then, Where(screens));
        }
    }

    /// <summary>
    /// The first move is straight but too short with 90; the second is long enough but goes equally
    /// far in both directions, so it points to no neighbour.
    /// </summary>
    [Theory]
    [InlineData(0, 90)]
    [InlineData(200, 200)]
    public void A_short_or_slanting_move_of_the_finger_leads_nowhere(float x, float y) => PlayedGame.Play(game =>
    {
        Swipe(game, new(540, 400), new(x, y));

        Assert.Equal("SlotGame", ((MainScene)game.Stage.Scene!).Switcher.CurrentSectorName);
    });

    [Fact]
    public void The_reels_must_stand_before_the_player_leaves_them() => PlayedGame.Play(game =>
    {
        var screens = ((MainScene)game.Stage.Scene!).Switcher;
        var machine = game.Stage.Scene!.World.Find<SlotGameView>()!;
        game.Click(machine.SpinButtonViewController);

        // Runs for only 0.2 seconds, so the reels are still turning when the screen is checked.
        Swipe(game, new(540, 900), new(0, 300), 0.2);
        Assert.Equal("SlotGame", screens.CurrentSectorName);
        // Calls DisableAutospin again and again until it returns true. Then the same swipe that
        // led nowhere before must lead to the village.
        game.Until(game.Stage.Scene!.Container.Resolve<ISlotGameController>().DisableAutospin, what: "the machine rests");
        Swipe(game, new(540, 900), new(0, 300));

        Assert.Equal("PlayerVillage", screens.CurrentSectorName);
    });

    [Fact]
    public void Whoever_has_left_the_reels_cant_start_them_any_more() => PlayedGame.Play(game =>
    {
        // Found before leaving, since the click below goes to this button while its screen glides
        // away.
        var spin = game.See<SlotGameView>()!.SpinButtonViewController;
        long energy = game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue;
        game.Press<VillageButton>();
        // Only the beginning of the switch, so the button hasn't gone yet when it is clicked.
        game.Run(0.2);

        game.Click(spin);
        game.Run(Moving);

        // The energy is compared as well, because a spin started on the way would have cost some.
        Assert.Equal(
            (ChunksSettings.PlayerVillage, energy),
            (game.Screens.CurrentSectorName, game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue));
    });

    /// <summary>
    /// The first number is the time since the way back began, the second how long the finger stays
    /// down. An early and a late press are tried, each with a short and a longer touch.
    /// </summary>
    [Theory]
    [InlineData(0.6, 0)]
    [InlineData(0.6, 0.1)]
    [InlineData(1.5, 0.1)]
    [InlineData(1.5, 0.6)]
    public void Who_is_almost_back_at_the_reels_can_start_them(double after, double held) => PlayedGame.Play(game =>
    {
        var spin = game.See<SlotGameView>()!.SpinButtonViewController;
        // Measured while the screens rest. The later click goes to where the button will stand and
        // not to where it is at that moment, as a player presses who knows the place.
        var place = spin.ToWindow(spin.Rectangle.Center);
        game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
        game.Run(Moving);
        game.Screens.MoveToSectorByName(ChunksSettings.SlotGame);
        game.Run(after);

        game.Click(place, held);
        game.Run(0.1);

        Assert.True(game.Container.Resolve<SlotGameModel>().SpinIsRoll.Value);
    });

    [Fact]
    public void The_spin_button_answers_the_finger_at_once_while_it_still_glides_in() => PlayedGame.Play(static game =>
    {
        var spin = game.See<SlotGameView>()!.SpinButtonViewController;
        var place = spin.ToWindow(spin.Rectangle.Center);
        game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
        game.Run(Moving);
        game.Screens.MoveToSectorByName(ChunksSettings.SlotGame);
        game.Run(1);

        // The finger is never lifted in this test, so both the pressed look after one frame and
        // the spin after 0.3 seconds must come from the press alone.
        game.Stage.Touches.Press(place);
        game.Step();
        Assert.True(spin.IsButtonDown);
        game.Run(0.3);

        Assert.True(game.Container.Resolve<SlotGameModel>().SpinIsRoll.Value);
    });

    [Fact]
    public void Things_that_glide_in_can_be_pressed_where_they_are_seen() => PlayedGame.Play(static game =>
    {
        game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
        // The village is still gliding in at this time. Here the click follows the button to where
        // it is now, unlike in the tests that remember its place at rest.
        game.Run(1.35);
        game.Click(game.See<VillageBuildingUIView>()!.BuildingButton, held: 0.05);
        game.Run(Moving);
        // If the window hasn't opened there is nothing to close, the result is null, and the
        // assertion fails for that too.
        Assert.True(game.See<VillageBuildingWindow>()?.Close());
        game.Run(1);

        game.Screens.MoveToSectorByName(ChunksSettings.SlotGame);
        game.Run(0.8);
        game.Click(game.See<SlotGameView>()!.SpinButtonViewController, held: 0.05);
        game.Run(0.1);

        Assert.True(game.Container.Resolve<SlotGameModel>().SpinIsRoll.Value);
    });

    [Fact]
    public void Who_presses_twice_to_come_to_the_village_presses_nothing_that_passes_by() => PlayedGame.Play(static game =>
    {
        var way = game.See<VillageButton>()!.Button;
        // Both presses go to this fixed place. At the second, the button has moved on and
        // something of the village may lie under the finger.
        var place = way.ToWindow(way.Rectangle.Center);

        game.Click(place, 0.05);
        game.Run(0.6);
        game.Click(place, 0.05);
        game.Run(Moving);

        // The null stands for a building window that must not have opened through the second
        // press.
        Assert.Equal((ChunksSettings.PlayerVillage, null), (game.Screens.CurrentSectorName, game.See<VillageBuildingWindow>()));
    });

    [Fact]
    public void Until_the_screens_rest_neither_swipes_nor_buttons_lead_elsewhere() => PlayedGame.Play(
        static game =>
        {
            var way = game.See<VillageButton>()!.Button;
            // The button's place at rest, taken before the trip to the wheel. The same place is
            // pressed during the switch and after it.
            var place = way.ToWindow(way.Rectangle.Center);
            game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
            game.Run(Moving);
            game.Screens.MoveToSectorByName(ChunksSettings.SlotGame);
            game.Run(1);

            // A swipe and a press that would each lead to the village, both made while the slot
            // machine still glides in.
            Swipe(game, new(540, 900), new(0, 300), 0.1);
            game.Click(place, 0.05);
            game.Run(0.5);
            // Proves that both came during the switch; otherwise the test would say nothing about
            // it.
            Assert.True(game.Screens.IsInTransition);
            game.Run(Moving);
            // Checked only after another full switch, so input that was merely put off until the
            // screens rest would be noticed as well.
            Assert.Equal(ChunksSettings.SlotGame, game.Screens.CurrentSectorName);

            // The same press leads on once the screens rest, so it was the switch that held it
            // back and not a wrong place.
            game.Click(place, 0.05);
            game.Run(Moving);
            Assert.Equal(ChunksSettings.PlayerVillage, game.Screens.CurrentSectorName);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    [Fact]
    public void Who_presses_three_times_to_come_to_the_reels_stays_there() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
            game.Run(Moving);
            var reels = game.See<VillageScreen>()!.Find<NavigationButton>()!;
            var place = reels.ToWindow(reels.Rectangle.Center);

            // The presses follow each other in about 0.2 seconds, so the second and third fall
            // into the switch set off by the first. They must neither turn it back nor lead
            // further.
            for (int i = 0; i < 3; i++)
            {
                game.Click(place, 0.05);
                game.Run(0.15);
            }

            game.Run(Moving);
            Assert.Equal(ChunksSettings.SlotGame, game.Screens.CurrentSectorName);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    [Fact]
    public void Whoever_has_left_the_wheel_cant_turn_it_any_more() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
            game.Run(Moving);
            game.Click(game.Stage.Find<WheelScreen>()!.Find<NavigationButton>()!.Button);
            game.Run(0.2);

            // The wheel's screen has begun to leave 0.2 seconds ago, but its button is still there
            // to be hit.
            game.Click(game.See<WheelButtonView>()!.Find<Button>()!);
            game.Run(Moving);

            Assert.Equal(
                (ChunksSettings.SlotGame, false),
                (game.Screens.CurrentSectorName, game.Container.Resolve<IWheelModel>().WheelIsSpinning.Value));
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    [Fact]
    public void Whoever_hurries_from_the_wheel_to_the_albums_starts_no_reels_on_the_way() => PlayedGame.Play(
        static game =>
        {
            var albums = game.See<CollectionsButtonController>()!.Button;
            // Where the button of the albums stands when the slot machine is at rest, measured
            // before going to the wheel.
            var place = albums.ToWindow(albums.Rectangle.Center);
            game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
            game.Run(Moving);
            game.Screens.MoveToSectorByName(ChunksSettings.SlotGame);

            // Presses five times, 0.4 seconds apart, from early in the switch until about when it
            // ends. Whatever passes under the finger on the way must not react.
            for (double pressed = 0; pressed < 1.8; pressed += 0.4)
            {
                game.Run(0.4);
                game.Click(place);
            }

            game.Run(Moving);
            // One of the presses must have led to the albums, and no call for a spin may have gone
            // out.
            Assert.Equal(("Collection (4, 2)", 0), (Where(((MainScene)game.Stage.Scene!).Switcher), game.Network.Count("guest/random")));
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    [Fact]
    public void A_wheel_that_waits_for_the_line_doesnt_turn_behind_its_players_back() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
            game.Run(Moving);
            game.RefuseCalls(to: "serverRoute");
            // The wheel is pressed only after the game has noticed the cut, so the turn has to
            // wait for the line instead of failing on its way.
            game.Until(() => !game.Container.Resolve<IInternetController>().InternetIsAvailable, what: "the line is cut");
            game.Click(game.See<WheelButtonView>()!.Find<Button>()!);
            game.Screens.MoveToSectorByName(ChunksSettings.SlotGame);
            game.Run(Moving);

            game.MendNetwork();
            // Leaves ample time for a waiting turn to be sent after all. None may be, as the
            // player has gone to another screen meanwhile.
            game.Run(10);

            Assert.Equal((ChunksSettings.SlotGame, 0), (game.Screens.CurrentSectorName, game.Network.Count("wheel/random")));
        },
        newcomer: static player => player.State.Village = VillageState.Empty(5));

    [Fact]
    public void Whoever_has_won_a_city_comes_home_to_his_new_village() => PlayedGame.Play(game =>
    {
        ((MainScene)game.Stage.Scene!).Switcher.MoveToSectorByDirection(new Point(2, 0));
        game.Run(Moving);
        // Without a captured city, loading the scene anew leads back to the screen that the player
        // left, here the albums.
        Assert.Equal("Collection (4, 2)", Return(game));

        // Set just before the scene loads, this overrules the screen left last and leads to the
        // village.
        game.Container.Resolve<CampaignStateHolder>().State = CampaignExitState.CityCaptured;

        Assert.Equal("PlayerVillage (2, 0)", Return(game));
    });

    /// <summary>
    /// Down would lead to the village, but the reels are turning. Up would lead to the wheel, but
    /// that way isn't open in the first village.
    /// </summary>
    [Theory]
    [InlineData(300, true)]
    [InlineData(-300, false)]
    public void A_swipe_that_leads_nowhere_moves_nothing(float by, bool isSpinning) => PlayedGame.Play(game =>
    {
        var camera = game.Stage.Scene!.Camera;
        var rest = camera.Position;
        if (isSpinning)
        {
            game.Click(game.See<SlotGameView>()!.SpinButtonViewController);
        }

        // Looks after just 0.05 seconds, so that even a camera that sets out and then comes back
        // would be caught.
        Swipe(game, new(540, 900), new(0, by), 0.05);

        Assert.Equal((rest, ChunksSettings.SlotGame), (camera.Position, game.Screens.CurrentSectorName));
    });

    [Fact]
    public void Every_visit_to_the_slot_machine_counts() => PlayedGame.Play(game =>
    {
        var screens = ((MainScene)game.Stage.Scene!).Switcher;
        var counts = game.Container.Resolve<ZAnalyticsModel>();
        // The slot machine is the first screen, so one visit has begun before the player does
        // anything.
        Assert.Equal((1, 0), (counts.GameplayStarted, counts.GameplayFinished));

        // Leaving for the village ends the first visit, going on to the albums changes nothing,
        // and coming back begins the second. That makes two begun and one ended.
        foreach (string name in (string[])[ChunksSettings.PlayerVillage, ChunksSettings.Collection, ChunksSettings.SlotGame])
        {
            screens.MoveToSectorByName(name);
            game.Run(Moving);
        }

        Assert.Equal((2, 1), (counts.GameplayStarted, counts.GameplayFinished));
    });

    /// <summary>
    /// Loads the main scene again, as on the way back from elsewhere, and tells where the player is
    /// once the screens are there.
    /// </summary>
    private static string Return(PlayedGame game)
    {
        game.Container.Resolve<SceneLoader>().Load(MainScene.SceneName);
        game.AwaitScreens();
        return Where(((MainScene)game.Stage.Scene!).Switcher);
    }

    /// <summary>
    /// Adds the sector to the name, since the albums have the same name in each row, as in
    /// "Collection (4, 0)" and "Collection (4, 2)".
    /// </summary>
    private static string Where(ScreenSwitcher screens) =>
        $"{screens.CurrentSectorName} ({screens.CurrentSector.X}, {screens.CurrentSector.Y})";

    /// <summary>
    /// By is the way of the finger, not its end. The time runs after the drag; by default it lasts
    /// until the switch is over, and a shorter one lets a test look or act in the middle.
    /// </summary>
    private static void Swipe(PlayedGame game, Vector2 from, Vector2 by, double seconds = Moving)
    {
        game.Drag(from, from + by);
        game.Run(seconds);
    }
}
