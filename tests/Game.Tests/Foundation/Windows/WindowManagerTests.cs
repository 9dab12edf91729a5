/*
 * Checks the rules by which the window manager creates, orders, hides, finds and closes windows. A
 * unique window waits until the open ones have closed and then stands alone; windows asked for
 * meanwhile queue up behind it. The tests use windows without motion, so a call to Close or
 * Destroy has its full effect on the others before it returns. The manager shares the stage with
 * the scenes, so several tests change the scene to see which windows go with it.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Tests.Foundation.Windows;

public sealed class WindowManagerTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly WindowManager _windows;

    public WindowManagerTests()
    {
        // The scene is shown first, so that the windows belong to it and leave with it.
        _game.Stage.Show(new Scene("Village", _game.Container.CreateChild("test")));
        _windows = new WindowManager(_game.Stage, _game.Systems.Log);
        _windows.RegisterWindow<Chest>();
        _windows.RegisterWindow<Calendar>();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Window_is_filled_before_it_opens_and_starts_afterwards()
    {
        var container = _game.Container.CreateChild("test");
        container.Bind<string>().FromInstance("the raid");
        _windows.WindowCreatedEvent += window => ((Chest)window).Story.Add("created event");
        _windows.WindowOpenedEvent += window => ((Chest)window).Story.Add("opened event");

        var chest = (Chest)_windows.ShowWindow(container, nameof(Chest), [3, "gold"])!;
        // Started runs with the next frame, not within ShowWindow, so without this step the last
        // entry would be missing.
        _game.Step();

        Assert.Equal(["created", "created event", "args 3 gold of the raid", "activate", "opened event", "started"], chest.Story);
        // Shown without that container, the window finds no string to inject. Index 2 is the entry
        // that SetArgs writes after the two for creation.
        Assert.Contains("of nobody", Show<Chest>().Story[2]);
    }

    [Fact]
    public void Unique_windows_stand_alone_and_all_others_follow_in_their_order()
    {
        // Two plain windows are open at once, and the unique one has to wait for both, whichever
        // closes first.
        var (below, above) = (Show<Chest>(), Show<Chest>());
        var first = Show<Calendar>(isUnique: true);
        Assert.True(below.Close());
        Assert.True(first.IsInactive);
        above.Close();
        Assert.True(first.IsActive);

        // All of these are asked for at the same moment of the clock, and none may get lost.
        Chest[] waiting = [Show<Chest>(), Show<Chest>(), Show<Chest>()];
        // Asked for last, this unique window still goes ahead of the three plain ones, which then
        // open together, in their order, once it has closed.
        var second = Show<Calendar>(isUnique: true);
        Assert.Equal([first, second, .. waiting], _windows.GetWindows());
        first.Close();
        Assert.True(second.IsActive);
        Assert.All(waiting, window => Assert.True(window.IsInactive));
        second.Close();
        Assert.All(waiting, window => Assert.True(window.IsActive));
        // Nothing else is open by then, so the orders begin at 1000 again.
        Assert.Equal([1000, 1001, 1002], waiting.Select(window => window.Order));
    }

    [Fact]
    public void Forced_window_opens_whatever_is_there()
    {
        Show<Calendar>(isUnique: true);
        var forced = _windows.ForceShowWindow(nameof(Chest))!;
        Assert.True(forced.IsActive);
        // The unique window stands at 1000, and the forced one goes directly above it.
        Assert.Equal(1001, forced.Canvas.Order);
    }

    [Fact]
    public void A_window_opens_above_the_last_one_whatever_has_closed_beneath_that()
    {
        IWindow[] beneath = [Show<Chest>(), Show<Calendar>()];
        var last = Show<Chest>();
        // The order must not come from the number of open windows. The last window has 1002 and is
        // alone after this, so counting would give the new one 1001 and put it beneath.
        Array.ForEach(beneath, static window => window.Close());

        Assert.True(Show<Calendar>().Order >= last.Order);
    }

    [Fact]
    public void Overlapped_window_comes_back()
    {
        var below = Show<Chest>();
        var above = (Calendar)_windows.ShowWindow(nameof(Calendar), overlap: true)!;
        Assert.True(below.IsInactive);
        // A window that is hidden by an overlapping one refuses to close, and comes back when that
        // one has closed.
        Assert.False(below.Close());
        above.Close();
        Assert.True(below.IsActive);
        Assert.False(above.Exists);
    }

    [Fact]
    public void Window_that_is_destroyed_counts_as_closed()
    {
        List<IWindow> closed = [];
        _windows.WindowClosedEvent += result => closed.Add(result.Window);
        var unique = Show<Calendar>(isUnique: true);
        var waiting = Show<Chest>();
        // Going round Close still raises the closed event and gives the waiting window its turn,
        // but leaves a note in the log.
        unique.Destroy();
        Assert.Equal([unique], closed);
        Assert.True(waiting.IsActive);
        Assert.Contains(_game.Systems.Log.Recent, line => line.Text == "Window Calendar was destroyed outside of Close() method.");
    }

    [Fact]
    public void Windows_go_with_their_scene_and_leave_nothing_behind()
    {
        List<IWindow> closed = [];
        _windows.WindowClosedEvent += result => closed.Add(result.Window);
        var (unique, waiting) = (Show<Calendar>(isUnique: true), Show<Chest>());
        _game.Stage.Show(new Scene("Campaign", _game.Container.CreateChild("test")));
        Assert.False(unique.Exists || waiting.Exists);
        // Only the window that had opened is reported as closed. The waiting one goes silently and
        // must not open in the scene's last moment.
        Assert.Equal([unique], closed);
        Assert.Contains(_game.Systems.Log.Recent, line => line.Text == "Window Calendar was destroyed outside of Close() method.");
        Assert.Empty(_windows.GetWindows());
        // The manager outlives the scene, and no leftover of the old unique window may block new
        // ones.
        Assert.True(Show<Chest>().IsActive);
    }

    [Fact]
    public void Window_from_before_the_first_scene_outlives_that_scene_and_can_be_closed()
    {
        using HeadlessGame game = new();
        // This test needs a game of its own, because the constructor has already shown a scene in
        // the shared one.
        WindowManager windows = new(game.Stage, game.Systems.Log);
        windows.RegisterWindow<Chest>();
        windows.RegisterWindow<Calendar>();
        var early = (Chest)windows.ShowWindow(nameof(Chest))!;
        game.Stage.Show(new Scene("Village", game.Container.CreateChild("test")));
        // This window belongs to the Village scene and goes with it, in contrast to the early one.
        windows.ShowWindow(nameof(Calendar));
        game.Stage.Show(new Scene("Campaign", game.Container.CreateChild("test")));

        Assert.Equal([early], windows.GetWindows());
        early.Close();
        Assert.False(early.Exists);
        Assert.Empty(windows.GetWindows());
    }

    [Fact]
    public void Windows_are_found_by_id_and_by_exact_type()
    {
        // Asking for windows that are not open is no error, but a key that is neither a type nor
        // an id is, even while no window is open.
        Assert.Empty(_windows.GetWindows(typeof(Calendar), nameof(Chest)));
        Assert.Throws<NotSupportedException>(() => _windows.GetWindows(7));
        var (chest, calendar) = (Show<Chest>(), Show<Calendar>());
        // The calendar is named by type and by id but appears once, and it comes first although it
        // was opened second.
        Assert.Equal([calendar, chest], _windows.GetWindows(typeof(Calendar), nameof(Chest), nameof(Calendar)));
        // A base type does not match, even though the open chest derives from it.
        Assert.Null(_windows.GetWindow(typeof(PlainWindow<Chest>)));
        Assert.Throws<NotSupportedException>(() => _windows.GetWindows(typeof(string)));
        Assert.Throws<NotSupportedException>(() => _windows.GetWindows(7));

        // A window that still waits to be opened isn't closed, but counts all the same.
        var waiting = Show<Calendar>(isUnique: true);
        // Both calendars are counted, the open one and the waiting one, but only the open one
        // goes.
        Assert.Equal(2, _windows.CloseAll(nameof(Calendar)));
        Assert.Equal([chest, waiting], _windows.GetWindows());
    }

    [Fact]
    public void Kinds_of_windows_can_be_replaced_and_forgotten()
    {
        var old = Show<Chest>();
        Chest made = new();
        // Without overrideExisting the old registration wins and its open window stays. Replacing
        // it closes the windows of the old kind, and the new factory is used from then on.
        Assert.False(_windows.RegisterWindow(() => made));
        Assert.True(old.Exists);
        Assert.True(_windows.RegisterWindow(() => made, overrideExisting: true));
        Assert.False(old.Exists);
        Assert.Same(made, Show<Chest>());

        Assert.True(_windows.UnregisterWindow(nameof(Chest)));
        Assert.Null(_windows.ShowWindow(nameof(Chest)));
        Assert.Contains(_game.Systems.Log.Recent, line => line.Text == "Window with Id Chest isn't registered in Manager.");
    }

    /// <summary>
    /// Relies on a window's id being its type name. An unregistered type would give null here
    /// despite the return type.
    /// </summary>
    private T Show<T>(bool isUnique = false)
        where T : Node, IWindow => (T)_windows.ShowWindow(typeof(T).Name, isUnique: isUnique)!;
}
