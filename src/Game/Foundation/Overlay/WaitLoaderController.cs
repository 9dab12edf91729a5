using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>Dims the screen while a single answer is awaited. Touches are blocked at once, but the dimming takes a second.</summary>
public sealed class WaitLoaderController : LoaderNode
{
    private const float DuskTime = 0.2f;

    private readonly ColorRect _backBlend = new(Inks.Dim) { Anchor = Anchor.Stretch, Alpha = 0 };
    private readonly ImageSpinnerController _icon = new() { Width = 180, Height = 180, Enabled = false };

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

        // The loader ends at once. The screen brightens more slowly, since a window may follow that darkens it again.
        Dusk.Follow(this, DuskTime, _backBlend.Alpha);
        ActivatableState = ActivatableState.Inactive;
    }
}
