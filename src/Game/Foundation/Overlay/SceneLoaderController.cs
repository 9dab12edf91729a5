using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>A night sky that closes over one scene and opens on the next.</summary>
public sealed class SceneLoaderController : LoaderNode
{
    private const float FadeTime = 0.5f;

    public SceneLoaderController() =>
        Children =
        [
            new Picture(Pictures.SlotBackground) { Anchor = Anchor.Stretch },
            new BusyWisp { Anchor = Anchor.Top, Y = -428 },
        ];

    public override void Activate(bool immediately = false)
    {
        if (this.IsActiveOrActivated)
        {
            return;
        }

        if (immediately)
        {
            Fade?.Kill();
            Alpha = 1;
            ActivatableState = ActivatableState.Active;
            return;
        }

        ActivatableState = ActivatableState.ToActive;
        Alpha = 0;
        FadeTo(this, 1, FadeTime, () => ActivatableState = ActivatableState.Active);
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
}
