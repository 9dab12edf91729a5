using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>A window without a panel: the screen darkens, and something shines on it.</summary>
public abstract class SpotlightWindow<T> : WindowExt<T>
{
    private readonly Node _sky;
    private Motion? _fade;

    /// <param name="glory">The colours of the sky and the rays.</param>
    /// <param name="lightHeight">How far below the screen's upper edge the rays have their middle.</param>
    protected SpotlightWindow(Glory glory, float lightHeight)
    {
        Alpha = 0;
        _sky = Add(glory.CreateSky());
        Add(new Node { Place = (540, lightHeight, 0, 0), Children = [glory.CreateRays()] });
    }

    protected virtual float FadeTime => 0.2f;

    public override void Activate(bool immediately = false)
    {
        if (this.IsActiveOrActivated)
        {
            return;
        }

        Fade(1);
        ActivatableState = ActivatableState.Active;
        AppearWhole(_sky, Begin);
    }

    public override void Deactivate(bool immediately = false)
    {
        if (this.IsInactiveOrDeactivated)
        {
            return;
        }

        if (immediately)
        {
            (Touchable, ActivatableState) = (false, ActivatableState.Inactive);
            return;
        }

        // A press on what is still in sight is lost, instead of reaching what lies behind.
        Add(new Blocker());
        ActivatableState = ActivatableState.ToInactive;

        // The screen brightens slowly at first, so that it stays dark if another such window follows.
        Fade(0).SetEase(Ease.QuadIn).OnComplete(Faded);
    }

    /// <summary>Called when what shines has come into sight.</summary>
    protected abstract void Begin();

    /// <summary>Called when the window has faded out.</summary>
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
