using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>The player's id, to be copied for the support. Tapped three times it comes up large.</summary>
public sealed class UidView : Node
{
    private const float LongestPause = 0.3f;
    private const int ExtraTaps = 2;

    // Long numbers are read out in groups, two in a line.
    private const int GroupLength = 7;

    private const float ShowTime = 0.45f;
    private const float HideTime = 0.3f;

    private readonly TouchArea _touchListener = new() { Anchor = Anchor.Stretch, TouchMargin = 2 * Stage.Height };
    private readonly Label _label = new(Texts.SettingsNumberLabel) { Font = Fonts.Caption, Align = TextAlign.Left, Place = (12, 0, 516, 46) };
    private readonly Label _number = new() { Font = Fonts.Heading with { Size = 42 }, Place = (26, 56, 388, 106) };
    private readonly Label _uid = new() { Font = Fonts.Heading with { Size = 60 }, Anchor = Anchor.Left, X = 312, Width = 560, Height = 140 };
    private readonly Picture _uidView = new(Pictures.UiField) { Width = 900, Height = 190, Y = 200 };
    [Inject] private readonly IClipboard _clipboard = null!;
    private string _id = "";
    private double _timestamp = double.NegativeInfinity;
    private int _clickCounter;
    private bool _uidIsVisible;
    private Tween? _tween;

    public UidView()
    {
        (Width, Height) = (540, 176);
        TouchArea caption = new() { Anchor = Anchor.Stretch, Children = [new Picture(Pictures.UiField) { Place = (0, 48, 540, 122), Unit = 0.7f }, _label, _number] };
        caption.Clicked += OnClickUid;
        _touchListener.Pressed += _ => Hide();
        _uidView.Children =
        [
            _uid,
            new Button(Buttons.Blue.Small(), Texts.SettingsCopy)
            {
                Anchor = Anchor.Right, X = -150, Width = 256, Height = 100, Pressed = OnCopyUid,
            },
        ];
        Children =
        [
            caption,
            _touchListener,
            _uidView,
            new Button(Buttons.Blue.Small(), new Picture(Pictures.IconCopy) { Anchor = Anchor.Center, Width = 56, Height = 56 }) { Place = (424, 52, 112, 114), Pressed = OnCopyUid },
        ];
    }

    public string UId
    {
        get => _id;
        set
        {
            _id = value;
            _uid.Text = _number.Text = string.Concat(value.Chunk(GroupLength).Select(static (group, i) => (i == 0 ? "" : i % 2 == 0 ? "\n" : " ") + new string(group)));
        }
    }

    /// <summary>Where the id comes up, from the middle of the caption.</summary>
    public Vector2 IdPosition
    {
        set => _uidView.Position = value;
    }

    public Color LabelColor
    {
        set => _label.Color = value;
    }

    /// <summary>Hides the id at once.</summary>
    public void Reset()
    {
        _tween?.Kill();
        _label.SetKey(Texts.SettingsNumberLabel);
        _uidView.Scale = 0;
        (_uidIsVisible, _uidView.Enabled, _touchListener.Enabled) = (false, false, false);
    }

    protected override void Created()
    {
        Reset();
        Enabled = false;
    }

    private void OnClickUid()
    {
        double now = GameLoop.Current.GameTime.Seconds;
        _clickCounter = now - _timestamp <= LongestPause ? _clickCounter + 1 : 0;
        _timestamp = now;
        if (_clickCounter >= ExtraTaps)
        {
            _label.SetKey(Texts.SettingsNumberLabel);
            Show();
        }
        else if (!_uidIsVisible)
        {
            _label.SetKey(Texts.SettingsNumberHint);
        }
    }

    /// <summary>Shows the id, as three taps do.</summary>
    public void Show()
    {
        if (_uidIsVisible)
        {
            return;
        }

        (_uidIsVisible, _uidView.Enabled, _touchListener.Enabled) = (true, true, true);
        _tween?.Kill();
        _tween = _uidView.ScaleTo(1, ShowTime, from: 0).SetEase(Ease.BackOut).OwnedBy(this);
    }

    // What has hardly appeared goes at once.
    private void Hide()
    {
        if (!_uidIsVisible)
        {
            return;
        }

        _tween?.Kill();
        float seconds = _uidView.Scale * HideTime;
        if (seconds < 0.1f)
        {
            Reset();
            return;
        }

        _tween = _uidView.ScaleTo(0, seconds)
            .SetEase(Ease.QuadIn).OwnedBy(this).OnComplete(Reset);
    }

    private void OnCopyUid()
    {
        if (_clipboard.Copy(UId))
        {
            _label.SetKey(Texts.MenuCopiedLabel);
        }
    }
}
