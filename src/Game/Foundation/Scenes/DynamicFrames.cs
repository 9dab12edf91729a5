/*
 * Switches the target frame rate between 60 and 30 as windows open and close. Between Initialize
 * and Dispose, the listener hears of new windows and follows the state changes of those that
 * implement IWindowDynamicFrames. It writes the rate to DynamicFrames, which passes it on only if
 * the build settings allow it.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Foundation.Scenes;

/// <summary>Lets the frame rate fall while nothing moves, where the build allows it.</summary>
public sealed class DynamicFrames(IFrameRate frameRate, ProjectBuildSettings buildSettings)
{
    public const int Moving = 60;
    public const int Resting = 30;

    private readonly bool _isEnabled = buildSettings.EnabledDynamicFrames;

    public int TargetFrameRate
    {
        get => frameRate.Target;
        set
        {
            // Where this is disabled, the write is dropped without an error, and reading the
            // property still gives the rate that frameRate holds.
            if (_isEnabled)
            {
                frameRate.Target = value;
            }
        }
    }
}

/// <summary>Raises the frame rate while a window comes or goes.</summary>
public sealed class DynamicFramesWindowListener(IWindowManagerExt windowManager, DynamicFrames frames) : IInitializable, IDisposable
{
    public void Initialize() => windowManager.WindowCreatedEvent += Watch;

    public void Dispose() => windowManager.WindowCreatedEvent -= Watch;

    private void Watch(IWindow window)
    {
        if (window is IWindowDynamicFrames moving)
        {
            moving.ActivatableStateChangedWithPreviousStateEvent += Follow;
        }
    }

    private void Follow(IActivatable activatable, ActivatableState previousState)
    {
        switch (previousState, activatable.ActivatableState)
        {
            // Leaving a transition, as from ToActive to Active, gives 30; so does closing without
            // one.
            case (ActivatableState.ToActive or ActivatableState.ToInactive, _):
            case (ActivatableState.Active, ActivatableState.Inactive):
                frames.TargetFrameRate = DynamicFrames.Resting;
                break;
            // Entering a transition, as from Inactive to ToActive, gives 60. Pairs that aren't
            // listed leave the rate alone.
            case (ActivatableState.Active, ActivatableState.ToInactive):
            case (ActivatableState.Inactive, ActivatableState.ToActive or ActivatableState.Active):
                frames.TargetFrameRate = DynamicFrames.Moving;
                break;
        }
    }
}
