using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>Clouds that close over one scene and open on the next. If they stay closed for a second, a spinner appears.</summary>
public sealed class SceneLoaderController : LoaderNode
{
    private const float Patience = 1;
    private const float SpinnerFade = 0.2f;

    private readonly CloudsOverlayView _clouds = new();
    private readonly ImageSpinnerController _spinner = new() { Width = 180, Height = 180, Alpha = 0 };

    public SceneLoaderController() => Children = [_clouds, _spinner];

    public override void Activate(bool immediately = false)
    {
        if (this.IsActiveOrActivated)
        {
            return;
        }

        if (immediately)
        {
            _clouds.HoldClosed();
            Wait();
            return;
        }

        ActivatableState = ActivatableState.ToActive;
        _clouds.Close(Wait);
    }

    public override void Deactivate(bool immediately = false)
    {
        if (this.IsInactiveOrDeactivated)
        {
            return;
        }

        ActivatableState = ActivatableState.ToInactive;
        FadeTo(_spinner, 0, SpinnerFade);
        _clouds.Open(() => ActivatableState = ActivatableState.Inactive);
    }

    // While the window is minimised, the clouds stand still. Whatever waits for them to close or open mustn't wait that long.
    protected override void Update()
    {
        if (GameLoop.Current.IsPaused)
        {
            _clouds.Arrive();
        }
    }

    // The state changes last, since its listeners may uncover the scene at once.
    private void Wait()
    {
        FadeTo(_spinner, 1, SpinnerFade);
        Fade?.SetDelay(Patience);
        ActivatableState = ActivatableState.Active;
    }
}
