using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Tutorials;

/// <summary>The pathfinder and what she says, in a bubble that can have a button. The first of several lines is the heading.</summary>
public class MessageViewController : Node
{
    private const float TextWidth = 580;
    private const float Hop = 12;
    private const float HopTime = 0.12f;
    private const float RoomForPointer = 200;
    private const float LeastRoom = 30;
    private const float TopBar = 150;

    private static readonly Place InFrame = (66, 176, 300, 300);

    private readonly Picture _guide = new(Pictures.GuideHappy) { Place = GuidePlace(0) };
    private readonly Picture _ground = new(Pictures.MenuTile) { Place = InFrame, IsRound = true, Enabled = false };
    private readonly Picture _frame = new(Pictures.AvatarFrame) { Place = (54, 164, 324, 324), Enabled = false };
    private readonly Label _heading = new() { Font = Fonts.Heading, Width = TextWidth };
    private readonly Label _messageText = new() { Font = Fonts.Body, FontSize = 39, Width = TextWidth, Wraps = true };
    private readonly Button _okButton;
    [Inject(Optional = true)] private readonly ITextTable? _texts;
    private TextKey? _message;
    private Motion? _hop;

    public MessageViewController()
    {
        (Width, Height) = (1080, 620);
        _okButton = new Button(Buttons.Green.Small(), Texts.CommonOk)
        {
            Place = (700, 286, 280, 108),
            Enabled = false,
            Pressed = () => OnOk?.Invoke(),
        };
        Children =
        [
            new Picture(Pictures.UiBubbleLeft)
            {
                Place = (356, 0, 690, 390),
                Children = [Content = new Column { Y = 34, Spacing = 14, Children = [_heading, _messageText] }],
            },
            _ground,
            _guide,
            _frame,
            _okButton,
        ];
    }

    /// <summary>
    /// Called when the player presses the bubble's button. A page that no longer waits for that sets it to null: touches then pass through
    /// the message while it fades or is hidden.
    /// </summary>
    public Action? OnOk
    {
        get;
        set => Touchable = (field = value) is not null;
    }

    public TextKey? Message
    {
        get => _message;
        set
        {
            _message = value;
            ShowMessage();
        }
    }

    public TextAlign Align
    {
        get => _messageText.Align;
        set => (_heading.Align, _messageText.Align) = (value, value);
    }

    public bool EnableOkButton
    {
        get => _okButton.Enabled;
        set => _okButton.Enabled = value;
    }

    /// <summary>How far above her usual place the pathfinder stands.</summary>
    public float Rise { set => _guide.Place = GuidePlace(value); }

    /// <summary>Shows the pathfinder in a round frame. Without it, a screen that isn't dimmed shows that she ends at the waist.</summary>
    public bool IsFramed
    {
        set
        {
            _guide.IsRound = _ground.Enabled = _frame.Enabled = value;
            if (value)
            {
                _guide.Place = InFrame;
            }
        }
    }

    /// <summary>The pathfinder's picture, which shows her mood. She hops when it changes.</summary>
    public PictureId Mood
    {
        get => _guide.Id;
        set
        {
            if (_guide.Id == value)
            {
                return;
            }

            _guide.Id = value;
            _hop?.Complete();
            float ground = _guide.Y;
            _hop = Motions.To(0, Hop, HopTime, y => _guide.Y = ground + y).SetLoops(2, LoopKind.BackAndForth).OwnedBy(this);
        }
    }

    /// <summary>Shows only her face, where there is no room for all of her.</summary>
    public void ShowFace(PictureId face, Place place) => (_guide.Id, _guide.Place) = (face, place);

    /// <summary>What is written in the bubble, one below the other.</summary>
    protected Column Content { get; }

    /// <summary>Moves the message up or down so that it leaves a control free, and room to point at it.</summary>
    public void StandClearOf(Node control)
    {
        var view = Parent!;
        var (area, taken) = (view.Rectangle, view.BoundsOf(control));
        float above = area.Top - TopBar - taken.Top - Height, below = taken.Bottom - area.Bottom - Height;
        Y = above >= below
            ? taken.Top + Math.Clamp(above, LeastRoom, RoomForPointer) + Height / 2
            : taken.Bottom - Math.Clamp(below, LeastRoom, RoomForPointer) - Height / 2;
    }

    protected override void Created()
    {
        _texts?.Changed += ShowMessage;
        ShowMessage();
    }

    protected override void Destroyed()
    {
        OnOk = null;
        _texts?.Changed -= ShowMessage;
    }

    private static Place GuidePlace(float rise) => (-30, 200 - rise, 420, 420);

    private void ShowMessage()
    {
        string text = _message is { } message ? _texts?.Get(message.Key) ?? message.Key : "";
        int end = text.IndexOf('\n', StringComparison.Ordinal);
        _heading.Enabled = end > 0;
        _heading.Text = text[..Math.Max(end, 0)];
        _messageText.Text = text[(end + 1)..];
    }
}
