/*
 * Three quick taps on a caption pop up a field with an id and a button that copies it. OnClickUid
 * counts the taps and calls Show; a press on the touch listener, which is enabled only while the
 * field is up, calls Hide, and that ends in Reset. These three share one flag and one tween, and
 * each kills the running tween before it changes the scale. The id itself has to be set from
 * outside.
 */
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

/// <summary>A small caption that shows the player's id when it is tapped three times, to be copied for the support.</summary>
public sealed class UidView : Node
{
    private const float LongestPause = 0.3f;
    private const int ExtraTaps = 2;
    private const float ShowTime = 0.45f;
    private const float HideTime = 0.3f;

    private readonly TouchArea _touchListener = new() { Anchor = Anchor.Stretch, TouchMargin = 2 * Stage.Height };
    private readonly Label _label = new(Texts.SettingsNumberLabel)
    {
        Font = Fonts.Caption with { HasOutline = false, Color = Inks.Paper }, Width = 330, Height = 44,
    };

    private readonly Label _uid = new() { Font = Fonts.Heading, Anchor = Anchor.Left, X = 326, Width = 572, Height = 60 };
    private readonly Picture _uidView = new(Pictures.UiField) { Width = 900, Height = 132, Y = 112 };
    [Inject] private readonly IClipboard _clipboard = null!;
    /// <summary>
    /// Minus infinity makes the pause before the first tap endless, so that tap starts the count at
    /// 0.
    /// </summary>
    private double _timestamp = double.NegativeInfinity;
    private int _clickCounter;
    private bool _uidIsVisible;
    private Tween? _tween;

    public UidView()
    {
        (Width, Height) = (400, 76);
        var caption = new TouchArea
        {
            Anchor = Anchor.Stretch, TouchMargin = 4,
            Children = [new Picture(Pictures.UiField) { Anchor = Anchor.Stretch, Unit = 0.6f }, _label],
        };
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
        Children = [caption, _touchListener, _uidView];
    }

    public string UId
    {
        get => _uid.Text;
        set => _uid.Text = value;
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
        // The node starts out disabled and nothing in this class enables it, so its user has to.
        Enabled = false;
    }

    private void OnClickUid()
    {
        double now = GameLoop.Current.GameTime.Seconds;
        // The first tap counts as 0: taps at 1.0, 1.2 and 1.4 seconds give 0, 1 and 2, and the
        // third shows the id. A longer pause starts over.
        _clickCounter = now - _timestamp <= LongestPause ? _clickCounter + 1 : 0;
        _timestamp = now;
        if (_clickCounter >= ExtraTaps)
        {
            Show();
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
        // The flag stays true until Reset, so Show does nothing while the field is still
        // shrinking.
        if (!_uidIsVisible)
        {
            return;
        }

        _tween?.Kill();
        // A field caught at half its size takes 0.15 seconds to go; below a third of full size it
        // would take under 0.1, and is reset at once.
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
            // This caption stays until Reset puts the usual one back.
            _label.SetKey(Texts.MenuCopiedLabel);
        }
    }
}
