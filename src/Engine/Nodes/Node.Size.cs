using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Nodes;

// How large a node is: as it was told, as its parent is, or as its content asks for.
public partial class Node
{
    private float _width = float.NaN;
    private float _height = float.NaN;
    private Vector2 _size;
    private bool _isMeasured;

    /// <summary>The node's present width. If neither a set width nor a stretching anchor gives one, the content does.</summary>
    public float Width
    {
        get => Size.X;
        set
        {
            if (_width.Equals(value))
            {
                return;
            }

            _width = value;
            SizeChanged();
        }
    }

    public float Height
    {
        get => Size.Y;
        set
        {
            if (_height.Equals(value))
            {
                return;
            }

            _height = value;
            SizeChanged();
        }
    }

    public Vector2 Size
    {
        get
        {
            if (!_isMeasured)
            {
                Measure();
            }

            return _size;
        }

        set
        {
            (_width, _height) = (value.X, value.Y);
            SizeChanged();
        }
    }

    /// <summary>Its rectangle, seen from its pivot.</summary>
    public Bounds Rectangle => Bounds.FromSize(Size, _pivot);

    /// <summary>The size its content asks for.</summary>
    protected virtual Vector2 ContentSize => Vector2.Zero;

    /// <summary>The size that was set or comes from the parent; NaN where the content decides.</summary>
    protected Vector2 GivenSize
    {
        get
        {
            var span = _anchor.Span;
            var parent = span == Vector2.Zero ? Vector2.Zero : Parent?.Size ?? Vector2.Zero;
            return new Vector2(Given(_width, span.X, parent.X), Given(_height, span.Y, parent.Y));
        }
    }

    /// <summary>Has to be called when something changes that the size depends on.</summary>
    protected void SizeChanged()
    {
        Remeasure();
        Parent?.ChildrenChanged();
    }

    private void Remeasure()
    {
        _isMeasured = false;
        _isArranged = false;
        PlaceChanged();
        for (int i = 0; i < _children.Count; i++)
        {
            if (_children[i]._anchor.Low != _children[i]._anchor.High)
            {
                _children[i].Remeasure();
            }
        }
    }

    private static float Given(float set, float span, float parent) =>
        float.IsNaN(set) && span == 0 ? float.NaN : span * parent + (float.IsNaN(set) ? 0 : set);

    private void Measure()
    {
        var given = GivenSize;
        if (float.IsNaN(given.X) || float.IsNaN(given.Y))
        {
            var content = ContentSize;
            given = new Vector2(float.IsNaN(given.X) ? content.X : given.X, float.IsNaN(given.Y) ? content.Y : given.Y);
        }

        _size = given;
        _isMeasured = true;
    }
}
