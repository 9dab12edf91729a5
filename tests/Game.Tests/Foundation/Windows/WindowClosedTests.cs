/*
 * Checks the two tasks by which code can wait for a window: Closed completes when the window
 * begins to leave, Gone when it has left the screen. The tasks are taken at different moments of a
 * window's life, and then the window is closed, kept waiting behind a unique one or removed with
 * its scene. Whoever awaits them must not hang in any of these cases.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Tests.Foundation.Windows;

/// <summary>The tasks that Closed() and Gone() return complete, whatever becomes of the window.</summary>
public sealed class WindowClosedTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly WindowManager _windows;

    public WindowClosedTests()
    {
        _game.Stage.Show(new Scene("Village", _game.Container.CreateChild("test")));
        _windows = new WindowManager(_game.Stage, _game.Systems.Log);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void It_takes_until_the_window_begins_to_leave()
    {
        var window = _windows.Show(new Letter());
        var closed = window.Closed();
        _game.Run(1);
        Assert.False(closed.IsCompleted);

        window.Close();
        // Closed completes within the call to Close, while the window is still on its way out.
        Assert.Equal((true, true), (window.Exists, closed.IsCompletedSuccessfully));

        _game.Run(1);
        Assert.True(window.Closed().IsCompletedSuccessfully);
    }

    [Fact]
    public void It_is_gone_when_it_has_left_the_screen()
    {
        var window = _windows.Show(new Letter());
        _game.Run(1);
        var gone = window.Gone();
        window.Close();
        _game.Run(0.1);
        Assert.Equal((true, false), (window.Exists, gone.IsCompleted));

        _game.Run(1);
        // Asking once more after the end also gives a completed task.
        Assert.Equal((false, true, true), (window.Exists, gone.IsCompletedSuccessfully, window.Gone().IsCompletedSuccessfully));
    }

    [Fact]
    public void A_window_that_waits_for_its_turn_is_waited_for_until_it_has_had_it()
    {
        var first = _windows.Show(new Calendar(), isUnique: true);
        var second = _windows.Show(new Chest());
        var closed = second.Closed();
        // Closing the unique window only gives the second one its turn. Its opening must not be
        // mistaken for its end.
        first.Close();
        _game.Run(0.1);
        Assert.False(closed.IsCompleted);

        second.Close();
        Assert.True(closed.IsCompletedSuccessfully);
    }

    [Fact]
    public void Windows_that_go_with_their_scene_keep_nobody_waiting_even_if_their_turn_never_came()
    {
        var (open, waiting) = (_windows.Show(new Calendar(), isUnique: true), _windows.Show(new Chest()));
        Task[] ends = [open.Closed(), open.Gone(), waiting.Closed(), waiting.Gone()];

        _game.Stage.Show(new Scene("Campaign", _game.Container.CreateChild("test")));

        Assert.All(ends, static task => Assert.True(task.IsCompletedSuccessfully));
    }

    /// <summary>
    /// The unknown id yields no window but null, so Closed has to accept null and return a
    /// completed task.
    /// </summary>
    [Fact]
    public void A_window_that_nobody_knows_is_not_waited_for() =>
        Assert.True(_windows.ShowWindow("TreasureWindow").Closed().IsCompletedSuccessfully);

    /// <summary>
    /// A panel takes time to leave, which the first two tests need to tell Closed from Gone; Chest
    /// and Calendar leave at once.
    /// </summary>
    private sealed class Letter : PanelWindow<Letter>;
}
