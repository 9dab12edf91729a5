/*
 * Checks the camera that scrolls and zooms a map: dragging, gliding after a flick or on request,
 * zooming, and when touches must leave it alone. Each test adds a controller to the headless
 * stage, usually gives it the bounds of the map, and then feeds touches and lets frames pass.
 * Touches take effect when the game steps, so the place of Step between Press, Move and Release
 * decides what the camera sees in one frame. The results are read from the camera's position and
 * zoom and from IsScrolling.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Scrolling;
using HoardQuest.Game.Foundation.Touch;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Foundation.Scrolling;

public sealed class ScrollCameraTests : IDisposable
{
    /// <summary>
    /// With a view of 1080 by 1920 at zoom 1, the camera's centre can go as far as 1460 to either
    /// side and 2040 up or down, half a view short of the edges.
    /// </summary>
    private static readonly Bounds Map = new(-2000, -3000, 2000, 3000);
    private static readonly Vector2 Middle = new(540, 960);

    private readonly HeadlessGame _game = new();

    public ScrollCameraTests() => _game.Container.Bind<TouchHelper>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Map_follows_the_finger_and_ends_at_its_edge()
    {
        var camera = Add(new ScrollCameraController(new Camera { Zoom = 2 }));
        _game.Drag(Middle, Middle + new Vector2(100, 50));
        // Without bounds a drag moves nothing; the same drag works once they are set.
        Assert.Equal(Vector2.Zero, camera.Camera.Position);

        camera.SetFocusObjectBounds(Map);
        _game.Drag(Middle, Middle + new Vector2(100, 50));
        // The camera goes against the finger, one unit for each pixel. That is the measure of zoom
        // 1, although this camera was made with Zoom 2.
        Assert.Equal(new Vector2(-100, -50), camera.Camera.Position);

        // Five pulls of 500 ask for 2500 units, well past the 1360 that are left, so the camera
        // must end at the edge.
        for (int i = 0; i < 5; i++)
        {
            _game.Drag(Middle, Middle + new Vector2(500, 0), 1);
        }

        Assert.Equal(-2000 + 540, camera.Camera.Position.X);
        camera.FitIntoScrollrect(new Vector2(0, 9000), out bool boundsReached);
        Assert.True(boundsReached);

        // This pull leads away from the edge and would bring the camera to -1160, so only the lock
        // can be what holds it at -1460.
        int touchLock = _game.Stage.Touches.Lock();
        _game.Drag(Middle, Middle - new Vector2(300, 0));
        Assert.Equal(-2000 + 540, camera.Camera.Position.X);
        _game.Stage.Touches.Unlock(touchLock);
    }

    /// <summary>
    /// The map is 800 wide and the view 1080, so there is no room to scroll sideways and the camera
    /// stays at 400, the middle. With FitInScreen the zoom grows until 800 units fill the width:
    /// 1080 / 800 is 1.35, as is 1920 / 1422 within the tolerance.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 1920 / 1422f)]
    public void Narrow_map_stays_in_the_middle_and_may_fill_the_view(bool fits, float zoom)
    {
        var camera = Add(new ScrollCameraController(new Camera()) { FitInScreen = fits });
        camera.SetFocusObjectBounds(new Bounds(0, 0, 800, 4000), rightBorder: 0);
        Assert.Equal(zoom, camera.Camera.Zoom, 0.001f);

        _game.Drag(Middle, Middle - new Vector2(200, 100));
        Assert.Equal(400, camera.Camera.Position.X, 0.01f);
    }

    /// <summary>
    /// The time is the squared distance divided by 40000, at most 3 seconds. For 200 that is 40000
    /// / 40000 = 1; for (200, 244.949) it is 100000 / 40000 = 2.5; for 800 it would be 16 and is
    /// cut to 3.
    /// </summary>
    [Theory]
    [InlineData(200, 0, 1)]
    [InlineData(200, 244.949f, 2.5f)]
    [InlineData(800, 0, 3)]
    public void Glide_lasts_by_the_square_of_its_way(float x, float y, float seconds)
    {
        var camera = Add(new ScrollCameraController(new Camera()));
        camera.SetFocusObjectBounds(Map);
        camera.AutoScrollTo(new Vector2(x, y));
        // Stops just short of the expected end and then just past it, which pins the length of the
        // glide to within 0.05 seconds either way.
        _game.Run(seconds - 0.05);
        Assert.True(camera.IsScrolling);
        _game.Run(0.1);
        Assert.False(camera.IsScrolling);
        Assert.Equal((new Vector2(x, y), new Vector2(x, y)), (camera.Camera.Position, camera.CurrentCenter));

        // The camera is already there, so no glide begins.
        camera.AutoScrollTo(new Vector2(x, y));
        Assert.False(camera.IsScrolling);
    }

    /// <summary>
    /// A pull of 60 in one frame counts as a flick and glides to the sector at 400, even with
    /// LockScrolling set. A pull of 20 is too slow, so the camera stays where the finger left it,
    /// at -20. With StartsWithoutGlides the fast pull ends at -60 in the same way.
    /// </summary>
    [Theory]
    [InlineData(60, false, false, 400)]
    [InlineData(60, false, true, -60)]
    [InlineData(20, false, false, -20)]
    [InlineData(60, true, false, 400)]
    [InlineData(20, true, false, 0)]
    public void Only_a_flick_glides_to_the_next_sector(float perFrame, bool isLocked, bool withoutGlides, float end)
    {
        var camera = Add(new ScrollCameraController(new Camera())
        {
            AutoScrolling = new AutoScrollSettings { DeltaLevel = 4, Curve = Easing.Of(Ease.Linear) },
            LockScrolling = isLocked,
            StartsWithoutGlides = withoutGlides,
        });
        camera.SetFocusObjectBounds(Map);
        camera.SetSectorCenters([new Vector2(-900, 0), new Vector2(400, 0)]);
        var touches = _game.Stage.Touches;
        touches.Press(Middle);
        _game.Step();
        // The finger moves against the side where the camera should end: for an end of 400 it goes
        // 60 to the left, for -60 it goes 60 to the right.
        touches.Move(Middle + new Vector2(Math.Sign(end) * -perFrame, 0));
        _game.Step();
        touches.Release(touches.Position);
        // Longer than the 3 seconds a glide may last, so the camera has come to rest before it is
        // read.
        _game.Run(4);
        Assert.Equal(end, camera.Camera.Position.X, 0.01f);
    }

    /// <summary>
    /// The finger comes up in the same frame as its last move, which may be 0, 20 or 50 pixels
    /// long. Even with 0 the flick must count, so the speed cannot be taken from the last frame
    /// alone.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(20)]
    [InlineData(50)]
    public void A_flick_glides_wherever_in_a_frame_the_finger_comes_up(float lastMove)
    {
        var camera = Add(new ScrollCameraController(new Camera()) { AutoScrolling = new AutoScrollSettings { DeltaLevel = 4 } });
        camera.SetFocusObjectBounds(Map);
        camera.SetSectorCenters([new Vector2(-900, 0), new Vector2(400, 0)]);
        var touches = _game.Stage.Touches;
        touches.Press(Middle);
        _game.Step();
        touches.Move(Middle - new Vector2(60, 0));
        _game.Step();
        touches.Release(Middle - new Vector2(60 + lastMove, 0));
        _game.Run(4);
        Assert.Equal(400, camera.Camera.Position.X, 0.01f);
    }

    /// <summary>
    /// The same pull of 300 pixels in 0.1 seconds takes about 3, 6 or 10 frames, which makes
    /// roughly 100, 50 or 30 pixels a frame. The carry must therefore depend on time and not on the
    /// movement per frame.
    /// </summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(100)]
    public void A_flick_carries_equally_far_on_every_screen(int framesPerSecond)
    {
        var camera = Add(new ScrollCameraController(new Camera())
        {
            AutoScrolling = new AutoScrollSettings { DeltaLevel = 4, AccelerationFactor = 50 },
        });
        camera.SetFocusObjectBounds(Map);
        _game.Frame = 1.0 / framesPerSecond;

        _game.Drag(Middle, Middle - new Vector2(300, 0), 0.1);
        _game.Run(4);

        // 300 units under the finger and 250 more after it is lifted. No sector centres are set,
        // so nothing else draws the camera to a place.
        Assert.Equal(300 + 250, camera.Camera.Position.X, 1f);
    }

    [Fact]
    public void A_touch_that_stops_the_running_map_presses_nothing_on_it()
    {
        int taps = 0;
        var camera = Add(new ScrollCameraController(new Camera()));
        camera.SetFocusObjectBounds(Map);
        // Covers the whole view, so a click anywhere counts as a tap unless the camera keeps it
        // for itself.
        _game.Stage.Permanent.Add(new ClickListener { Place = (0, 0, 1080, 1920) }).Clicked += () => taps++;
        camera.AutoScrollTo(new Vector2(800, 0));
        _game.Run(0.2);

        _game.Click(Middle);
        // The glide of 800 lasts 3 seconds and is still running after 0.2. The click ends it and
        // is used up by that; only the next one reaches the listener.
        Assert.Equal((false, 0), (camera.IsScrolling, taps));

        _game.Click(Middle);
        Assert.Equal(1, taps);

        // At its edge the map rests, although the flick would have carried it further.
        camera.AutoScrollTo(new Vector2(9000, 0));
        _game.Run(1.5);
        // The glide still counts as running, as half of its 3 seconds is left, but the camera
        // already stands at 1460. What decides about the tap is whether the map moves, not
        // IsScrolling.
        Assert.True(camera.IsScrolling);
        _game.Click(Middle);
        Assert.Equal(2, taps);
    }

    [Fact]
    public void A_pull_that_begins_on_a_button_leaves_the_map_alone()
    {
        var camera = Add(new ScrollCameraController(new Camera()));
        camera.SetFocusObjectBounds(Map);
        // Lies around Middle, from 440 to 640 and from 860 to 1060. The pull starts on it and
        // leaves it, and still belongs to the button to the end.
        _game.Stage.Permanent.Add(new Button(Buttons.Green) { Place = (440, 860, 200, 200) });

        _game.Drag(Middle, Middle + new Vector2(0, 400));
        _game.Run(1);

        Assert.Equal(Vector2.Zero, camera.Camera.Position);
    }

    [Fact]
    public void A_finger_that_went_down_while_touches_were_locked_leaves_the_map_alone()
    {
        var camera = Add(new ScrollCameraController(new Camera()));
        camera.SetFocusObjectBounds(Map);
        var touches = _game.Stage.Touches;
        int touchLock = touches.Lock();
        // The press falls into the lock, so the camera first meets this finger when it is already
        // down. The finger does not move at all; any shift would come from a starting point the
        // camera never took.
        touches.Press(Middle);
        _game.Step();
        touches.Unlock(touchLock);
        _game.Step();
        touches.Release(Middle);
        _game.Run(1);

        Assert.Equal(Vector2.Zero, camera.Camera.Position);
    }

    [Fact]
    public void Pair_of_fingers_zooms()
    {
        var camera = Add(new ScrollCameraController(new Camera()));
        camera.SetFocusObjectBounds(Map);
        var touches = _game.Stage.Touches;
        // The right button plays the pair of fingers. Pressing it alone makes the camera count as
        // scrolling but leaves the zoom at 1; only the movement afterwards changes it.
        touches.Press(Middle + new Vector2(100, 0), MouseButton.Right);
        _game.Run(0.1);
        Assert.Equal((true, 1f), (camera.IsScrolling, camera.Camera.Zoom));

        touches.Move(Middle + new Vector2(370, 0));
        _game.Step();
        // The pointer went 270 pixels outwards, a quarter of the 1080 wide view, so three quarters
        // of the former stretch remain visible: 1 / 0.75, about 1.333.
        Assert.Equal(1 / 0.75f, camera.Camera.Zoom, 0.001f);

        touches.Release(Middle + new Vector2(370, 0), MouseButton.Right);
        _game.Step();
        Assert.False(camera.IsScrolling);
    }

    [Fact]
    public void A_pair_of_fingers_that_comes_up_while_a_button_is_pressed_leaves_the_map_at_rest()
    {
        var camera = Add(new ScrollCameraController(new Camera()));
        camera.SetFocusObjectBounds(Map);
        _game.Stage.Permanent.Add(new Button(Buttons.Green) { Place = (440, 860, 200, 200) });
        var touches = _game.Stage.Touches;
        touches.Press(Middle, MouseButton.Right);
        _game.Step();
        touches.Press(Middle, MouseButton.Left);
        _game.Step();
        // The pair ends while the left press still belongs to the button. The camera has to notice
        // that end all the same, or it would count as scrolling for good.
        touches.Release(Middle, MouseButton.Right);
        _game.Step();
        touches.Release(Middle, MouseButton.Left);
        _game.Run(0.1);

        Assert.False(camera.IsScrolling);
    }

    [Fact]
    public void The_wheel_zooms_also_after_a_pair_of_fingers_that_came_up_while_touches_were_locked()
    {
        var camera = Add(new ScrollCameraController(new Camera()));
        camera.SetFocusObjectBounds(Map);
        var touches = _game.Stage.Touches;
        touches.Press(Middle, MouseButton.Right);
        _game.Step();
        int touchLock = touches.Lock();
        _game.Step();
        // Released under the lock, where the camera does not see it. If the pair were still held
        // to be down after Unlock, the wheel would have no effect.
        touches.Release(Middle, MouseButton.Right);
        _game.Step();
        touches.Unlock(touchLock);
        touches.Turn(2);
        _game.Step();

        Assert.True(camera.Camera.Zoom > 1);
    }

    [Fact]
    public void The_wheel_zooms_at_the_pointer()
    {
        var camera = Add(new ScrollCameraController(new Camera()));
        camera.SetFocusObjectBounds(Map);
        var touches = _game.Stage.Touches;
        touches.Move(Middle + new Vector2(200, 0));
        touches.Turn(2);
        _game.Step();

        float zoom = camera.Camera.Zoom;
        Assert.True(zoom > 1);
        // The map point under the pointer must stay there. It was at 0 + 200 / 1 = 200, so the
        // position plus 200 / zoom has to be 200 again; at a zoom of 1.25, for example, the camera
        // would stand at 40.
        Assert.Equal(200, camera.Camera.Position.X + (200 / zoom), 0.01f);
    }

    [Fact]
    public void Lock_of_glides_ends_one_and_opens_again()
    {
        var camera = Add(new ScrollCameraController(new Camera()));
        camera.SetFocusObjectBounds(Map);
        camera.AutoScrollTo(new Vector2(800, 0));
        _game.Run(0.2);
        // Setting it ends the running glide and reads as false again at once, so it acts as a
        // command rather than a lasting switch.
        camera.LockAutoScrolling = true;
        Assert.Equal((false, false), (camera.LockAutoScrolling, camera.IsScrolling));
    }

    private ScrollCameraController Add(ScrollCameraController camera) => _game.Stage.Permanent.Add(camera);
}
