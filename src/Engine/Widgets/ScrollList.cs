using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Widgets;

/// <summary>
/// Shows a part of something longer than itself, moved by the finger or the mouse's wheel
/// and rolling on after it. Rows out of sight cost nothing.
/// </summary>
public class ScrollList : Node
{
    private const float DragThreshold = 16;
    private const float Friction = 4;
    private const float SlowestRoll = 20;
    private const float SlowestToCatch = 200;

    /// <summary>A finger that has rested for so many seconds before it comes up leaves the list where it is.</summary>
    private const float RestBeforeRelease = 0.1f;

    private const float RollPerWheelStep = 900;
    private const float SpringTime = 0.1f;
    private const float PullBeyondEdge = 0.45f;
    private const float SoftEdge = 56;

    private float _offset;
    private float _speed;
    private float _arrangedFor = float.NaN;
    private float _restedFor;
    private float _stoppedFor = float.PositiveInfinity;
    private Vector2 _stoppedAt;
    private bool _isHeld;
    private bool _isTurned;

    /// <param name="content">What is scrolled, such as a <see cref="Column"/>.</param>
    public ScrollList(Node content)
    {
        Content = content;
        Clips = true;
        TakesTouch = true;
        content.Anchor = Anchor.Top;
        content.Pivot = new Vector2(0.5f, 1);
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
            Content.Position = new Vector2(0, value);
        }
    }

    // Rows fade in and out at an edge that has more rows beyond it.
    protected override Bounds SolidBounds => Rectangle with
    {
        Top = Rectangle.Top - Math.Clamp(_offset, 0, SoftEdge),
        Bottom = Rectangle.Bottom + Math.Clamp(Longest - _offset, 0, SoftEdge),
    };

    private float Longest => Math.Max(0, Content.Height - Height);

    private bool IsFlicked => !_isTurned && MathF.Abs(_speed) > SlowestToCatch;

    private bool IsStoppedAgain =>
        !_isTurned && _stoppedFor < Touches.DoubleClickTime
        && Stage is { Touches: var touches } && Vector2.Distance(touches.Position, _stoppedAt) <= Touches.DoubleClickTolerance;

    /// <summary>Shows a child of the content at the beginning, or as near to it as there is content.</summary>
    public void ScrollTo(Node child)
    {
        // Children get their places when somebody asks for them.
        _ = child.Matrix;
        float at = Content.Rectangle.Top - child.SlotCenter.Y - child.Height / 2;
        (Offset, _speed) = (Math.Clamp(at, 0, Longest), 0);
    }

    // After a flick, a press only stops the list, and so does the second half of a double click. After a turn of the wheel, a press is for
    // what is under the pointer.
    protected internal override bool CatchesPress => IsFlicked || IsStoppedAgain;

    protected internal override bool TakesDrag(Vector2 travel) =>
        Longest > 0 && MathF.Abs(travel.Y) > DragThreshold && MathF.Abs(travel.Y) > MathF.Abs(travel.X);

    protected internal override bool TakesWheel(float steps)
    {
        if (Longest <= 0)
        {
            return false;
        }

        _speed -= steps * RollPerWheelStep;
        _isTurned = true;
        return true;
    }

    protected internal override void Touched(in TouchEvent touch)
    {
        _isHeld = touch.Phase is TouchPhase.Pressed or TouchPhase.Moved;
        if (touch.Phase == TouchPhase.Pressed)
        {
            (_stoppedFor, _stoppedAt) = IsFlicked ? (0, touch.Position) : (_stoppedFor, _stoppedAt);
            _speed = 0;
        }
        else if (touch.Phase == TouchPhase.Moved)
        {
            float step = touch.Delta.Y * (IsBeyondEdge ? PullBeyondEdge : 1);
            Offset += step;
            _speed = MathHelper.Lerp(_speed, step / Math.Max(GameLoop.Current.RealDelta, 0.001f), 0.4f);

            // This frame doesn't count as rest, however long it takes.
            _restedFor = -GameLoop.Current.RealDelta;
        }
        else if (_restedFor > RestBeforeRelease)
        {
            _speed = 0;
        }

        _isTurned = false;
    }

    protected override void Update()
    {
        _restedFor += GameLoop.Current.RealDelta;
        _stoppedFor += GameLoop.Current.RealDelta;
        if (!_isHeld)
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
            if (_isTurned && IsBeyondEdge)
            {
                // Only a finger pulls the list beyond its ends: while it springs back from there, the wheel seems dead.
                (Offset, _speed) = (Math.Clamp(_offset, 0, Longest), 0);
            }
        }
    }

    private void HideWhatIsOutOfSight()
    {
        var content = Content.Rectangle;
        foreach (var child in Content.Children)
        {
            float middle = content.Top - child.SlotCenter.Y;
            child.Visible = middle + child.Height > _offset && middle - child.Height < _offset + Height;
        }
    }
}
