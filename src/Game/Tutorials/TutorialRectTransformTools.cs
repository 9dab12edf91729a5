using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tutorials;

/// <summary>Finds things of the real screen in the coordinates of a page that lies above it.</summary>
public static class TutorialRectTransformTools
{
    /// <summary>The position at which the second node's pivot lies on the first one's, whatever their parents are.</summary>
    public static Vector2 SwitchTo(Node from, Node to) => to.PositionAt(from.ToWindow(Vector2.Zero));

    /// <summary>The upright rectangle that a node covers, seen from this one's pivot.</summary>
    public static Bounds BoundsOf(this Node view, Node target)
    {
        var (left, bottom, right, top) = target.Rectangle;
        var covered = Bounds.Nothing;
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(left, bottom), new(right, bottom), new(left, top), new(right, top)])
        {
            var seen = view.FromWindow(target.ToWindow(corner));
            covered = covered.With(new Bounds(seen.X, seen.Y, seen.X, seen.Y));
        }

        return covered;
    }
}
