using HoardQuest.Engine.Motion;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>Closed clouds that fade in over one scene and out over the next. If the change takes longer, a spinner appears.</summary>
public sealed class SceneLoaderController : LoaderNode
{
    private const float FadeTime = 0.5f;
    private const float Patience = 1;
    private const float SpinnerFade = 0.2f;

    private readonly CloudsOverlayView _clouds = new();
    private readonly ImageSpinnerController _spinner = new() { Width = 180, Height = 180, Alpha = 0 };

    public SceneLoaderController()
    {
        Alpha = 0;
        Children = [_clouds, _spinner];
    }

    public override void Activate(bool immediately = false)
    {
        if (this.IsActiveOrActivated)
        {
            return;
        }

        _clouds.HoldClosed();
        if (immediately)
        {
            Alpha = 1;
            Wait();
            return;
        }

        ActivatableState = ActivatableState.ToActive;
        FadeTo(this, 1, FadeTime, Wait);
    }

    public override void Deactivate(bool immediately = false)
    {
        if (this.IsInactiveOrDeactivated)
        {
            return;
        }

        ActivatableState = ActivatableState.ToInactive;
        FadeTo(this, 0, FadeTime, () => ActivatableState = ActivatableState.Inactive);
    }

    // The state changes last, since its listeners may uncover the scene at once.
    private void Wait()
    {
        FadeTo(_spinner, 1, SpinnerFade);
        Fade?.SetDelay(Patience);
        ActivatableState = ActivatableState.Active;
    }
}
