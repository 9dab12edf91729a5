using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Engine.Widgets;

/// <summary>A frame that fills from the left. A marker can ride on the end of the filling.</summary>
public class Bar : Node
{
    private readonly Picture _fill;
    private readonly Node? _marker;
    private float _value;
    private Motion.Motion? _motion;

    /// <param name="frame">The empty bar.</param>
    /// <param name="fill">What fills it.</param>
    /// <param name="marker">What rides on the end of the filling.</param>
    /// <param name="unit">The scale of the pictures' margins; 1 is as they were drawn.</param>
    /// <param name="inset">From the frame's edge to the filling, in pixels of the frame's picture.</param>
    public Bar(PictureId frame, PictureId fill, Node? marker = null, float unit = 1, float inset = 18)
    {
        _marker = marker;
        _fill = new Picture(fill) { Anchor = Anchor.Stretch, Width = -2 * inset * unit, Height = -2 * inset * unit, Unit = unit };
        Children = [new Picture(frame) { Anchor = Anchor.Stretch, Unit = unit }, _fill];
        if (marker is not null)
        {
            Add(new Node { Anchor = Anchor.Stretch, Width = -2 * inset * unit, Children = [marker] });
        }

        Value = 0;
    }

    /// <summary>From 0 to 1.</summary>
    public float Value
    {
        get => _value;
        set
        {
            _value = Math.Clamp(value, 0, 1);
            _fill.Fill = _value;
            _marker?.Anchor = Anchor.At(_value, 0.5f);
        }
    }

    /// <summary>Fills up to a value in some seconds. A lower value is there at once.</summary>
    public void Glide(float value, float seconds)
    {
        _motion?.Kill();
        _motion = Motions.To(Math.Min(_value, value), value, seconds, now => Value = now).SetEase(Ease.CubicOut).OwnedBy(this);
    }
}
