using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Widgets;

/// <summary>
/// Shows a part of something longer than itself, moved by the finger or the mouse's wheel and rolling on after it. Rows out of sight cost nothing.
/// </summary>
public class ScrollList : Node
{
    private const float DragThreshold = 16;
    private const float Friction = 4;
    private const float SlowestRoll = 20;
    private const float RollPerWheelStep = 900;
    private const float SpringTime = 0.1f;
    private const float PullBeyondEdge = 0.45f;
    private const float SoftEdge = 56;

    private readonly bool _isHorizontal;
    private float _offset;
    private float _speed;
    private float _arrangedFor = float.NaN;
    private Motion.Motion? _glide;
    private bool _isHeld;

    /// <param name="content">What is scrolled, such as a <see cref="Column"/>.</param>
    /// <param name="isHorizontal">Whether it moves from side to side.</param>
    public ScrollList(Node content, bool isHorizontal = false)
    {
        (Content, _isHorizontal) = (content, isHorizontal);
        Clips = true;
        TakesTouch = true;
        content.Anchor = isHorizontal ? Anchor.Left : Anchor.Top;
        content.Pivot = isHorizontal ? new Vector2(0, 0.5f) : new Vector2(0.5f, 1);
        Children = [content];
    }

    public Node Content { get; }

    /// <summary>How far it is scrolled, in units from its beginning.</summary>
    public float Offset
    {
        get => _offset;
        set
        {
            _offset = value;
            Content.Position = _isHorizontal ? new Vector2(-value, 0) : new Vector2(0, value);
        }
    }

    /// <summary>How far it is scrolled, from 0 to 1.</summary>
    public float Share
    {
        get => Longest <= 0 ? 0 : Math.Clamp(_offset / Longest, 0, 1);
        set => Offset = value * Longest;
    }

    /// <summary>How much of the content is seen at a time, from 0 to 1.</summary>
    public float SeenShare => Math.Min(1, Extent(Size) / Math.Max(1, Extent(Content.Size)));

    // Where there are more rows they come and go softly.
    protected override Bounds SolidBounds => _isHorizontal ? Rectangle : Rectangle with
    {
        Top = Rectangle.Top - Math.Clamp(_offset, 0, SoftEdge),
        Bottom = Rectangle.Bottom + Math.Clamp(Longest - _offset, 0, SoftEdge),
    };

    private float Longest => Math.Max(0, Extent(Content.Size) - Extent(Size));

    /// <summary>Glides until a child of the content stands at the beginning, or as near to it as there is content.</summary>
    public void ScrollTo(Node child, float seconds = 0.4f)
    {
        // Children get their places when somebody asks for them.
        _ = child.Matrix;
        var from = Content.Rectangle;
        float at = _isHorizontal
            ? child.SlotCenter.X - child.Width / 2 - from.Left
            : from.Top - child.SlotCenter.Y - child.Height / 2;
        _speed = 0;
        _glide?.Kill();
        _glide = Motions.To(_offset, Math.Clamp(at, 0, Longest), seconds, offset => Offset = offset).OwnedBy(this);
    }

    protected internal override bool TakesDrag(Vector2 travel) =>
        Longest > 0 && MathF.Abs(Along(travel)) > DragThreshold && MathF.Abs(Along(travel)) > MathF.Abs(Along(new Vector2(travel.Y, travel.X)));

    protected internal override bool TakesWheel(int steps)
    {
        if (Longest <= 0)
        {
            return false;
        }

        _glide?.Kill();
        _speed -= steps * RollPerWheelStep;
        return true;
    }

    protected internal override void Touched(in TouchEvent touch)
    {
        _isHeld = touch.Phase is TouchPhase.Pressed or TouchPhase.Moved;
        if (touch.Phase == TouchPhase.Pressed)
        {
            _glide?.Kill();
            _speed = 0;
        }
        else if (touch.Phase == TouchPhase.Moved)
        {
            float step = -Along(touch.Delta) * (IsBeyondEdge ? PullBeyondEdge : 1);
            Offset += step;
            _speed = MathHelper.Lerp(_speed, step / Math.Max(GameLoop.Current.RealDelta, 0.001f), 0.4f);
        }
    }

    protected override void Update()
    {
        if (!_isHeld && _glide is not { IsPlaying: true })
        {
            Roll(GameLoop.Current.RealDelta);
        }

        if (_arrangedFor.Equals(_offset))
        {
            return;
        }

        _arrangedFor = _offset;
        HideWhatIsOutOfSight();
    }

    protected override void ChildrenChanged() => _arrangedFor = float.NaN;

    private bool IsBeyondEdge => _offset < 0 || _offset > Longest;

    private float Extent(Vector2 size) => _isHorizontal ? size.X : size.Y;

    // Content runs to the right or downward, units upward.
    private float Along(Vector2 way) => _isHorizontal ? way.X : -way.Y;

    private void Roll(float seconds)
    {
        if (IsBeyondEdge)
        {
            float edge = _offset < 0 ? 0 : Longest;
            float left = (_offset - edge) * MathF.Exp(-seconds / SpringTime);
            _speed = 0;
            Offset = MathF.Abs(left) < 0.5f ? edge : edge + left;
        }
        else if (MathF.Abs(_speed) > SlowestRoll)
        {
            _speed *= MathF.Exp(-Friction * seconds);
            Offset += _speed * seconds;
        }
    }

    private void HideWhatIsOutOfSight()
    {
        var content = Content.Rectangle;
        float extent = Extent(Size);
        foreach (var child in Content.Children)
        {
            float middle = _isHorizontal ? child.SlotCenter.X - content.Left : content.Top - child.SlotCenter.Y;
            float reach = Extent(child.Size);
            child.Visible = middle + reach > _offset && middle - reach < _offset + extent;
        }
    }
}
