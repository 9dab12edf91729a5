using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Rewards;

/// <summary>
/// Night falls over the screen, and a prize shines until the player takes it. Then the prize shrinks away, and all else fades.
/// </summary>
public abstract class PrizeWindow<T> : WindowExt<T>
{
    private const float NightTime = 0.5f;
    private const float FadeTime = 0.3f;
    private const float ShrinkTime = 0.5f;
    private const float DuskTime = 1;

    private readonly Node _sky;

    /// <param name="glory">The colours of the sky.</param>
    protected PrizeWindow(Glory glory)
    {
        _sky = Add(glory.CreateSky());
        _sky.Alpha = 0;
    }

    public override void Activate(bool immediately = false)
    {
        if (this.IsActiveOrActivated)
        {
            return;
        }

        _sky.FadeTo(1, NightTime, from: 0).OwnedBy(this);
        ActivatableState = IsOpenAtOnce ? ActivatableState.Active : ActivatableState.ToActive;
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

        Leave();
        if (HasChest)
        {
            Dusk.Follow(this, DuskTime);
        }

        // A press on what is still in sight is lost, instead of reaching what lies behind.
        Add(new Blocker());
        ActivatableState = ActivatableState.ToInactive;
        Motions.Wait(ShrinkTime, () => ActivatableState = ActivatableState.Inactive).OwnedBy(this);
    }

    /// <summary>Whether the window counts as open while its prize still comes.</summary>
    protected virtual bool IsOpenAtOnce => true;

    /// <summary>Whether a chest opens right after this window.</summary>
    protected virtual bool HasChest => false;

    /// <summary>Called when night falls and all pictures are there.</summary>
    protected abstract void Begin();

    /// <summary>How a thing shrinks away at the end. Null for one that fades.</summary>
    protected abstract Ease? ShrinksWith(Node thing);

    protected virtual void Leave()
    {
        foreach (var thing in Children)
        {
            if (ShrinksWith(thing) is { } ease)
            {
                thing.ScaleTo(0, ShrinkTime).SetEase(ease).OwnedBy(this);
            }
            else
            {
                thing.FadeTo(0, FadeTime).SetEase(thing == _sky ? Ease.QuadOut : Ease.Linear).OwnedBy(this);
            }
        }
    }
}
