using System.Numerics;
using System.Runtime.InteropServices;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;

namespace HoardQuest.Engine.Nodes;

// How a node is drawn. Every node keeps a list of those children that paint something, with the bounds of all that lies
// in them, so what is hidden, empty or out of view costs nothing.
public partial class Node
{
    private readonly record struct Shown(Node Node, Bounds Bounds);

    private List<Shown>? _shown;
    private Bounds _bounds;
    private Bounds _ownBounds;
    private float _alpha = 1;
    private bool _visible = true;
    private bool _hasBounds;
    private bool _knowsShown;
    private int? _order;

    /// <summary>If set, the node and all that lies in it are drawn and touched at this order, not at their place in the tree.</summary>
    public int? Order
    {
        get => _order;
        set
        {
            if (_order == value)
            {
                return;
            }

            ShownChanged();
            if (_order is not null)
            {
                Stage?.RemoveBlock(this);
            }

            _order = value;
            ShownChanged();
            RegisterOrder();
        }
    }

    /// <summary>0 to 1, for the node and all that lies in it.</summary>
    public float Alpha
    {
        get => _alpha;
        set
        {
            bool appears = _alpha <= 0 != value <= 0;
            _alpha = value;
            if (appears)
            {
                ShownChanged();
            }
        }
    }

    /// <summary>
    /// While it is half transparent nothing inside shows through its neighbours, as if all of it were one picture.
    /// Meant for few large things, such as a screen: each takes as much graphics memory as the window.
    /// </summary>
    public bool FadesAsOne { get; set; }

    /// <summary>Whether it is drawn; unlike a node that is switched off, a hidden one lives on and can be touched and mirrored.</summary>
    public bool Visible
    {
        get => _visible;
        set
        {
            if (_visible == value)
            {
                return;
            }

            _visible = value;
            ShownChanged();
        }
    }

    /// <summary>Cuts off what sticks out of this node's rectangle, for the eye and for the finger.</summary>
    public bool Clips { get; set; }

    /// <summary>If the node clips, the part of it where nothing fades. Above and below, things fade towards the node's edges.</summary>
    protected virtual Bounds SolidBounds => Rectangle;

    /// <summary>What the node itself paints, seen from its pivot.</summary>
    protected virtual Bounds PaintBounds => Rectangle;

    /// <summary>From the root of this node to the window.</summary>
    internal Matrix3x2 View => Stage?.ViewOf(this) ?? Matrix3x2.Identity;

    private bool IsShown => _enabled && _visible && _alpha > 0;

    /// <summary>Draws the node itself; the canvas already stands at its place.</summary>
    protected virtual void Paint(Canvas canvas)
    {
    }

    /// <summary>Has to be called when the node paints a larger or smaller area than before.</summary>
    protected void BoundsChanged()
    {
        for (var node = this; node is { _hasBounds: true }; node = node.Parent)
        {
            node._hasBounds = false;

            // A node that was empty so far isn't in its parent's list.
            if (node._bounds.IsEmpty && node.Parent is { } parent)
            {
                parent._knowsShown = false;
            }
        }
    }

    internal void Draw(Canvas canvas, float alpha)
    {
        if (!_hasBounds)
        {
            FindBounds();
        }

        alpha *= _alpha;
        if (!FadesAsOne || alpha >= 1)
        {
            DrawAll(canvas, alpha);
            return;
        }

        var below = canvas.BeginGroup();
        DrawAll(canvas, 1);
        canvas.EndGroup(below, _bounds, alpha);
    }

    /// <summary>Paints everything here without showing it.</summary>
    internal void Rehearse(Canvas canvas)
    {
        if ((_hooks & Hooks.Paint) != 0)
        {
            canvas.Enter(Matrix, Bounds.Everything, alpha: 0);
            TryPaint(canvas);
        }

        if (_children.Count > 0)
        {
            (_shown ??= []).EnsureCapacity(_children.Count);
        }

        foreach (var child in _children)
        {
            child.Rehearse(canvas);
        }
    }

    internal bool IsShownInTree(out float alpha)
    {
        alpha = 1;
        for (var node = this; node is not null; node = node.Parent)
        {
            if (!node.IsShown)
            {
                return false;
            }

            if (node != this)
            {
                alpha *= node._alpha;
            }
        }

        return true;
    }

    private void DrawAll(Canvas canvas, float alpha)
    {
        if ((_hooks & Hooks.Paint) != 0 && canvas.Sees(_ownBounds))
        {
            canvas.Enter(_matrix, _ownBounds, alpha);
            TryPaint(canvas);
        }

        if (_shown is not { Count: > 0 } shown)
        {
            return;
        }

        var outside = Clips ? canvas.Clip(Rectangle.Transform(Matrix), SolidBounds.Transform(Matrix)) : default;
        bool isMirrored = canvas.IsMirroring;
        for (int i = 0; i < shown.Count; i++)
        {
            var child = shown[i];
            if (canvas.Sees(child.Bounds) && (child.Node._order is null || isMirrored))
            {
                child.Node.Draw(canvas, alpha);
            }
        }

        if (Clips)
        {
            canvas.Unclip(outside);
        }
    }

    // A node that can't be painted goes out of sight; failing in every frame would help nobody.
    private void TryPaint(Canvas canvas)
    {
        try
        {
            Paint(canvas);
        }
        catch (Exception problem)
        {
            Visible = false;
            GameLoop.Current.Report(problem);
        }
    }

    /// <summary>The node appears, disappears or changes its rank: its parent's list of what it shows is out of date.</summary>
    private void ShownChanged()
    {
        if (Parent is not { } parent)
        {
            return;
        }

        parent._knowsShown = false;
        parent.BoundsChanged();
    }

    private void RegisterOrder()
    {
        if (_order is not null)
        {
            Stage?.AddBlock(this);
        }
    }

    private void FindBounds()
    {
        if (!_isPlaced)
        {
            Settle();
        }

        _ownBounds = (_hooks & Hooks.Paint) != 0 ? PaintBounds.Transform(_matrix) : Bounds.Nothing;
        _bounds = _ownBounds;
        if (_knowsShown)
        {
            RefreshShown();
        }
        else
        {
            FindShown();
        }

        if (Clips)
        {
            _bounds = _bounds.Within(Rectangle.Transform(_matrix));
        }

        _hasBounds = true;
    }

    private void FindShown()
    {
        _shown?.Clear();
        for (int i = 0; i < _children.Count; i++)
        {
            var child = _children[i];
            if (!child.IsShown)
            {
                continue;
            }

            if (!child._hasBounds)
            {
                child.FindBounds();
            }

            if (child._bounds.IsEmpty)
            {
                continue;
            }

            (_shown ??= []).Add(new Shown(child, child._bounds));
            if (child._order is null)
            {
                _bounds = _bounds.With(child._bounds);
            }
        }

        _knowsShown = true;
    }

    /// <summary>Children have moved, but none came or went, so all others can be left alone.</summary>
    private void RefreshShown()
    {
        foreach (ref var shown in CollectionsMarshal.AsSpan(_shown))
        {
            var child = shown.Node;
            if (!child._hasBounds)
            {
                child.FindBounds();
                shown = new Shown(child, child._bounds);
            }

            if (child._order is null && !shown.Bounds.IsEmpty)
            {
                _bounds = _bounds.With(shown.Bounds);
            }
        }
    }
}
