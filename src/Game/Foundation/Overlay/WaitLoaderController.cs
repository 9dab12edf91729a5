using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>Dims the screen while a single answer is awaited. It counts at once; only the eye gets a second.</summary>
public sealed class WaitLoaderController : LoaderNode
{
    private readonly ColorRect _backBlend = new(Inks.Dim) { Anchor = Anchor.Stretch, Alpha = 0 };
    private readonly Spinner _icon = new(Pictures.OverlaySpinner) { Width = 180, Height = 180, Enabled = false };

    public WaitLoaderController() => Children = [_backBlend, _icon];

    public override void Activate(bool immediately = false)
    {
        if (this.IsActiveOrActivated)
        {
            return;
        }

        FadeTo(_backBlend, 1, 1 - _backBlend.Alpha);
        _icon.Enabled = true;
        ActivatableState = ActivatableState.Active;
    }

    public override void Deactivate(bool immediately = false)
    {
        if (this.IsInactiveOrDeactivated)
        {
            return;
        }

        FadeTo(_backBlend, 0, _backBlend.Alpha);
        _icon.Enabled = false;
        ActivatableState = ActivatableState.Inactive;
    }
}
