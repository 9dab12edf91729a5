using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>Night falls over the screen, and something shines there, without a sheet of paper.</summary>
public abstract class SpotlightWindow<T> : WindowExt<T>
{
    private readonly Node _sky;
    private Motion? _fade;

    /// <param name="glory">The colours of the moment.</param>
    /// <param name="lightHeight">How far below the upper edge rays come from; without it there are none.</param>
    protected SpotlightWindow(Glory glory, float? lightHeight)
    {
        Alpha = 0;
        _sky = Add(glory.CreateSky());
        if (lightHeight is { } height)
        {
            Add(new Node { Place = (540, height, 0, 0), Children = [glory.CreateRays()] });
        }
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
        ShowLight(false);
        AppearWhole(() =>
        {
            ShowLight(true);
            Begin();
        });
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

        // The night stays dark until another one that follows has fallen.
        Fade(0).SetEase(Ease.QuadIn).OnComplete(Faded);
    }

    /// <summary>What shines has begun to appear.</summary>
    protected abstract void Begin();

    /// <summary>The night is over, and the window with it.</summary>
    protected virtual void Faded() => ActivatableState = ActivatableState.Inactive;

    protected Tween Pop(Node node, float seconds) => node.ScaleTo(1, seconds, from: 0).SetEase(Ease.BackOut);

    // The night falls at once.
    private void ShowLight(bool isShown)
    {
        foreach (var thing in Children.Where(thing => thing != _sky))
        {
            thing.Visible = isShown;
        }
    }

    private Tween Fade(float alpha)
    {
        _fade?.Kill();
        var fade = Motions.To(Alpha, alpha, FadeTime, now => Alpha = MathHelper.Clamp(now, 0, 1)).OwnedBy(this);
        _fade = fade;
        return fade;
    }
}
