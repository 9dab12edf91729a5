/*
 * Checks windows built on a panel that grows when it opens and shrinks when it leaves: how touches
 * on and beside it are treated during these motions, how high it becomes, and how Close behaves at
 * odd moments. Most tests show a small sample window through the shared window manager, run the
 * clock to a chosen point of the motion and click there. The others cover a window described by a
 * builder, the question for the player's age and the waiting window.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Foundation.Windows;

public sealed class PanelWindowTests : WindowTest
{
    /// <summary>
    /// This point lies on the fully grown panel but still beside it 0.1 seconds after opening.
    /// Several tests depend on both, so a change to the panel's size or motion may require another
    /// point.
    /// </summary>
    private static readonly Vector2 OnThePanel = new(120, 974);

    [Fact]
    public void Touch_beside_the_panel_closes_the_window()
    {
        var window = Windows.Show(new Sample());
        Game.Run(0.5);
        Game.Click(OnThePanel);
        Assert.True(window.IsActive);
        Game.Click(BesideThePanel);
        Assert.Equal(ActivatableState.ToInactive, window.ActivatableState);
        Game.Run(0.5);
        Assert.False(window.Exists);
    }

    /// <summary>
    /// What counts is where the finger is lifted: after 0.05 seconds the panel has not reached it
    /// and the window closes, but after 0.3 seconds the panel lies beneath it and the window stays.
    /// </summary>
    [Theory]
    [InlineData(0.05, false)]
    [InlineData(0.3, true)]
    public void Touch_beside_a_panel_that_still_grows_closes_the_window_unless_it_comes_under_the_finger(double held, bool stays)
    {
        var window = Windows.Show(new Sample());
        Game.Run(0.1);
        Game.Click(OnThePanel, held);
        Game.Run(1);
        Assert.Equal(stays, window.Exists);
    }

    [Fact]
    public void Cross_of_a_window_that_still_grows_closes_it_once_it_is_there()
    {
        var window = Windows.Show(new Sample());
        Game.Run(0.1);
        Game.Click(window.Cross, held: 0.1);
        // The click is remembered, not lost: the window first finishes coming in and then begins
        // to leave.
        Assert.Equal(ActivatableState.ToActive, window.ActivatableState);
        Game.Run(0.4);
        Assert.Equal(ActivatableState.ToInactive, window.ActivatableState);
    }

    [Fact]
    public void Window_that_is_still_coming_in_closes_once_it_is_there()
    {
        var window = Windows.Show(new Sample());
        int closed = 0;
        window.CloseWindowEvent += _ => closed++;
        // Both calls are accepted, but they lead to one closing and one event, after the window
        // has come in.
        Assert.True(window.Close());
        Assert.True(window.Close());
        Assert.Equal((ActivatableState.ToActive, 0), (window.ActivatableState, closed));
        Game.Run(1.1);
        Assert.Equal((false, 1), (window.Exists, closed));
    }

    [Fact]
    public void Window_that_has_gone_with_its_scene_needs_no_closing()
    {
        var window = Windows.Show(new Sample());
        Game.Run(0.5);
        window.Destroy();
        Assert.False(window.Close());
    }

    /// <summary>
    /// At 0.1 seconds the window is still growing and its closing is put off, yet the second click
    /// must not buy again.
    /// </summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.5)]
    public void Second_click_on_a_button_does_not_count(double afterOpening)
    {
        var window = Windows.Show(new Sample());
        Game.Run(afterOpening);
        Game.Click(window.Buy);
        Game.Click(window.Buy);
        Assert.Equal(1, window.Bought);
    }

    [Fact]
    public void What_lies_beside_a_leaving_panel_can_be_pressed_at_once_and_all_else_before_it_has_gone()
    {
        int clicks = 0;
        // This button fills the stage beneath the window and counts the touches that the window
        // lets through.
        Game.Stage.Permanent.Add(new Button(Buttons.Green) { Anchor = Anchor.Stretch, Pressed = () => clicks++ });
        var window = Windows.Show(new Sample());
        Game.Run(0.5);
        Game.Click(window.Buy);

        // The panel has only begun to leave and still catches touches on itself, while those
        // beside it pass. After another 0.1 seconds it has shrunk past this point, although the
        // window still exists.
        Game.Click(OnThePanel);
        Assert.Equal(0, clicks);
        Game.Click(BesideThePanel);

        Assert.Equal((true, 1), (window.Exists, clicks));
        Game.Run(0.1);
        Game.Click(OnThePanel);

        Assert.Equal((true, 2), (window.Exists, clicks));
    }

    [Fact]
    public void Panel_is_as_high_as_its_content_within_limits()
    {
        var window = Windows.Show(new Sample());
        float low = window.PanelHeight;
        window.Fill(500);
        float fitting = window.PanelHeight;
        // Content of 3000 would exceed the upper limit, so the panel stops at 1400 and does not
        // follow it.
        window.Fill(3000);
        Assert.True(low < fitting && fitting < window.PanelHeight);
        Assert.Equal(1400, window.PanelHeight);
    }

    [Fact]
    public void Template_window_shows_what_was_described()
    {
        List<string> done = [];
        var builder = new TemplateWindowBuilder()
            .SetText(new("Are you having a good time?"))
            .AddButton(new("YES"), TemplateWindowBuilder.Style.Green, (button, _) =>
            {
                // The button switches itself off, so the second click below adds nothing.
                button.Interactable = false;
                done.Add("yes");
            })
            .AddButtonWithBonus(new("NO"), TemplateWindowBuilder.Style.Red, (_, window) => window.Close())
            .EnableCloseButton(() => done.Add($"leaves {Windows.GetWindows().Length}"));
        builder.ShowWindow(Windows);

        var window = (TemplateWindow)Windows.GetWindow(typeof(TemplateWindow))!;
        Assert.True(window.IsActive);
        Game.Run(0.4);
        TemplateWindowButton[] buttons = [.. window.FindAll<TemplateWindowButton>()];
        // The button added last is found first, so the YES button has index 1.
        Assert.Equal(["NO", "YES"], buttons.Select(button => button.Caption!.Text));
        Game.Click(buttons[1]);
        Game.Click(buttons[1]);
        Assert.Equal(["yes"], done);
        Game.Click(window.FindAll<Button>().Single(button => button is not TemplateWindowButton));
        Assert.Equal(["yes", "leaves 1"], done);
        Assert.Empty(Windows.GetWindows());

        // The same builder can show another window. Without a close button a touch beside the
        // panel closes it, and the callback of the close button is not called, so the count stays
        // at 2.
        builder.DisableCloseButton().ShowWindow(Windows);
        Game.Run(0.4);
        Game.Click(BesideThePanel);
        Assert.Empty(Windows.GetWindows());
        Assert.Equal(2, done.Count);
    }

    /// <summary>
    /// The first button stores age 0. The second stores nothing, so the default of -1 is read, and
    /// quits the game.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(1, -1, true)]
    public void Age_is_kept_or_the_player_leaves(int button, int age, bool quits)
    {
        var window = Windows.Show(new ZAgePopup());
        Game.Run(0.5);
        Assert.True(Game.Stage.Touches.IsLocked);
        Game.Click(BesideThePanel);
        Game.Click(window.FindAll<Button>().ElementAt(button));
        Assert.Equal((age, quits), (Game.Systems.Preferences.GetInt("Age", -1), Quit.IsThere));
        // Keeping the age releases the lock on touches, while leaving the game keeps it.
        Assert.Equal(quits, Game.Stage.Touches.IsLocked);
    }

    [Fact]
    public void What_was_waited_for_behind_another_window_leaves_no_window_to_wait_for()
    {
        var present = Windows.Show(new TemplateWindow(new TemplateWindowBuilder()), isUnique: true);
        // The window is closed before its turn has come. It must not open later, nor keep
        // HasWindows true.
        Windows.Show(new WaitLoaderWindow(Texts.LoadingScoreboardText)).Close();
        Game.Run(1);

        present.Close();
        Game.Run(1);

        Assert.Empty(Windows.GetWindows());
        Assert.False(Windows.HasWindows.CurrentValue);
    }

    [Fact]
    public void Wait_window_can_be_closed_at_any_moment()
    {
        var window = Windows.Show(new WaitLoaderWindow(Texts.LoadingScoreboardText));
        Game.Step();
        Game.Click(BesideThePanel);
        Assert.True(window.IsActive);
        // The waiting window ignores touches beside it, but Close removes it at once, even one
        // frame after opening, without a leaving motion.
        Assert.True(window.Close());
        Assert.False(window.Exists);
    }

    private sealed class Sample : PanelWindow<Sample>
    {
        private readonly Node _filling = new() { Width = 100, Height = 10 };

        /// <summary>
        /// Buy is set by its initializer, which runs before this body, so it can already be placed
        /// here.
        /// </summary>
        public Sample() => Content.Children = [_filling, Buy];

        public Button Buy { get; } = new(Buttons.Green, "BUY") { Width = 300, Height = 128 };

        public Button Cross => CloseButton!;

        public int Bought { get; private set; }

        public float PanelHeight => Panel.Height;

        public void Fill(float height) => _filling.Height = height;

        /// <summary>
        /// Bought rises before Close and without a check, so a second click that gets through would
        /// show in the count.
        /// </summary>
        protected override void Created() => Buy.Clicked += () =>
        {
            Bought++;
            Close();
        };
    }
}
