using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tutorials;

/// <summary>
/// Stands above the dimmed screen exactly where a real control is, looks and moves like it, and hides it meanwhile.
/// What a finger on the copy does is for the page to say.
/// </summary>
public sealed class ControlCopy : Mirror
{
    private const float PressedScale = 0.94f;
    private const float PressTime = 0.06f;
    private const float ReleaseTime = 0.16f;

    private readonly bool _wasVisible;
    private readonly Action? _clicked;
    private float _press = 1;
    private Motion? _motion;

    public ControlCopy(Node control, Action? clicked = null)
        : base(control)
    {
        _wasVisible = control.Visible;
        _clicked = clicked;
        Pressed += _ => PressTo(PressedScale, PressTime, Ease.QuadOut);
        Released += OnReleased;
    }

    protected override void Created()
    {
        Source.Visible = false;
        Follow();
    }

    protected override void LateUpdate() => Follow();

    protected override void Destroyed() => Source.Visible = _wasVisible;

    // Like a button, it is clicked wherever on it the finger comes up.
    private void OnReleased(TouchEvent touch)
    {
        PressTo(1, ReleaseTime, Ease.BackOut);
        if (touch.Phase == TouchPhase.Released && IsUnder(touch.Position))
        {
            _clicked?.Invoke();
        }
    }

    private void PressTo(float scale, float seconds, Ease ease)
    {
        _motion?.Kill();
        _motion = Motions.To(_press, scale, seconds, press => _press = press).SetEase(ease).OwnedBy(this).SetRealTime();
    }

    // The control may pulse, swing or arrive together with its screen.
    private void Follow()
    {
        if (!Source.Exists)
        {
            Enabled = false;
            return;
        }

        var pivot = Source.ToWindow(Vector2.Zero);
        Vector2 right = Source.ToWindow(Vector2.UnitX) - pivot, up = Source.ToWindow(Vector2.UnitY) - pivot;
        (Pivot, Size) = (Source.Pivot, Source.Size);
        Stretching = new Vector2(right.Length(), up.Length()) * _press;
        Rotation = MathHelper.ToDegrees(MathF.Atan2(right.Y, right.X));
        Position = PositionAt(pivot);
    }
}
