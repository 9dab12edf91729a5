/*
 * Checks what the player sees of the map: that the camera keeps its place and size when drags,
 * windows, flicks and sieges interfere, and that cities and their hearts stay clear of the HUD.
 * Tests of the opening zoom load the scene by hand and act as soon as it is ready; the others use
 * OpenMap, which waits until the view is still. Most then read the camera's position or zoom, or
 * ask Sees. AssertMapStaysBehind holds the common course of the tests in which something covers
 * the map.
 */
using System.Numerics;
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player.Settings;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Tests.Campaign;

public sealed class MapViewTests
{
    [Fact]
    public void A_map_that_is_pulled_while_it_still_zooms_in_doesnt_jump_back() => PlayedGame.Play(static player =>
    {
        // OpenMap is avoided here, since its two extra seconds would let the zoom end before the
        // drag.
        player.Container.Resolve<CampaignStateHolder>().EnterPoint.Value = EnterPoint.SlotEnter;
        player.Container.Resolve<SceneLoader>().Load(CampaignSceneController.SceneName);
        player.Until(() => player.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true }, what: "the map is there");
        var camera = player.Stage.Find<CampaignScrollCameraController>()!.Camera;

        // The finger goes left, so the view moves right and X grows.
        player.Drag(new(800, 1200), new(300, 800));
        var pulled = camera.Position;
        player.Run(2);

        // The map may run on a little further to the right after the drag, so X may exceed the
        // pulled value but not fall below it.
        Assert.True(camera.Position.X >= pulled.X, $"From {pulled} to {camera.Position}.");
    });

    [Fact]
    public void The_map_stays_where_it_is_behind_the_settings() =>
        AssertMapStaysBehind(
            static player => player.Click(player.See<SettingPanel>()!.Handle),
            static player => player.See<SettingPanel>()!.ToWindow(default));

    [Fact]
    public void The_map_stays_where_it_is_behind_a_window() =>
        AssertMapStaysBehind(static player => new TemplateWindowBuilder().ShowWindow(player.Container.Resolve<IWindowManager>()));

    [Fact]
    public void The_map_stays_where_it_is_while_the_game_waits_for_an_answer() =>
        AssertMapStaysBehind(static player => player.Container.Resolve<LoaderScreenManager>().Lock(ScreenType.WaitLoader));

    /// <summary>
    /// The number is how far the zoom is turned from its size on opening; 0 leaves it alone. Closer
    /// views make cities larger, so 9 is the tightest case.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(9)]
    public void Every_city_can_be_brought_between_the_buttons(int nearer) => PlayedGame.Play(player =>
    {
        // Room for the pin that stands above a city, added to the top of its area below.
        const float PinOverCity = 0.8f * CampaignMap.Unit;
        player.OpenMap(EnterPoint.UserEnter);
        var (map, camera) = (player.Stage.Find<MapItemsController>()!, player.Stage.Find<CampaignScrollCameraController>()!);
        player.Stage.Touches.Move(new(540, 960));
        player.Stage.Touches.Turn(nearer);
        player.Step();

        Assert.All(map.Cities, city =>
        {
            camera.LookAt(city.Position);
            // The bounds are laid out around the middle of the city and then moved to its place on
            // the map.
            var area = Bounds.FromSize(city.Size, new(0.5f, 0.5f)).Transform(Matrix3x2.CreateTranslation(city.X, city.Y));
            Assert.True(
                player.Sees(new(area.Left, area.Bottom, area.Right, area.Top + PinOverCity), CampaignHud.PlateHeight, foot: 300),
                city.Spot.NameKey);
        });
    });

    [Fact]
    public void The_hearts_of_a_far_city_stay_in_view_while_the_catapult_comes() => PlayedGame.Play(static player =>
    {
        const int FarCity = 4;
        player.Change(static server =>
        {
            // Cities 0 to 3 become the player's and city 4 the enemy. This happens before the map
            // opens, so that it is drawn this way from the start.
            for (int number = 0; number <= FarCity; number++)
            {
                server.State.Campaign.Change(number, new CityRecord(number < FarCity ? CityState.Player : CityState.Enemy));
            }
        });
        player.FinishVillage();
        player.WinSiege();
        player.OpenMap(EnterPoint.SlotEnter);
        var city = player.Stage.Find<MapItemsController>()!.GetCity(FarCity)!;
        player.Click(city);
        player.Run(2);

        // Also makes sure that the loop below runs at least once.
        Assert.True(city.IsUnderFire);
        // Looks ten times a second for as long as the siege lasts, so a heart that slips under the
        // plate only for a while is found too.
        for (; city.IsUnderFire; player.Run(0.1))
        {
            // The top edge of the heart is measured, as that is the part which would meet the
            // plate first.
            Assert.All(
                city.Signs.FindAll<Picture>().Where(static picture => picture.Id == Pictures.CampaignPip),
                static heart => Assert.InRange(heart.ToWindow(new(0, heart.Rectangle.Top)).Y, 0, Stage.Height - CampaignHud.PlateHeight));
        }
    });

    [Fact]
    public void Sieges_that_begin_while_the_view_still_zooms_leave_the_map_in_its_usual_size() => PlayedGame.Play(static player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.WinSiege();
        // Loaded by hand so that the first siege starts while the opening zoom is still running.
        player.Container.Resolve<CampaignStateHolder>().EnterPoint.Value = EnterPoint.SlotEnter;
        player.Container.Resolve<SceneLoader>().Load(CampaignSceneController.SceneName);
        player.Until(() => player.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true }, what: "the map is there");
        var view = player.Stage.Find<CampaignScrollCameraController>()!;
        var city = player.Stage.Find<MapItemsController>()!.GetCity(0)!;
        for (int siege = 1; siege <= 2; siege++)
        {
            player.Run(0.2);
            player.Click(city);
            player.Until(() => player.Network.Count("campaign/attack") == siege, what: "the siege has begun");
            // Holds the zoom seen at the last look. With 0 to begin with, the first look can't
            // pass, so the view has to shrink between two looks.
            float near = 0;
            player.Until(
                () =>
                {
                    (float before, near) = (near, view.Camera.Zoom);
                    // The right side is read before either variable is set, so before gets the old
                    // value and near the new one. Zooms of 1.2 and then 1.1 give 1.2 < 0, which
                    // fails, and 1.1 < 1.2, which passes.
                    return !city.IsUnderFire && near < before;
                },
                what: "the view steps back");
        }

        player.Run(1);
        // The usual size follows from the stored zooming percentage, not from what the camera
        // showed earlier, so a siege that left its own close-up behind would be noticed.
        float size = float.Lerp(view.MinCameraSize, view.MaxCameraSize, player.Container.Resolve<CampaignModel>().ZoomingPercentage);
        // The size is half the height in view, so zoom is half the window's height divided by it:
        // twice the size gives half the zoom.
        Assert.Equal(Stage.Height / 2 / size, view.Camera.Zoom, 0.001f);
    });

    [Fact]
    public void The_map_leads_to_a_city_although_it_still_runs_on_from_a_flick() => PlayedGame.Play(static player =>
    {
        player.OpenMap(EnterPoint.UserEnter);
        var camera = player.Stage.Find<CampaignScrollCameraController>()!;
        // Starts from the origin, so the flick and the glide begin at a known place.
        camera.LookAt(default);
        var touches = player.Stage.Touches;
        touches.Press(new(800, 1000));
        player.Step();
        // Sixty units in a single step and then a release make a flick, which keeps the map
        // scrolling to the right.
        touches.Move(new(740, 1000));
        player.Step();
        touches.Release(new(740, 1000));
        player.Run(0.1);
        Assert.True(camera.IsScrolling);

        // Ten units to the left, against the direction of the flick.
        Microsoft.Xna.Framework.Vector2 city = new(-10 * CampaignMap.Unit, 0);
        camera.GlideTo(city);
        player.Run(3.1);

        // Compared exactly: any scrolling left over from the flick would push the camera off the
        // city.
        Assert.Equal(city, camera.Camera.Position);
    });

    /// <summary>
    /// Opens the map, covers it, then turns and drags over it, and expects the camera not to have
    /// moved or zoomed. The gesture starts at the point given by at, or at (800, 1400) if there is
    /// none.
    /// </summary>
    private static void AssertMapStaysBehind(
        Action<PlayedGame> cover, Func<PlayedGame, Microsoft.Xna.Framework.Vector2>? at = null) => PlayedGame.Play(player =>
    {
        player.OpenMap(EnterPoint.UserEnter);
        player.Run(2);
        cover(player);
        player.Run(1);
        var camera = player.Stage.Find<CampaignScrollCameraController>()!.Camera;
        // Taken one second after the cover came up, so that only the gestures can make a
        // difference.
        var before = (camera.Position, camera.Zoom);

        var from = at?.Invoke(player) ?? new(800, 1400);
        // The pointer is moved first, because the turn acts at the place where it rests.
        player.Stage.Touches.Move(from);
        player.Stage.Touches.Turn(2);
        player.Step();
        player.Drag(from, new(from.X, from.Y - 400), seconds: 1);
        player.Run(1);

        Assert.Equal(before, (camera.Position, camera.Zoom));
    });
}
