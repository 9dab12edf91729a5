using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Typing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Widgets;

/// <summary>A field to write one line in, such as a name. A press gives it the keyboard, a press elsewhere takes it away.</summary>
public class TextInput : Node, ITypist
{
    private const float CaretWidth = 4;
    private const float CaretShare = 1.1f;
    private const float BlinkTime = 1;
    private const float SelectionAlpha = 0.25f;

    private readonly PictureId _field;
    private readonly PictureId _activeField;
    private readonly EditedLine _line = new();
    private readonly Picture _picture;
    private readonly Node _opening;
    private readonly Label _label;
    private readonly ColorRect _caret = new(Color.Black) { Anchor = Anchor.Left, Width = CaretWidth, Visible = false };
    private readonly ColorRect _selection = new(Color.Black)
    {
        Anchor = Anchor.Left, Pivot = new Vector2(0, 0.5f), Alpha = SelectionAlpha, Visible = false,
    };
    [Inject] private readonly Keyboard _keyboard = null!;
    [Inject] private readonly IClipboard _clipboard = null!;
    [Inject] private readonly FontStore? _fonts;
    private string _text = "";
    private float _scroll;
    private float _blink;

    /// <param name="field">The field's picture while the player can't write in it.</param>
    /// <param name="activeField">The field while the player can write in it.</param>
    public TextInput(PictureId field, PictureId activeField)
    {
        (_field, _activeField) = (field, activeField);
        _picture = new Picture(field) { Anchor = Anchor.Stretch };
        _label = new Label { Anchor = Anchor.Left, Pivot = new Vector2(0, 0.5f) };
        _opening = new Node { Anchor = Anchor.Stretch, Clips = true, Children = [_selection, _label, _caret] };
        Children = [_picture, _opening];
        (Padding, Font, TakesTouch) = (36, _label.Font, true);
    }

    /// <summary>Raised when the text has changed, except by <see cref="Prefill"/>.</summary>
    public event Action<string>? Changed;

    /// <summary>Raised when the player presses Enter.</summary>
    public event Action<string>? Submitted;

    /// <summary>What stands in the field. Setting it raises <see cref="Changed"/>, unlike <see cref="Prefill"/>.</summary>
    public string Text
    {
        get => _text;
        set
        {
            _line.Replace(value);
            Show();
        }
    }

    /// <summary>How many letters there is room for.</summary>
    public int MaxLength
    {
        get => _line.MaxLength;
        init => _line.MaxLength = value;
    }

    public FontStyle Font
    {
        get => _label.Font;
        init
        {
            _label.Font = value;
            (_caret.Color, _selection.Color) = (value.Color, value.Color);
            _caret.Height = _selection.Height = value.Size * CaretShare;
        }
    }

    /// <summary>Where the line stands while it is shorter than the field.</summary>
    public TextAlign Align { get; init; }

    /// <summary>Units between the text and each side of the field.</summary>
    public float Padding
    {
        init => _opening.Width = -2 * value;
    }

    public bool HasFocus => _keyboard.Focus == this;

    protected override Vector2 ContentSize => _picture.Size;

    /// <summary>Puts a text into the field without raising <see cref="Changed"/>.</summary>
    public void Prefill(string text)
    {
        _line.Replace(text);
        _text = _line.Text;
        ShowLine();
    }

    /// <summary>Lets the player write at once.</summary>
    public void Focus() => _keyboard.Focus = this;

    /// <summary>Lets the player write at once, and in place of all that stands there.</summary>
    public void FocusOnAll()
    {
        Focus();
        _line.Select();
        ShowLine();
    }

    protected override void Created() => ShowLine();

    protected override void Switched(bool on)
    {
        if (!on && HasFocus)
        {
            _keyboard.Focus = null;
        }
    }

    protected override void Update()
    {
        if (HasFocus)
        {
            _blink = (_blink + GameLoop.Current.RealDelta) % BlinkTime;
            _caret.Visible = _blink < BlinkTime / 2;
        }
    }

    protected internal override void Touched(in TouchEvent touch)
    {
        if (touch.Phase == TouchPhase.Pressed)
        {
            Focus();
            _line.MoveTo(LetterAt(_label.FromWindow(touch.Position).X));
            ShowLine();
        }
    }

    void ITypist.FocusChanged(bool hasFocus)
    {
        _picture.Id = hasFocus ? _activeField : _field;
        _caret.Visible = hasFocus;
        _line.MoveTo(_line.Caret);
        ShowLine();
    }

    void ITypist.Typed(in Keystroke stroke)
    {
        switch (stroke.Key)
        {
            case TypingKey.Text:
                _line.Write(stroke.Text);
                break;
            case TypingKey.Paste:
                _line.Write(_clipboard.Paste());
                break;
            case TypingKey.SelectAll:
                _line.Select();
                break;
            case TypingKey.Copy:
                CopyAll();
                break;
            case TypingKey.Cut:
                CopyAll();
                _line.Replace("");
                break;
            case TypingKey.Backspace or TypingKey.Delete:
                _line.Delete(before: stroke.Key == TypingKey.Backspace);
                break;
            case TypingKey.Enter:
                Submitted?.Invoke(_text);
                return;
            default:
                MoveCaret(stroke.Key);
                break;
        }

        Show();
    }

    private void CopyAll()
    {
        if (_text.Length > 0)
        {
            _clipboard.Copy(_text);
        }
    }

    private void MoveCaret(TypingKey key) => _line.MoveTo(key switch
    {
        TypingKey.Left => _line.Caret - 1,
        TypingKey.Right => _line.Caret + 1,
        TypingKey.Home => 0,
        _ => _text.Length,
    });

    private void Show()
    {
        string before = _text;
        _text = _line.Text;
        ShowLine();
        if (_text != before)
        {
            Changed?.Invoke(_text);
        }
    }

    /// <summary>Places the line so that the caret is in sight.</summary>
    private void ShowLine()
    {
        _blink = 0;
        _label.Text = _text;
        float room = _opening.Width - CaretWidth, length = WidthOf(_text.Length), pen = WidthOf(_line.Caret);
        _scroll = Math.Clamp(_scroll, Math.Max(0, pen - room), Math.Max(0, Math.Min(pen, length - room)));
        float spare = Math.Max(0, room - length);
        _label.X = (Align == TextAlign.Left ? 0 : Align == TextAlign.Right ? spare : spare / 2) - _scroll;
        _caret.X = _label.X + pen + CaretWidth / 2;
        (_selection.Visible, _selection.X, _selection.Width) = (_line.IsSelected, _label.X, length);
    }

    private float WidthOf(int letters) => (_fonts?.Measure(_text.AsSpan(0, letters), Font.Family) ?? 0) * Font.Size;

    private int LetterAt(float x)
    {
        int letter = 0;
        while (letter < _text.Length && (WidthOf(letter) + WidthOf(letter + 1)) / 2 < x)
        {
            letter++;
        }

        return letter;
    }
}
