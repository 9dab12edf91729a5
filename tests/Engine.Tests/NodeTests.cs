/*
 * Tests the engine's node tree, its layout and its touch handling on a real GameLoop and Stage
 * that are stepped by hand. xUnit builds a new instance for each test, so no tree or log carries
 * over to the next one. A test hangs nodes under the stage's Permanent node or a scene's World,
 * steps the loop by a chosen number of seconds, and then checks log lines, places or click counts.
 * Witness hooks and failures reported by the loop write to the same _log, in the order they
 * happen. Places count on a picture 1080 wide and 1920 high with y pointing up, so (540, 960) is
 * its centre.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Tests;

public sealed class NodeTests : IDisposable
{
    private readonly GameLoop _loop = new(DateTimeOffset.UnixEpoch);
    private readonly Stage _stage;
    private readonly List<string> _log = [];

    public NodeTests()
    {
        // Failures go into the list that the witnesses write to, so a test that compares the whole
        // list also notices an unexpected exception.
        _loop.Failed += problem => _log.Add(problem.Message);
        _stage = new Stage(new Container());
        _loop.Add(_stage);
    }

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void A_child_that_is_added_again_becomes_the_last()
    {
        Node parent = new(), first = new(), last = new();
        parent.Add(first);
        parent.Add(last);

        // Adding the child that is already last changes nothing, while adding the first one moves
        // it to the end instead of listing it twice.
        parent.Add(last);
        Assert.Equal([first, last], parent.Children);
        parent.Add(first);
        Assert.Equal([last, first], parent.Children);
    }

    [Fact]
    public void Lifecycle_runs_top_first_and_in_its_order()
    {
        var child = new Witness("child", _log);
        var parent = new Witness("parent", _log) { Children = [child] };

        // Created runs at once when the tree joins the stage, parent before child; Started has to
        // wait for the next step.
        _stage.Permanent.Add(parent);
        Assert.Equal(["parent created", "child created"], _log);
        // A step of exactly one fixed interval gives one FixedUpdate, which is why "fixed" is
        // expected once.
        _loop.Step(1.0 / GameLoop.FixedStepsPerSecond);
        parent.Destroy();

        // Takes the second word of each of the child's lines; Skip(1) drops "created", which was
        // checked above.
        Assert.Equal(
            ["started", "fixed", "update", "late", "destroyed"],
            _log.Where(line => line.StartsWith("child", StringComparison.Ordinal)).Select(line => line.Split(' ')[1]).Skip(1));
        Assert.False(child.Exists);
        Assert.Empty(_stage.Permanent.Children);
    }

    [Fact]
    public void Those_who_remain_start_when_many_have_gone_before_their_first_frame()
    {
        Witness[] nodes = [.. Enumerable.Range(0, 40).Select(number => new Witness($"{number}", _log))];
        _stage.Permanent.Add(new Node { Children = nodes });
        // Switches off 30 of the 40 nodes between their creation and their first frame, so the
        // list of those waiting to start shrinks a lot before it is worked through.
        foreach (var node in nodes[..30])
        {
            node.Enabled = false;
        }

        _log.Clear();
        _loop.Step(1.0 / 60);

        Assert.Equal(nodes[30..].Length, _log.Count(static line => line.EndsWith("started", StringComparison.Ordinal)));
        // The message of an index that is out of range would come here through Failed, so this
        // looks for a loop that ran past the shortened list.
        Assert.DoesNotContain(_log, static line => line.Contains("range", StringComparison.Ordinal));
    }

    [Fact]
    public void Node_that_is_off_neither_starts_nor_updates_until_it_is_switched_on()
    {
        var node = new Witness("node", _log);
        // The node itself is on; it is held back by the parent that is off. Created still runs,
        // because it belongs to joining the stage.
        var group = _stage.Permanent.Add(new Node { Enabled = false, Children = [node] });
        _loop.Step(1.0 / 60);
        Assert.Equal(["node created"], _log);

        group.Enabled = true;
        // Two fixed intervals in one step give two FixedUpdate calls but one Update and one
        // LateUpdate, after Started.
        _loop.Step(2.0 / GameLoop.FixedStepsPerSecond);
        Assert.Equal(["node created", "node started", "node fixed", "node fixed", "node update", "node late"], _log);
    }

    [Fact]
    public void Broken_hook_stops_nothing_else()
    {
        _stage.Permanent.Add(new Broken());
        _stage.Permanent.Add(new Witness("next", _log));
        _loop.Step(1.0 / GameLoop.FixedStepsPerSecond);

        // "broken" is the exception's message, brought here by Failed; "next late" shows that the
        // sibling still went through its whole frame.
        Assert.Contains("broken", _log);
        Assert.Contains("next late", _log);
    }

    [Fact]
    public void What_a_click_or_a_timer_breaks_is_reported_and_the_frame_goes_on()
    {
        var area = new TouchArea { Width = 100, Height = 100, Anchor = Anchor.Center };
        area.Clicked += () => throw new InvalidOperationException("broken click");
        _stage.Permanent.Children = [area, new Witness("next", _log)];
        // The timer runs on game time: it is due after 0.01 s, so the first step of the click,
        // 1/60 s or about 0.017 s, already sets it off.
        using var timer = _loop.GameTime.CreateTimer(
            _ => throw new InvalidOperationException("broken timer"), null, TimeSpan.FromSeconds(0.01), Timeout.InfiniteTimeSpan);

        Click(540, 960);
        // Sorted, so that the test does not depend on which of the two breaks first.
        Assert.Equal(["broken click", "broken timer"], _log.Where(line => line.StartsWith("broken", StringComparison.Ordinal)).Order());
        // Click makes two steps, and both must reach LateUpdate in spite of the exceptions.
        Assert.Equal(2, _log.Count(line => line == "next late"));
        Assert.Null(_stage.Touches.Target);
    }

    [Fact]
    public void Places_follow_everything_above()
    {
        var inner = new Node { Anchor = Anchor.TopRight, X = -10, Y = -20 };
        var box = _stage.Permanent.Add(new Node { Place = (100, 200, 300, 400), Children = [inner] });
        // Place is left, top, width and height, with the top measured downwards. The box's right
        // edge is at 100 + 300 = 400 and its top at 1920 - 200; the inner offset of (-10, -20)
        // leads to (390, 1700).
        Assert.Equal(new Vector2(390, 1920 - 220), inner.ToWindow(Vector2.Zero));

        box.Scale = 2;
        box.Rotation = 90;
        // Scale and rotation work around the box's centre, (250, 1520). From there the inner node
        // is at (150 - 10, 200 - 20) = (140, 180), doubled (280, 360), and after a quarter turn
        // anticlockwise (-360, 280).
        AssertNear(new Vector2(250 - 360, 1920 - 400 + 280), inner.ToWindow(Vector2.Zero));
        AssertNear(Vector2.Zero, inner.FromWindow(inner.ToWindow(Vector2.Zero)));

        inner.Position = inner.PositionAt(new Vector2(540, 960));
        AssertNear(new Vector2(540, 960), inner.ToWindow(Vector2.Zero));
    }

    [Fact]
    public void Stretched_nodes_grow_with_their_parent()
    {
        var inner = new Node { Anchor = Anchor.Stretch, Width = -20 };
        var box = _stage.Permanent.Add(new Node { Width = 100, Height = 50, Children = [inner] });
        // On a stretched node the size is added to the parent's: 100 - 20 = 80 wide, and 50 + 0
        // high.
        Assert.Equal(new Vector2(80, 50), inner.Size);

        box.Width = 300;
        Assert.Equal(new Vector2(280, 50), inner.Size);
    }

    [Fact]
    public void Who_moves_to_another_parent_forgets_the_size_and_place_that_the_last_one_gave()
    {
        var cover = new Node { Anchor = Anchor.Stretch };
        var item = new Node { Width = 10, Height = 10 };
        _stage.Permanent.Add(new Row { Width = 200, Height = 100, Children = [item, new Node { Width = 90, Height = 10 }] });
        // The row centres its 100 units of content on 540, so it begins at 490 and the item, 10
        // wide, has its centre at 495. The cover has no parent yet and therefore no size.
        Assert.Equal((Vector2.Zero, 495), (cover.Size, item.ToWindow(Vector2.Zero).X));

        _stage.Permanent.Children = [cover, item];

        // Without the row the item falls back to the centre, 540, and the cover takes the size of
        // its new parent.
        Assert.Equal((_stage.Permanent.Size, 540), (cover.Size, item.ToWindow(Vector2.Zero).X));
    }

    [Fact]
    public void Finger_finds_the_topmost_node_by_order_and_not_by_place_in_the_tree()
    {
        var low = new Target { Width = 100, Height = 100 };
        var high = new Target { Width = 100, Height = 100, Order = 5 };
        // "low" comes later among the children and would be on top by place in the tree; the Order
        // of 5 must outweigh that.
        _stage.Permanent.Add(new Node { Position = new(540, 960), Anchor = Anchor.BottomLeft, Children = [high, low] });

        Click(540, 960);
        Assert.Equal((0, 1), (low.Clicks, high.Clicks));

        high.Enabled = false;
        _loop.Step(1);
        Click(540, 960);
        Assert.Equal((1, 1), (low.Clicks, high.Clicks));
    }

    [Fact]
    public void Blocker_lets_only_marked_nodes_through()
    {
        var plain = new Target { Width = 100, Height = 100, X = -200 };
        var marked = new Target { Width = 100, Height = 100, UsableUnderBlockers = true };
        var center = new Node { Anchor = Anchor.Center, Children = [plain, marked] };
        _stage.Permanent.Children = [center, new Blocker { Order = 3000 }];

        // The first click hits the marked node at the centre; the second, 200 to the left, is over
        // the plain one and must be stopped by the blocker.
        Click(540, 960);
        Click(340, 960);
        Assert.Equal((0, 1), (plain.Clicks, marked.Clicks));
    }

    [Fact]
    public void Node_that_has_shrunk_to_nothing_is_not_there_for_the_finger()
    {
        var below = new Target { Width = 100, Height = 100 };
        var inner = new Target { Width = 100, Height = 100 };
        // A scale of 0 squeezes the whole window into one point at the centre, just where the
        // click lands, and it comes after "below" in the tree. The click must still reach "below".
        var window = new Node { Scale = 0, Clips = true, Children = [inner] };
        _stage.Permanent.Add(new Node { Anchor = Anchor.Center, Children = [below, window] });

        Click(540, 960);
        Assert.Equal((1, 0), (below.Clicks, inner.Clicks));

        // At a tenth of its size the window covers 10 by 10 units around the centre, enough for
        // the click to find the inner node.
        window.Scale = 0.1f;
        window.Size = new Vector2(100, 100);
        _loop.Step(1);
        Click(540, 960);
        Assert.Equal((1, 1), (below.Clicks, inner.Clicks));
    }

    [Fact]
    public void Finger_finds_what_the_camera_shows_in_the_world()
    {
        var scene = new Scene("map", new Container());
        _stage.Show(scene);
        Target here = new() { Width = 100, Height = 100 }, beside = new() { Width = 100, Height = 100, X = 1080 };
        scene.World.Children = [here, beside];

        scene.Camera.Position = new Vector2(1080, 0);
        Click(540, 960);
        Assert.Equal((0, 1), (here.Clicks, beside.Clicks));

        // In a window that is wider than the game's picture, nothing is drawn beside it, so nothing can be clicked there.
        Click(-540, 960);
        Assert.Equal((0, 1), (here.Clicks, beside.Clicks));

        // Seen from afar both are in the window, half a screen apart.
        scene.Camera.Zoom = 0.5f;
        // At half zoom, 540 left of the centre on the screen is 1080 in the world, which leads
        // from the camera's 1080 back to "here" at 0.
        Click(0, 960);
        Assert.Equal((1, 1), (here.Clicks, beside.Clicks));

        scene.Camera.Zoom = 1;
        // Moving the world by 1080 brings "here" under the camera and "beside" to 2160.
        scene.World.X = 1080;
        Click(540, 960);
        Assert.Equal((2, 1), (here.Clicks, beside.Clicks));
    }

    [Fact]
    public void Press_and_release_within_one_frame_are_both_seen()
    {
        _stage.Touches.Press(new Vector2(1, 1));
        _stage.Touches.Release(new Vector2(1, 1));
        // Both events came before this step, yet they are spread over two frames, so that code
        // asking once a frame can't miss a short tap.
        _loop.Step(1.0 / 60);
        Assert.True(_stage.Touches.Left.Pressed);
        _loop.Step(1.0 / 60);
        Assert.True(_stage.Touches.Left.Released);
        _loop.Step(1.0 / 60);
        Assert.False(_stage.Touches.Left.IsThere);
    }

    [Fact]
    public void Of_many_presses_on_a_picture_that_stands_still_only_a_double_click_counts()
    {
        for (int i = 0; i < 8; i++)
        {
            _stage.Touches.Press(new Vector2(1, 1));
            _stage.Touches.Release(new Vector2(1, 1));
        }

        int presses = 0;
        // Twenty steps of a quarter second leave time for all eight presses, one a frame; the ones
        // beyond a double click must have been dropped, not delayed.
        for (int i = 0; i < 20; i++)
        {
            _loop.Step(1.0 / 4);
            presses += _stage.Touches.Left.Pressed ? 1 : 0;
        }

        Assert.Equal(2, presses);
    }

    /// <summary>
    /// Rotation in floats leaves small rounding errors, so places are compared by distance.
    /// </summary>
    private static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True((expected - actual).Length() < 0.01f, $"{expected} is not {actual}");

    /// <summary>
    /// Press and release each get a step of their own, so a click takes two frames, and the
    /// position is in window units.
    /// </summary>
    private void Click(float x, float y)
    {
        _stage.Touches.Press(new Vector2(x, y));
        _loop.Step(1.0 / 60);
        _stage.Touches.Release(new Vector2(x, y));
        _loop.Step(1.0 / 60);
    }

    private sealed class Witness(string name, List<string> log) : Node
    {
        protected override void Created() => log.Add($"{name} created");

        protected override void Started() => log.Add($"{name} started");

        protected override void FixedUpdate() => log.Add($"{name} fixed");

        protected override void Update() => log.Add($"{name} update");

        protected override void LateUpdate() => log.Add($"{name} late");

        protected override void Destroyed() => log.Add($"{name} destroyed");
    }

    private sealed class Broken : Node
    {
        protected override void Update() => throw new InvalidOperationException("broken");
    }

    private sealed class Target : Node
    {
        public Target() => TakesTouch = true;

        public int Clicks { get; private set; }

        /// <summary>
        /// Other touch events arrive here too; the count rises only for one that completes a click.
        /// </summary>
        protected internal override void Touched(in TouchEvent touch) => Clicks += touch.IsClick ? 1 : 0;
    }
}
