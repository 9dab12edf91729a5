using System.Numerics;
using HoardQuest.Engine.Drawing;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace HoardQuest.Engine.Nodes;

// Where a node is. Places are worked out when somebody asks and kept until something above or in the node changes.
public partial class Node
{
    private Anchor _anchor = Anchor.Center;
    private Vector2 _position;
    private Vector2? _slot;
    private Vector2 _pivot = new(0.5f, 0.5f);
    private Vector2 _scale = Vector2.One;
    private float _rotation;
    private Matrix3x2 _matrix;
    private bool _isPlaced;
    private bool _isArranged;

    public Anchor Anchor
    {
        get => _anchor;
        set
        {
            _anchor = value;
            SizeChanged();
        }
    }

    /// <summary>From the anchor to the pivot, y upward.</summary>
    public Vector2 Position
    {
        get => _position;
        set
        {
            if (_position == value)
            {
                return;
            }

            _position = value;
            PlaceChanged();
        }
    }

    public float X
    {
        get => _position.X;
        set => Position = new Vector2(value, _position.Y);
    }

    public float Y
    {
        get => _position.Y;
        set => Position = new Vector2(_position.X, value);
    }

    /// <summary>The point of the node's own rectangle that lies at its position, and round which it turns and grows.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            _pivot = value;
            PlaceChanged();
        }
    }

    /// <summary>Puts the node where the art guide shows it: left, top, width and height inside its parent, y downward.</summary>
    public Place Place
    {
        set
        {
            _pivot = new Vector2(0.5f, 0.5f);
            _anchor = Anchor.TopLeft;
            _position = new Vector2(value.X + value.Width / 2, -value.Y - value.Height / 2);
            Size = new Vector2(value.Width, value.Height);
        }
    }

    /// <summary>Degrees, anticlockwise.</summary>
    public float Rotation
    {
        get => _rotation;
        set
        {
            if (_rotation.Equals(value))
            {
                return;
            }

            _rotation = value;
            PlaceChanged();
        }
    }

    public float Scale
    {
        get => _scale.X;
        set => Stretching = new Vector2(value, value);
    }

    /// <summary>The scale of each direction, for squash and stretch.</summary>
    public Vector2 Stretching
    {
        get => _scale;
        set
        {
            if (_scale == value)
            {
                return;
            }

            _scale = value;
            PlaceChanged();
        }
    }

    /// <summary>From this node's own coordinates (y upward, origin at the pivot) to those of its root.</summary>
    public Matrix3x2 Matrix
    {
        get
        {
            if (!_isPlaced)
            {
                Settle();
            }

            return _matrix;
        }
    }

    /// <summary>The middle of its slot in a row, column or grid; its position if it has none.</summary>
    internal Vector2 SlotCenter => _slot ?? _position;

    /// <summary>Where a point of this node lies in its root.</summary>
    public Vector2 ToRoot(Vector2 point) => Matrix.Map(point);

    public Vector2 FromRoot(Vector2 point) => Matrix3x2.Invert(Matrix, out var back) ? back.Map(point) : Vector2.Zero;

    /// <summary>Where a point of this node lies in the window, in its 1080 x 1920 units from the lower left.</summary>
    public Vector2 ToWindow(Vector2 point) => (Matrix * View).Map(point);

    public Vector2 FromWindow(Vector2 point) =>
        Matrix3x2.Invert(Matrix * View, out var back) ? back.Map(point) : Vector2.Zero;

    /// <summary>The position that would put this node's pivot on a point of the window.</summary>
    public Vector2 PositionAt(Vector2 window) =>
        _position + (Parent?.FromWindow(window) ?? window) - (Parent?.FromWindow(ToWindow(Vector2.Zero)) ?? _position);

    /// <summary>Overridden by nodes that arrange their children: gives each its place with <see cref="PutInSlot"/>.</summary>
    protected virtual void Arrange()
    {
    }

    /// <summary>Called when a child was added, removed, moved among its neighbours or switched, or has another size.</summary>
    protected virtual void ChildrenChanged()
    {
    }

    /// <summary>Gives a child its place in a row, column or grid: the centre of its slot, seen from this node's pivot.</summary>
    protected static void PutInSlot(Node child, Vector2 center)
    {
        if (child._slot == center)
        {
            return;
        }

        child._slot = center;
        child.PlaceChanged();
    }

    /// <summary>Has the children arranged anew the next time somebody asks for their places.</summary>
    protected void ArrangementChanged()
    {
        _isArranged = false;
        for (int i = 0; i < _children.Count; i++)
        {
            _children[i].PlaceChanged();
        }
    }

    private void PlaceChanged()
    {
        if (!_isPlaced)
        {
            return;
        }

        BoundsChanged();
        Unsettle();
    }

    private void Unsettle()
    {
        _isPlaced = false;
        _hasBounds = false;
        _knowsShown = false;
        for (int i = 0; i < _children.Count; i++)
        {
            if (_children[i]._isPlaced)
            {
                _children[i].Unsettle();
            }
        }
    }

    private void Settle()
    {
        var at = _position;
        if (Parent is { } parent)
        {
            if (!parent._isArranged)
            {
                parent._isArranged = true;
                parent.Arrange();
            }

            at += _slot ?? (_anchor.Low + _anchor.Span * _pivot - parent._pivot) * parent.Size;
        }

        if (_slot is not null)
        {
            at += (_pivot - new Vector2(0.5f, 0.5f)) * Size * _scale;
        }

        Matrix3x2 own;
        if (_rotation == 0)
        {
            own = new Matrix3x2(_scale.X, 0, 0, _scale.Y, at.X, at.Y);
        }
        else
        {
            var (sin, cos) = MathF.SinCos(_rotation * (MathF.PI / 180));
            own = new Matrix3x2(_scale.X * cos, _scale.X * sin, -_scale.Y * sin, _scale.Y * cos, at.X, at.Y);
        }

        _matrix = Parent is null ? own : own * Parent.Matrix;
        _isPlaced = true;
    }
}
