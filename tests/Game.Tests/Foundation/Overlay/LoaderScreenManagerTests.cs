/*
 * Checks how LoaderScreenManager covers the screen, uncovers it and tells its callers. The Lock
 * and Unlock helpers pass callbacks that write a name into _calls, so each test can read which
 * callbacks came, in what order and by what time. Time moves only through Run and Await, so a
 * callback seen without either came from within the call itself.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Foundation.Overlay;

namespace HoardQuest.Game.Tests.Foundation.Overlay;

public sealed class LoaderScreenManagerTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly LoaderScreenManager _overlay;
    private readonly List<string> _calls = [];

    public LoaderScreenManagerTests()
    {
        _overlay = new LoaderScreenManager(_game.Stage, _game.Systems.Log);
        // Only two kinds get a template; GameLoader has none, which
        // Unknown_kind_leaves_the_screen_free relies on.
        _overlay.SetScreenTemplate(ScreenType.SceneLoader, () => new SceneLoaderController());
        _overlay.SetScreenTemplate(ScreenType.WaitLoader, () => new WaitLoaderController());
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Scene_is_covered_and_uncovered_in_half_a_second_each()
    {
        Lock(ScreenType.SceneLoader, "covered");
        _game.Run(0.4);
        Assert.Empty(_calls);
        _game.Run(0.2);
        Assert.Equal(["covered"], _calls);

        Unlock("uncovered");
        _game.Run(0.4);
        // The lock holds until the scene is fully uncovered, not just until Unlock is called.
        Assert.True(_overlay.IsLocked);
        _game.Run(0.2);
        Assert.Equal(["covered", "uncovered"], _calls);
        Assert.False(_overlay.IsLocked);
        Assert.Null(_overlay.Current);
    }

    [Fact]
    public void Scenes_change_while_the_window_is_minimised()
    {
        // Callers wait for these callbacks before they go on, so covering and uncovering must
        // finish even while the loop is paused.
        _game.Loop.IsPaused = true;
        Lock(ScreenType.SceneLoader, "covered");
        _game.Run(1);
        Unlock("uncovered");
        _game.Run(1);
        Assert.Equal(["covered", "uncovered"], _calls);
    }

    [Fact]
    public void Short_wait_counts_at_once()
    {
        Lock(ScreenType.WaitLoader, "waits");
        Assert.Equal(["waits"], _calls);
        // The screen is already covered by the wait loader, so the scene loader need not take its
        // half second.
        Lock(ScreenType.SceneLoader, "covered at once");
        Assert.Equal(["waits", "covered at once"], _calls);
        Assert.IsType<SceneLoaderController>(_overlay.Current);
    }

    [Fact]
    public void Whoever_comes_next_completes_what_is_under_way()
    {
        Lock(ScreenType.SceneLoader, "first");
        _game.Run(0.2);
        // Comes 0.2 seconds into the covering, which is cut short: "first" is told at once, ahead
        // of "second". The third call does the same to the uncovering, and as the overlay is still
        // there, its own callback follows directly.
        Unlock("second");
        Assert.Equal(["first"], _calls);
        _game.Run(0.2);
        Lock(ScreenType.SceneLoader, "third");
        Assert.Equal(["first", "second", "third"], _calls);
        _game.Run(1);
        Assert.True(_overlay.IsLocked);
        // No callback may come a second time when the time of a cut-short change runs out.
        Assert.Equal(3, _calls.Count);
    }

    [Fact]
    public void Overlay_that_is_lifted_while_it_comes_does_not_stay_locked()
    {
        // The callback runs inside Lock, so Unlock is entered before Lock has returned, and the
        // overlay must still end up free.
        _overlay.Lock(ScreenType.WaitLoader, () => _overlay.Unlock());
        Assert.False(_overlay.IsLocked);
        Assert.Null(_overlay.Current);
    }

    [Fact]
    public void Whoever_waits_for_an_answer_uncovers_neither_a_scene_nor_another_who_waits()
    {
        Lock(ScreenType.SceneLoader, "covered");
        // Both holds wait their turn: the first is granted once the scene is uncovered, the second
        // only after the first is disposed.
        Task<IDisposable> first = _overlay.Hold(), second = _overlay.Hold();
        Unlock("uncovered");
        _game.Run(1);
        Assert.Equal((true, false), (first.IsCompleted, second.IsCompleted));

        _game.Await(first).Dispose();
        var hold = _game.Await(second);
        Lock(ScreenType.SceneLoader, "covered again");
        // A scene has taken over since this hold was granted, so giving it back must not lift the
        // scene's cover.
        hold.Dispose();
        _game.Run(1);

        Assert.IsType<SceneLoaderController>(_overlay.Current);
        Assert.True(_overlay.IsLocked);
    }

    [Fact]
    public void Unknown_kind_leaves_the_screen_free()
    {
        // The callback runs although nothing can be shown, so the caller is not left waiting; the
        // log gets a line instead.
        Lock(ScreenType.GameLoader, "goes on");
        Unlock("free");
        Assert.Equal(["goes on", "free"], _calls);
        Assert.False(_overlay.IsLocked);
        Assert.Contains(_game.Systems.Log.Recent, line => line.Text == "There is no screen prefab for the GameLoader lock type.");
    }

    private void Lock(ScreenType type, string call) => _overlay.Lock(type, () => _calls.Add(call));

    private void Unlock(string call) => _overlay.Unlock(() => _calls.Add(call));
}
