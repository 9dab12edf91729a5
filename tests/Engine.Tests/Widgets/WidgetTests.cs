/*
 * Plays fingers, wheel and window events against buttons, rows, scroll lists and a dimmer on the
 * stage of a headless game. Time moves when a test calls Step or Run, or through gestures such as
 * Drag, so presses, pauses and rolling can be checked at exact moments. Positions are given from a
 * widget's middle and turned into window points by ToWindow. Widgets added later lie over earlier
 * ones, which the tests about covered buttons rely on. Counters raised by the buttons tell which
 * presses became clicks.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Tests.Widgets;

public sealed class WidgetTests : IDisposable
{
    /// <summary>
    /// A button of this style reaches 100 to either side of its middle and 50 up and down; the
    /// distances dragged below are chosen by that.
    /// </summary>
    private static readonly ButtonStyle Style = new("button", "button-pressed", "button-off") { Width = 200, Height = 100 };

    private readonly HeadlessGame _game = TestGame.Create();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Release_over_the_button_is_a_click_and_elsewhere_is_not()
    {
        int clicks = 0;
        var button = _game.Stage.Permanent.Add(new Button(Style) { Pressed = () => clicks++ });
        var middle = button.ToWindow(Vector2.Zero);

        _game.Click(button);
        Assert.Equal(1, clicks);

        // The finger ends at (60, 20), still within 100 by 50, so this counts. The next drag ends
        // at 300 and does not.
        _game.Drag(middle, middle + new Vector2(60, 20));
        Assert.Equal(2, clicks);

        _game.Drag(middle, middle + new Vector2(300, 0));
        Assert.Equal(2, clicks);

        button.Interactable = false;
        _game.Click(button);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void Button_may_vanish_under_the_finger()
    {
        int clicks = 0;
        var button = _game.Stage.Permanent.Add(new Button(Style) { Pressed = () => clicks++ });
        _game.Stage.Touches.Press(button.ToWindow(Vector2.Zero));
        // The step lets the button take the press before it is destroyed; without it there would
        // be nothing to release.
        _game.Step();
        button.Destroy();
        _game.Stage.Touches.Release(new Vector2(540, 960));
        _game.Run(1);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void Button_that_is_switched_off_under_the_finger_comes_up_without_a_click()
    {
        int clicks = 0;
        var button = _game.Stage.Permanent.Add(new Button(Style) { Pressed = () => clicks++ });
        _game.Stage.Touches.Press(button.ToWindow(Vector2.Zero));
        _game.Step();
        button.Interactable = false;
        _game.Stage.Touches.Release(button.ToWindow(Vector2.Zero));
        _game.Step();
        // It is switched on again before the check, so a press kept in secret would show as
        // IsDown.
        button.Interactable = true;
        Assert.Equal((false, 0), (button.IsDown, clicks));
    }

    /// <summary>
    /// The rows bracket how long a place stays deaf after a double click: a pause of 0.45 is still
    /// too short and 0.6 is enough. A press elsewhere in between ends it early.
    /// </summary>
    [Theory]
    [InlineData(0.1, false, 0)]
    [InlineData(0.1, true, 1)]
    [InlineData(0.45, false, 0)]
    [InlineData(0.6, false, 1)]
    public void Double_click_never_reaches_what_its_first_half_uncovers(double pause, bool pressesElsewhereFirst, int clicks)
    {
        int below = 0, above = 0;
        var under = _game.Stage.Permanent.Add(new Button(Style) { Pressed = () => below++ });
        var aside = _game.Stage.Permanent.Add(new Button(Style) { X = 300 });
        var over = _game.Stage.Permanent.Add(new Button(Style));
        // The first click leaves the button on, as 1 < 2. The second makes it 2 and uncovers the
        // button beneath at the same place.
        over.Clicked += () => over.Enabled = ++above < 2;

        _game.Click(over);
        _game.Run(0.1);
        _game.Click(over);
        if (pressesElsewhereFirst)
        {
            _game.Click(aside);
        }

        _game.Run(pause);
        _game.Click(under);

        Assert.Equal((2, clicks), (above, below));
    }

    [Fact]
    public void Picture_that_stands_out_of_a_button_is_pressed_with_it()
    {
        int clicks = 0;
        Picture tool = new(Style.Normal) { Width = 80, Height = 80, X = -100 };
        _game.Stage.Permanent.Add(new Button(Style, tool) { Width = 200, Height = 60, Pressed = () => clicks++ });

        // The picture reaches 40 from its own middle, which sits at the button's left edge of
        // -100. This point is at -130, outside the button but on the picture, and counts; the
        // next, at -150, is outside both.
        _game.Click(tool.ToWindow(new(-30, 30)));
        _game.Click(tool.ToWindow(new(-50, 0)));

        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Double_click_of_a_hand_that_slips_is_one_all_the_same()
    {
        int clicks = 0;
        _game.Stage.Permanent.Add(new Button(Style) { Pressed = () => clicks++ });
        var over = _game.Stage.Permanent.Add(new Button(Style));
        over.Clicked += () => over.Enabled = false;
        var place = over.ToWindow(Vector2.Zero);

        // The finger slips by 15 during the press. It must still count as the first click, and the
        // second must not fall through to the button below.
        _game.Drag(place, place + new Vector2(15, 0), 0.05);
        _game.Run(0.1);
        _game.Click(place);

        Assert.Equal((false, 0), (over.Enabled, clicks));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Press_in_vain_takes_no_other_press_along(bool isButton)
    {
        int clicks = 0;
        _game.Stage.Permanent.Add(new Button(Style) { Pressed = () => clicks++ });
        // Two things that swallow a press without doing anything: a button switched off, and a
        // bare node over the whole stage.
        var gone = _game.Stage.Permanent.Add(isButton
            ? new Button(Style) { Interactable = false }
            : new Node { Anchor = Anchor.Stretch, TakesTouch = true });
        // Added after the stretched node, so that it lies above it and can be clicked.
        var aside = _game.Stage.Permanent.Add(new Button(Style) { X = 300 });

        _game.Click(aside);
        _game.Click(gone);
        gone.Enabled = false;
        // The press before it did nothing, so this is no second half of a double click and must
        // reach the button that came to light.
        _game.Click(gone.ToWindow(Vector2.Zero));

        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Long_caption_keeps_clear_of_the_frame()
    {
        var button = _game.Stage.Permanent.Add(new Button(Style, "Incomprehensibilities"));
        // The caption shrinks to at most 160 of the 200, which is 20 free on either side; the
        // lower bound catches one that shrinks far too much.
        Assert.InRange(button.Caption!.Written.Width, 100, button.Width - 40);
    }

    [Fact]
    public void Rows_fit_what_is_switched_on_in_them()
    {
        var (a, b, c) = (Box(100, 40), Box(50, 60), Box(30, 30));
        var row = _game.Stage.Permanent.Add(new Row { Spacing = 10, Padding = 5, Children = [a, b, c] });
        // Width is 5 + 100 + 10 + 50 + 10 + 30 + 5 = 210, height is the tallest child with
        // padding, 60 + 10 = 70. The first box then has its middle at -105 + 5 + 50 = -50.
        Assert.Equal(new Vector2(210, 70), row.Size);
        Assert.Equal(-50, Middle(a, row));

        b.Enabled = false;
        // A child that is off takes its spacing along: 5 + 100 + 10 + 30 + 5 = 150, and the
        // tallest is now 40 + 10 = 50.
        Assert.Equal(new Vector2(150, 50), row.Size);
        Assert.Equal(-20, Middle(a, row));

        a.Width = 200;
        Assert.Equal(250, row.Width);
    }

    [Fact]
    public void List_follows_finger_and_wheel_rolls_on_and_comes_to_rest_inside_its_ends()
    {
        int clicks = 0;
        // 500 buttons of 100 make 50000 to scroll through in a window of 400, so rolling does not
        // meet the far end.
        var rows = new Column { Children = [.. Enumerable.Range(0, 500).Select(_ => new Button(Style) { Pressed = () => clicks++ })] };
        var list = _game.Stage.Permanent.Add(new ScrollList(rows) { Width = 300, Height = 400 });
        var middle = list.ToWindow(Vector2.Zero);

        _game.Drag(middle, middle + new Vector2(0, 150));
        Assert.InRange(list.Offset, 120, 180);
        _game.Run(3);
        Assert.InRange(list.Offset, 200, 5000);
        // Four rows fill the height of 400, a few more may be partly in view; the rest of the 500
        // must not be visible.
        Assert.InRange(rows.Children.Count(row => row.Visible), 4, 8);
        Assert.Equal(0, clicks);

        _game.Click(middle);
        Assert.Equal(1, clicks);

        _game.Run(1);
        _game.Drag(middle, middle + new Vector2(0, 150));
        _game.Run(0.1);
        // The list is still rolling here. The click must stop it at this very offset and not count
        // for the button beneath.
        float caught = list.Offset;
        _game.Click(middle);
        _game.Run(1);
        Assert.Equal((caught, 1), (list.Offset, clicks));

        _game.Stage.Touches.Press(middle);
        _game.Step();
        _game.Stage.Touches.Move(middle + new Vector2(0, 150));
        // Holding the finger still for half a second uses up its speed, so letting go must not set
        // the list rolling.
        _game.Run(0.5);
        float rested = list.Offset;
        _game.Stage.Touches.Release(middle + new Vector2(0, 150));
        _game.Run(1);
        Assert.InRange(rested, caught + 100, caught + 200);
        Assert.Equal(rested, list.Offset);

        list.Offset = 0;
        // Pulling past the start may not leave the list there: after two seconds it rests at 0.
        _game.Drag(middle, middle + new Vector2(0, -300));
        _game.Run(2);
        Assert.Equal(0, list.Offset);

        // The wheel turns what lies under the pointer, so the pointer is put over the list first.
        _game.Stage.Touches.Move(middle);
        _game.Stage.Touches.Turn(-2);
        _game.Run(3);
        Assert.InRange(list.Offset, 200, 600);
        _game.Stage.Touches.Turn(30);
        _game.Run(0.2);
        Assert.Equal(0, list.Offset);
        // The turn of 30 went far beyond the start. What was left over must not be stored up, or
        // this small turn would be eaten by it.
        _game.Stage.Touches.Turn(-2);
        _game.Run(3);
        Assert.InRange(list.Offset, 200, 600);
    }

    [Fact]
    public void Who_stops_a_rolling_list_can_pull_it_on_at_once()
    {
        int clicks = 0;
        var rows = new Column { Children = [.. Enumerable.Range(0, 500).Select(_ => new Button(Style) { Pressed = () => clicks++ })] };
        var list = _game.Stage.Permanent.Add(new ScrollList(rows) { Width = 300, Height = 400 });
        var middle = list.ToWindow(Vector2.Zero);
        _game.Drag(middle, middle + new Vector2(0, 300));

        _game.Click(middle);
        _game.Run(0.1);
        // The list already stands still, but this click follows the stopping one so soon that it
        // counts for no button either.
        _game.Click(middle);
        Assert.Equal(0, clicks);

        float stopped = list.Offset;
        // A drag, unlike a click, is obeyed right away: the list follows by about 150.
        _game.Drag(middle, middle + new Vector2(0, 150));
        Assert.InRange(list.Offset, stopped + 120, stopped + 180);

        _game.Click(middle);
        // The click before it stopped the roll. This one falls 150 away, so it is not taken for
        // its second half and counts.
        _game.Click(middle - new Vector2(0, 150));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_list_also_rolls_on_where_frames_take_long()
    {
        var list = _game.Stage.Permanent.Add(new ScrollList(new Node { Size = new Vector2(300, 9000) }) { Width = 300, Height = 400 });
        var middle = list.ToWindow(Vector2.Zero);
        // At 0.12 a frame, a drag of 0.3 seconds is seen in two or three frames, and the speed has
        // to be found from these few. An offset above 400 shows that the list went on beyond the
        // 300 it was dragged.
        _game.Frame = 0.12;
        _game.Drag(middle, middle + new Vector2(0, 300), seconds: 0.3);
        _game.Run(2);
        Assert.InRange(list.Offset, 400, 1000);
    }

    [Fact]
    public void Window_that_is_minimised_or_left_under_the_finger_takes_the_press_back()
    {
        int clicks = 0;
        ImaginaryWindow window = new();
        using var game = TestGame.Create(new Surroundings { WindowEvents = window });
        var button = game.Stage.Permanent.Add(new Button(Style) { Pressed = () => clicks++ });
        game.Stage.Touches.Press(button.ToWindow(Vector2.Zero));
        game.Step();
        Assert.True(button.IsDown);

        window.Minimise();
        game.Step();
        Assert.False(button.IsDown);

        window.Restore();
        game.Step();
        // The press does not come back with the window: the pointer is gone and no click was made
        // of it.
        Assert.False(game.Stage.Touches.Left.IsThere);
        Assert.Equal(0, clicks);

        game.Stage.Touches.Press(button.ToWindow(Vector2.Zero));
        game.Step();
        Assert.True(button.IsDown);

        window.HasFocus = false;
        game.Run(0.1);
        Assert.Equal((false, false, 0), (button.IsDown, game.Stage.Touches.Left.IsThere, clicks));

        // Nothing here gives the focus back, and a new click counts all the same.
        game.Click(button);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Hole_in_the_dimmer_lets_the_finger_through()
    {
        int clicks = 0;
        var button = _game.Stage.Permanent.Add(new Button(Style) { Pressed = () => clicks++ });
        var dimmer = _game.Stage.Permanent.Add(new Dimmer("hole") { Anchor = Anchor.Stretch, TakesTouch = true });
        _game.Click(button);
        Assert.Equal(0, clicks);

        // The hole spans 100 and 50 to either side of the middle, which is the outline of the
        // button below.
        dimmer.Hole = new(-100, -50, 100, 50);
        _game.Run(0.5);
        _game.Click(button);
        Assert.Equal(1, clicks);
    }

    private static Node Box(float width, float height) => new() { Width = width, Height = height };

    /// <summary>
    /// Goes through window points, so it gives the node's middle as seen from the middle of the
    /// other, whatever lies between them.
    /// </summary>
    private static float Middle(Node node, Node inside) => inside.FromWindow(node.ToWindow(Vector2.Zero)).X;
}
