using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>A round button with its name below. It can carry a badge, pulse to be pressed, and be locked.</summary>
public class RoundButton : Node
{
    private const float CaptionWidth = 236;
    private const float IconShare = 0.63f;
    private const float LockedAlpha = 0.38f;
    private const float BadgeTime = 0.5f;
    private const float PulseTime = 0.55f;

    private static readonly Color LockedCaption = new(0xA9, 0x9B, 0xD0);

    private readonly RoundStyle _style;
    private readonly Picture _glow;
    private readonly Label _caption;
    private readonly Picture _lock;
    private readonly Picture _badge;
    private readonly Label _badgeText = new("")
    {
        Font = Fonts.Counter with { HasOutline = false }, FontSize = 40, Anchor = Anchor.Center, Y = 2,
    };

    private Motion? _badgeMotion;
    private Motion? _pulse;

    /// <param name="style">How it looks.</param>
    /// <param name="place">Its upper left corner.</param>
    /// <param name="caption">Its name, if it needs one.</param>
    /// <param name="icons">What it shows, round its middle.</param>
    public RoundButton(RoundStyle style, Vector2 place, TextKey? caption, params Node[] icons)
    {
        float size = style.Diameter;
        _style = style;
        Place = (place.X, place.Y, size, size);
        Icons = new Node { Anchor = Anchor.Stretch, Children = icons };
        Children =
        [
            _glow = new Picture(Pictures.SymbolGlow) { Anchor = Anchor.Center, Size = new Vector2(2 * size), Enabled = false },
            Button = new Button(style.Button, Icons) { Anchor = Anchor.Stretch },
            _caption = new Label("") { Font = style.Caption, Place = ((size - CaptionWidth) / 2, style.CaptionTop, CaptionWidth, 40) },
            _lock = new Picture(Pictures.IconLock) { Place = (size - 58, size - 74, 72, 72), Enabled = false },
            _badge = new Picture(Pictures.HudBadge) { Place = (size - 52, -12, 68, 68), Scale = 0, Children = [_badgeText] },
        ];
        if (caption is { } name)
        {
            _caption.SetKey(name);
        }
    }

    public RoundButton(RoundStyle style, Vector2 place, TextKey? caption, PictureId icon)
        : this(style, place, caption, Icon(icon, style))
    {
    }

    public Button Button { get; }

    /// <summary>What a click does, for composing.</summary>
    public Action? Pressed
    {
        init => Button.Clicked += value;
    }

    /// <summary>What it shows, round its middle.</summary>
    protected Node Icons { get; }

    /// <summary>How many things wait behind it, or "!"; null when there is nothing.</summary>
    public string? Badge
    {
        get;
        set
        {
            bool wasShown = field is not null;
            field = value;
            if (value is not null)
            {
                _badgeText.Text = value;
            }

            if (wasShown != value is not null)
            {
                _badgeMotion?.Kill();
                _badgeMotion = _badge.ScaleTo(wasShown ? 0 : 1, BadgeTime).SetEase(wasShown ? Ease.QuadOut : Ease.BackOut).OwnedBy(this);
            }
        }
    }

    /// <summary>Changes name and picture, for a button that leads somewhere else from now on.</summary>
    public void Show(TextKey caption, PictureId icon)
    {
        _caption.SetKey(caption);
        Icons.Find<Picture>()!.Id = icon;
    }

    /// <summary>Locks the button, and says in place of its name what unlocks it. It can still be pressed, to explain more.</summary>
    public void Lock(TextKey reason, params object?[] parameters)
    {
        (_lock.Enabled, Button.LooksDisabled, Icons.Alpha) = (true, true, LockedAlpha);
        _caption.Color = LockedCaption;
        _caption.SetKey(reason, parameters);
    }

    public bool IsLocked => _lock.Enabled;

    /// <summary>Gives the button a name, and unlocks it.</summary>
    protected void Unlock(TextKey caption)
    {
        (_lock.Enabled, Button.LooksDisabled, Icons.Alpha) = (false, false, 1);
        _caption.Color = null;
        _caption.SetKey(caption);
    }

    /// <summary>Makes the button stand out among its quiet neighbours, or ends that.</summary>
    public void Call(bool calls)
    {
        if (_glow.Enabled == calls)
        {
            return;
        }

        _glow.Enabled = calls;
        Button.Look = calls ? Buttons.Round with { Sound = _style.Button.Sound } : _style.Button;
        if (calls)
        {
            Play();
        }
        else
        {
            Stop();
        }
    }

    /// <summary>Draws the eye to it until it is told to stop. All such buttons pulse in step.</summary>
    public void Play()
    {
        const float Beat = 2 * PulseTime;
        _pulse ??= Button.ScaleTo(1.1f, PulseTime, from: 1).SetLoops(-1, LoopKind.BackAndForth)
            .SetDelay((float)(Beat - (GameLoop.Current.GameTime.Seconds % Beat))).OwnedBy(this);
    }

    public void Stop()
    {
        _pulse?.Kill();
        _pulse = null;
        Button.Scale = 1;
    }

    /// <summary>A picture as large as such a button shows it.</summary>
    protected static Picture Icon(PictureId picture, RoundStyle style) =>
        new(picture) { Anchor = Anchor.Center, Width = style.Diameter * IconShare, Height = style.Diameter * IconShare };
}
