using System.Numerics;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Touch;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace HoardQuest.Engine.Nodes;

// How a node feels a finger.
public partial class Node
{
    /// <summary>Whether touches on the node go to it, and not to what lies below.</summary>
    public bool TakesTouch { get; set; }

    /// <summary>Off makes the finger pass through the node and all that lies in it.</summary>
    public bool Touchable { get; set; } = true;

    /// <summary>How far beyond its rectangle the node still feels a finger.</summary>
    public float TouchMargin { get; set; }

    /// <summary>Stays usable under a <see cref="Blocker"/>, with all that lies in it.</summary>
    public bool UsableUnderBlockers { get; set; }

    /// <summary>Whether the node gets no touches while they are locked. Things in the world obey locks, buttons don't.</summary>
    protected internal virtual bool ObeysLocks => false;

    /// <summary>Whether a press on it can change anything.</summary>
    protected internal virtual bool AnswersTouch => (_hooks & Hooks.Touched) != 0;

    /// <summary>Whether a point, seen from the pivot, is on the node.</summary>
    protected virtual bool Covers(Vector2 point) => Rectangle.Grow(TouchMargin).Contains(point);

    /// <summary>Whether a point of the window is on the node, either now or once the camera rests.</summary>
    protected bool IsUnder(Vector2 window) => IsUnder(window, Stage?.AimOf(this) ?? Matrix3x2.Identity) || IsUnder(window, View);

    /// <summary>What the finger does, from the press to the release or until something else took it over.</summary>
    protected internal virtual void Touched(in TouchEvent touch)
    {
    }

    /// <summary>
    /// Whether the node takes over a finger that was pressed on it or on something inside it, and has moved this far since. Asked with
    /// each move until a node takes it.
    /// </summary>
    protected internal virtual bool TakesDrag(Vector2 travel) => false;

    /// <summary>Whether a press on something inside this node is for the node itself, such as a list that rolls.</summary>
    protected internal virtual bool CatchesPress => false;

    /// <summary>Asked when the mouse's wheel turns over this node or something inside it: whether the node moves with it.</summary>
    protected internal virtual bool TakesWheel(float steps) => false;

    internal void Hit(Vector2 root, List<Node> hits)
    {
        if (!Touchable || (Clips && !(TryFromRoot(root, out var inside) && Rectangle.Contains(inside))))
        {
            return;
        }

        for (int i = _children.Count - 1; i >= 0; i--)
        {
            var child = _children[i];
            if (child._isOn && child._order is null)
            {
                child.Hit(root, hits);
            }
        }

        if (TakesTouch && TryFromRoot(root, out var own) && Covers(own))
        {
            hits.Add(this);
        }
    }

    internal bool IsUsableUnderBlockers()
    {
        for (var node = this; node is not null; node = node.Parent)
        {
            if (node.UsableUnderBlockers)
            {
                return true;
            }
        }

        return false;
    }

    private bool IsUnder(Vector2 window, Matrix3x2 view) => Matrix3x2.Invert(Matrix * view, out var back) && Covers(back.Map(window));

    private bool TryFromRoot(Vector2 root, out Vector2 own)
    {
        bool isSomewhere = Matrix3x2.Invert(Matrix, out var back);
        own = isSomewhere ? back.Map(root) : default;
        return isSomewhere;
    }
}
