/*
 * Holds the state and the fade that loaders share. Subclasses implement Activate and Deactivate,
 * move ActivatableState along as they go, and use FadeTo for transitions that may end in a
 * callback.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>The base of everything that the overlay shows: it covers the screen and takes all touches.</summary>
public abstract class LoaderNode : Node, ILoader, IControl
{
    private ActivatableState _state;

    protected LoaderNode()
    {
        Anchor = Anchor.Stretch;
        TakesTouch = true;
    }

    public event ActivatableStateChangedHandler? ActivatableStateChangedEvent;

    public ActivatableState ActivatableState
    {
        get => _state;
        protected set
        {
            // Setting the state that already holds raises no event, so listeners hear of real
            // changes only.
            if (_state == value)
            {
                return;
            }

            _state = value;
            ActivatableStateChangedEvent?.Invoke(this, value);
        }
    }

    protected Motion? Fade { get; private set; }

    public abstract void Activate(bool immediately = false);

    public abstract void Deactivate(bool immediately = false);

    protected void FadeTo(Node node, float alpha, float seconds, Action? done = null)
    {
        // A loader has one current fade, whichever node it moves, so starting another kills the
        // one before.
        Fade?.Kill();
        node.FadesAsOne = true;
        Fade = node.FadeTo(alpha, seconds).SetEase(Ease.Linear).SetRealTime().OwnedBy(this);
        if (done is not null)
        {
            Fade.OnComplete(done);
        }
    }
}
