/*
 * Checks how the target frame rate follows the state of a window. Open builds settings, a window
 * manager and a listener over one headless game and shows a Sample window; RateAfter then puts
 * that window into a state and reads the rate left in the shared FrameRate. The listener has to be
 * initialized before the window is shown, and the switch in the settings is set before either
 * exists.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Tests.Foundation.Scenes;

public sealed class DynamicFramesTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly FrameRate _rate = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Frames_follow_the_motions_of_windows()
    {
        var window = Open(isEnabled: true);
        ActivatableState[] states =
        [
            ActivatableState.ToActive, ActivatableState.Active, ActivatableState.ToInactive, ActivatableState.Inactive,
            ActivatableState.Active,
        ];
        // Select is lazy, so the states are applied one by one while the rates are compared. Order
        // matters: Active gives 30 after ToActive, but 60 when it comes straight after Inactive.
        Assert.Equal([60, 30, 60, 30, 60], states.Select(state => RateAfter(window, state)));
    }

    [Fact]
    public void Switched_off_they_stay_as_they_are()
    {
        var window = Open(isEnabled: false);
        Assert.Equal(144, RateAfter(window, ActivatableState.ToActive));
    }

    private int RateAfter(Sample window, ActivatableState state)
    {
        window.Become(state);
        return _rate.Target;
    }

    private Sample Open(bool isEnabled)
    {
        var settings = new ProjectBuildSettings(_game.Systems.Preferences, new BuildFile());
        settings.SetEnabledDynamicFrames(isEnabled);
        var windows = new WindowManager(_game.Stage, _game.Systems.Log);
        new DynamicFramesWindowListener(windows, new DynamicFrames(_rate, settings)).Initialize();
        return windows.Show(new Sample());
    }

    private sealed class FrameRate : IFrameRate
    {
        /// <summary>
        /// Starts at 144, which is neither 60 nor 30, so a rate that nobody touched can be told
        /// from one that was set.
        /// </summary>
        public int Target { get; set; } = 144;
    }

    private sealed class Sample : WindowExt<Sample>
    {
        public void Become(ActivatableState state) => ActivatableState = state;

        /// <summary>
        /// Empty like Deactivate, so neither override sets a state and the test drives the window
        /// through Become.
        /// </summary>
        public override void Activate(bool immediately = false)
        {
        }

        public override void Deactivate(bool immediately = false)
        {
        }
    }
}
