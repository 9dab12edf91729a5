using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Widgets;

/// <summary>Something to press: its face sinks under the finger, and a release over it is a click.</summary>
public class Button : Node
{
    private const float PressedScale = 0.94f;
    private const float ReleasedScale = 1.04f;
    private const float PressTime = 0.06f;
    private const float ReleaseTime = 0.16f;

    // From the frame to the caption, in pixels of the picture; the letters' outline takes some of it.
    private const float PaddingX = 34;
    private const float PaddingY = 12;

    private ButtonStyle _style;
    private readonly Node _body;
    private readonly Picture _picture;
    [Inject(Optional = true)] private readonly IClickSound? _sound;
    private Motion.Motion? _motion;
    private bool _isInteractable = true;
    private bool _looksDisabled;

    public Button(ButtonStyle style, params Node[] face)
    {
        _style = style;
        TakesTouch = true;
        (Width, Height) = (style.Width, style.Height);
        Face = new Node { Anchor = Anchor.Stretch, Y = style.FaceIsHigher * style.Unit, Children = face };
        _picture = new Picture(style.Normal) { Anchor = Anchor.Stretch, Unit = style.Unit };
        _body = new Node { Anchor = Anchor.Stretch, Children = [_picture, Face] };
        Children = [_body];
    }

    public Button(ButtonStyle style, TextKey caption, params object?[] parameters)
        : this(style, new Label(caption, parameters)) => Fit();

    public Button(ButtonStyle style, string caption)
        : this(style, new Label(caption)) => Fit();

    /// <summary>Raised by a click or by a call of <see cref="Click"/>.</summary>
    public event Action? Clicked;

    /// <summary>Raised when the finger comes down on the button.</summary>
    public event Action? PointerDown;

    /// <summary>Raised when the press on the button ends, wherever the finger is by then.</summary>
    public event Action? PointerUp;

    /// <summary>Adds a handler to <see cref="Clicked"/>, for use in object initialisers.</summary>
    public Action? Pressed
    {
        init => Clicked += value;
    }

    /// <summary>What lies on the button and sinks with it.</summary>
    public Node Face { get; }

    /// <summary>The caption, if the button was made with one.</summary>
    public Label? Caption => Face.Find<Label>();

    public bool IsDown { get; private set; }

    /// <summary>What it looks and sounds like. Its size stays.</summary>
    public ButtonStyle Look
    {
        get => _style;
        set
        {
            _style = value;
            ShowState();
        }
    }

    /// <summary>Off, it looks disabled and nothing happens.</summary>
    public bool Interactable
    {
        get => _isInteractable;
        set
        {
            _isInteractable = value;
            ShowState();
        }
    }

    /// <summary>Looks disabled and can be pressed all the same, to say why.</summary>
    public bool LooksDisabled
    {
        get => _looksDisabled;
        set
        {
            _looksDisabled = value;
            ShowState();
        }
    }

    protected internal override bool AnswersTouch => _isInteractable;

    protected override Vector2 ContentSize => _picture.Size;

    // A picture that stands out beyond the frame, such as a tool, belongs to the button for whoever presses it.
    protected override bool Covers(Vector2 point) =>
        base.Covers(point) || Children.Concat(Face.Children).Any(part => part is Picture { IsOn: true } && AreaOf(part).Contains(point));

    /// <summary>Clicks the button as the player would.</summary>
    public void Click()
    {
        if (!_isInteractable)
        {
            return;
        }

        if (_style.Sound is { } sound)
        {
            _sound?.Click(sound);
        }

        Clicked?.Invoke();
    }

    protected internal override void Touched(in TouchEvent touch)
    {
        if (touch.Phase == TouchPhase.Pressed && _isInteractable)
        {
            Press();
        }
        else if (touch.Phase is TouchPhase.Released or TouchPhase.Cancelled && IsDown)
        {
            // Under a finger that rests, the button itself may have moved on.
            bool isClick = touch.IsClick || (touch.Phase == TouchPhase.Released && IsUnder(touch.Position));
            Release();
            if (isClick)
            {
                Click();
            }
        }
    }

    protected override void Switched(bool on)
    {
        if (!on && IsDown)
        {
            Release();
        }
    }

    private Bounds AreaOf(Node part)
    {
        var (left, bottom, right, top) = part.Rectangle;
        Vector2 from = FromWindow(part.ToWindow(new(left, bottom))), to = FromWindow(part.ToWindow(new(right, top)));
        return new Bounds(from.X, from.Y, to.X, to.Y);
    }

    private void Fit()
    {
        var caption = Caption!;
        caption.Font = _style.Font;
        caption.Anchor = Anchor.Stretch;
        (caption.Width, caption.Height) = (-2 * PaddingX * _style.Unit, -2 * PaddingY * _style.Unit);
    }

    private void Press()
    {
        IsDown = true;
        ShowState();
        _motion?.Kill();
        _motion = Motions.To(_body.Scale, PressedScale, PressTime, scale => _body.Scale = scale).OwnedBy(this).SetRealTime();
        PointerDown?.Invoke();
    }

    private void Release()
    {
        IsDown = false;
        ShowState();
        _motion?.Kill();
        if (Exists)
        {
            _motion = Motions.Sequence()
                .Append(Motions.To(PressedScale, ReleasedScale, ReleaseTime / 2, scale => _body.Scale = scale))
                .Append(Motions.To(ReleasedScale, 1, ReleaseTime / 2, scale => _body.Scale = scale))
                .OwnedBy(this).SetRealTime();
        }

        PointerUp?.Invoke();
    }

    private void ShowState()
    {
        _picture.Id = !_isInteractable || _looksDisabled ? _style.Disabled : IsDown ? _style.Pressed : _style.Normal;
        Face.Y = (_style.FaceIsHigher - (IsDown ? _style.Sinks : 0)) * _style.Unit;
    }
}
