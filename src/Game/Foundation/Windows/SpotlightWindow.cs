using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>Night falls over the screen, and something shines there, without a sheet of paper.</summary>
public abstract class SpotlightWindow<T> : WindowExt<T>
{
    private const float RaysTurnTime = 24;

    private readonly Picture _rays;
    private Motion? _fade;

    /// <param name="lightHeight">How far below the upper edge rays come from; without it there are none.</param>
    protected SpotlightWindow(float? lightHeight)
    {
        Alpha = 0;
        Children =
        [
            new Picture(Pictures.FxNight) { Anchor = Anchor.Stretch },
            _rays = new Picture(Pictures.FxRays) { Place = (-410, (lightHeight ?? 0) - 950, 1900, 1900), Enabled = lightHeight is not null },
        ];
    }

    protected virtual float FadeTime => 0.2f;

    public override void Activate(bool immediately = false)
    {
        if (this.IsActiveOrActivated)
        {
            return;
        }

        Fade(1);
        Motions.To(0, -360, RaysTurnTime, turn => _rays.Rotation = turn).SetEase(Ease.Linear).SetLoops(-1).OwnedBy(this);
        ActivatableState = ActivatableState.Active;
        Begin();
    }

    public override void Deactivate(bool immediately = false)
    {
        if (this.IsInactiveOrDeactivated)
        {
            return;
        }

        Touchable = false;
        if (immediately)
        {
            ActivatableState = ActivatableState.Inactive;
            return;
        }

        ActivatableState = ActivatableState.ToInactive;
        Fade(0).OnComplete(Faded);
    }

    /// <summary>The window has begun to appear.</summary>
    protected abstract void Begin();

    /// <summary>The night is over, and the window with it.</summary>
    protected virtual void Faded() => ActivatableState = ActivatableState.Inactive;

    protected Tween Pop(Node node, float seconds) => node.ScaleTo(1, seconds, from: 0).SetEase(Ease.BackOut);

    private Tween Fade(float alpha)
    {
        _fade?.Kill();
        var fade = Motions.To(Alpha, alpha, FadeTime, now => Alpha = MathHelper.Clamp(now, 0, 1)).OwnedBy(this);
        _fade = fade;
        return fade;
    }
}
