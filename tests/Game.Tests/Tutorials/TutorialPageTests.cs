/*
 * Checks what a tutorial page puts on the screen, namely its states, pointers, message, frame and
 * voice, and the switcher that reveals controls as the player advances. TestView keeps the
 * callbacks of InitPage and ClosePage instead of calling them, so a test decides when opening or
 * closing is done. Fades, sounds and the following of a target move on with _game.Run or
 * _game.Step, so the checks come after one of these.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.TutorialPages;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Tests.Tutorials;

public sealed class TutorialPageTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly TestView _view = new();

    public TutorialPageTests()
    {
        _game.Container.Bind<IAudioManager>().To<AudioManager>();
        _game.Stage.Permanent.Add(_view);
    }

    private IAudioManager Audio => _game.Container.Resolve<IAudioManager>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void View_tells_of_each_state_once()
    {
        List<ActivatableState> states = [];
        _view.ActivatableStateChangedEvent += (_, state) => states.Add(state);
        _view.Activate();
        _view.Activate();
        Assert.Equal(2, _view.Callbacks.Count);
        // Both calls of Activate have reached InitPage, so two callbacks report the same end. The
        // state list must still hold Active once.
        _view.Callbacks.ForEach(callback => callback());
        _view.Deactivate();
        _view.Callbacks[^1]();
        Assert.Equal([ActivatableState.ToActive, ActivatableState.Active, ActivatableState.ToInactive, ActivatableState.Inactive], states);
    }

    [Fact]
    public void Pointers_fade_in_where_they_point_and_go_with_their_own_page_only()
    {
        var target = _game.Stage.Permanent.Add(new Node { Place = (100, 100, 200, 100) });
        var pointer = _view.Point(target, new FingerPointer(), HorizontalPointerAlign.Right, VerticalPointerAlign.Bottom);
        // The target's right edge is 100 + 200 = 300 and its lower edge 100 + 100 = 200. Window
        // heights count from the opposite end of the 1920 high stage, which gives 1720.
        Assert.Equal(new Vector2(300, 1920 - 200), pointer.ToWindow(Vector2.Zero));
        Assert.Equal(0, pointer.Alpha);

        _game.Run(0.6);
        // Another view asks for the removal here. The pointer does not belong to it and has to
        // stay fully visible.
        _game.Stage.Permanent.Add(new TestView()).Unpoint(pointer);
        _game.Run(0.6);
        Assert.Equal(1, pointer.Alpha);

        _view.Unpoint(pointer);
        _game.Run(0.6);
        Assert.False(pointer.Exists);
    }

    /// <summary>
    /// The subjects lie near both ends and on either side of the middle at 960, where the choice
    /// between above and below is closest.
    /// </summary>
    [Theory]
    [InlineData(100)]
    [InlineData(800)]
    [InlineData(960)]
    [InlineData(1500)]
    public void Message_leaves_its_subject_free(float top)
    {
        var control = _game.Stage.Permanent.Add(new Node { Place = (300, top, 400, 120) });
        _view.Say(new("a text"), about: control);
        var (message, subject) = (_view.BoundsOf(_view.MessageView), _view.BoundsOf(control));
        Assert.False(message.Meets(subject));
        Assert.True(_view.Rectangle.Contains(message));
    }

    [Fact]
    public void Frame_follows_its_target_and_is_never_turned_inside_out()
    {
        var target = _game.Stage.Permanent.Add(new Node { Place = (100, 1720, 100, 100) });
        _view.Blend.Frame(target, margin: 10);
        // Across, 100 - 10 = 90 and 200 + 10 = 210. In height, the target covers 1720 to 1820,
        // which is 100 to 200 counted from the other end, and the margin again gives 90 and 210.
        Assert.Equal(new(90, 90, 210, 210), _view.Blend.FrameRect);
        target.X += 50;
        _game.Step();
        // The target has moved to 150, and less the margin of 10 that is 140. The frame catches up
        // in the step, not when X is set.
        Assert.Equal(140, _view.Blend.FrameRect.Left);

        _view.Blend.FrameRect = new(66, 33, 33, 66);
        // The right side at 33 would lie left of the left side at 66, so it is raised to 66 and
        // the frame has no width.
        Assert.Equal(new(66, 33, 66, 66), _view.Blend.FrameRect);
    }

    [Fact]
    public void One_voice_at_a_time_and_none_when_muted()
    {
        Audio.MuteSound = true;
        _view.PlaySound(Sounds.ButtonSpin);
        Assert.False(_view.SoundIsPlaying.CurrentValue);

        Audio.MuteSound = false;
        List<int> stopped = [];
        Audio.StopSoundEvent += stopped.Add;
        _view.PlaySound(Sounds.ButtonSpin);
        _view.PlaySound(Sounds.WheelWin);
        Assert.True(_view.SoundIsPlaying.CurrentValue);
        Assert.Contains(_game.Systems.Log.Recent, line => line.Text == "Sound already playing for Tutorial page.");

        // Long enough for the sound to run out by itself, after which SoundIsPlaying must fall
        // back without a call to stop it.
        _game.Run(10);
        Assert.False(_view.SoundIsPlaying.CurrentValue);
        _view.PlaySound(Sounds.SlotgameMusic);
        _view.Destroy();
        Assert.Equal(2, stopped.Count);
    }

    [Fact]
    public void Controls_appear_when_their_time_has_come()
    {
        var village = new TestVillage();
        _game.Container.Bind<IVillageModel>().FromInstance(village);
        using var manager = new TutorialManager(
            _game.Stage, _game.Loop, new TutorialBlocker(), new TestRest(), new TestAnalytics(), _game.Systems.Log);
        manager.Initialize((object)Array.Empty<CompletedTutorialPagesDataRecord>());
        // Bound before the switchers join the stage, since they depend on the tutorial manager and
        // the village model.
        _game.Container.Bind<ITutorialManager>().FromInstance(manager);
        // The first switcher has no condition. The second waits for the page "bet_x" and for
        // village level 2.
        var (free, late) = (new ComponentActivitySwitcher([]), new ComponentActivitySwitcher(["bet_x"], 2));
        _game.Stage.Permanent.Children = [free, late];
        Assert.False(late.Visible);
        _game.Step();
        Assert.True(free.Enabled && free.Visible);
        Assert.False(late.Enabled);

        // The level alone is not enough while "bet_x" is still open.
        village.Raise(2);
        Assert.False(late.Enabled);
        manager.SetCurrentPage(new TestPage("bet_x") { IsOverAtOnce = true });
        Assert.True(late.Enabled);
        // Falling back below the level must not take away a control that has appeared.
        village.Raise(1);
        Assert.True(late.Enabled);
    }

    [Fact]
    public void Words_that_are_over_before_they_were_quite_there_go()
    {
        _view.Show(_view.MessageView);
        _game.Run(0.2);
        // The fade in is still under way after 0.2 seconds. Hide has to win over it, or the
        // message would end up visible.
        _view.Hide(_view.Blend, _view.MessageView);
        _game.Run(1);
        Assert.Equal(0, _view.MessageView.Alpha);
    }

    private sealed class TestView : TutorialPageView
    {
        public List<Action> Callbacks { get; } = [];

        protected override void InitPage(Action callback) => Callbacks.Add(callback);

        protected override void ClosePage(Action callback) => Callbacks.Add(callback);
    }

    private sealed class TestVillage : IVillageModel
    {
        public event Action<int>? OnLevelUpdateEvent;

        public ReadOnlyReactiveProperty<bool> ShowedCongrats { get; } = new ReactiveProperty<bool>();

        public int Level { get; private set; }

        public string Skin => "Default";

        public void SetShowedCongrats(bool value) => throw new NotSupportedException();

        public void Raise(int level)
        {
            // Set before the event, so that a listener which reads Level sees the new value.
            Level = level;
            OnLevelUpdateEvent?.Invoke(level);
        }
    }
}
