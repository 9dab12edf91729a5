using HoardQuest.Engine.Touch;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Nodes;

// How a node feels a finger.
public partial class Node
{
    /// <summary>The finger stops here: the node hears of it, and nothing below does.</summary>
    public bool TakesTouch { get; set; }

    /// <summary>Off makes the finger pass through the node and all that lies in it.</summary>
    public bool Touchable { get; set; } = true;

    /// <summary>How far beyond its rectangle the node still feels a finger.</summary>
    public float TouchMargin { get; set; }

    /// <summary>Stays usable under a <see cref="Blocker"/>, with all that lies in it.</summary>
    public bool UsableUnderBlockers { get; set; }

    /// <summary>Doesn't feel the finger while touches are locked, as things in the world but not buttons.</summary>
    protected internal virtual bool ObeysLocks => false;

    /// <summary>Whether a point, seen from the pivot, is on the node.</summary>
    protected virtual bool Covers(Vector2 point) => Rectangle.Grow(TouchMargin).Contains(point);

    /// <summary>What the finger does, from the press to the release or until something else took it over.</summary>
    protected internal virtual void Touched(in TouchEvent touch)
    {
    }

    /// <summary>Asked when a finger pressed on something inside this node begins to move: whether the node takes it over.</summary>
    protected internal virtual bool TakesDrag(Vector2 travel) => false;

    internal void Hit(Vector2 root, List<Node> hits)
    {
        if (!Touchable || (Clips && !Rectangle.Contains(FromRoot(root))))
            return;

        for (int i = _children.Count - 1; i >= 0; i--)
        {
            var child = _children[i];
            if (child._isOn && child._order is null)
                child.Hit(root, hits);
        }

        if (TakesTouch && Covers(FromRoot(root)))
            hits.Add(this);
    }

    internal bool IsUsableUnderBlockers()
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node.UsableUnderBlockers)
                return true;

        return false;
    }
}
