using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Text;

public enum TextAlign
{
    Center,
    Left,
    Right,
}

/// <summary>
/// Shows a text. One with a <see cref="TextKey"/> follows the player's language and may carry tags; in any other, tags show as plain
/// letters. Given a width, the text shrinks or breaks into lines to fit.
/// </summary>
public partial class Label : Node
{
    private readonly List<Letter> _letters = [];
    private TextLayout? _layout;
    private TextBox _box;
    private string? _text = "";
    private TextKey? _key;
    private object?[] _parameters = [];
    private FontStyle _font = new();
    private float? _fontSize;
    private TextAlign _align;
    private bool _wraps;
    private bool _isLaid;

    [Inject] private readonly FontStore? _fonts;
    [Inject(Optional = true)] private readonly ITextTable? _texts;

    public Label(string text = "") => Text = text;

    public Label(TextKey key, params object?[] parameters) => SetKey(key, parameters);

    /// <summary>Raised when a part of the text with a link tag is clicked. The argument is what the tag names.</summary>
    public event Action<string>? LinkClicked;

    /// <summary>The text, with its tags. In one that is set here, tags show as plain letters.</summary>
    public string Text
    {
        get => _text ??= string.Concat(_letters.Select(static letter => letter.Char));
        set
        {
            _key = null;
            if (_text != value)
            {
                Show(value, hasTags: false);
            }
        }
    }

    public TextKey? Key => _key;

    public FontStyle Font
    {
        get => _font;
        set
        {
            _font = value;
            LayoutChanged();
        }
    }

    /// <summary>The size of the font's style, unless another one is set.</summary>
    public float FontSize
    {
        get => _fontSize ?? _font.Size;
        set
        {
            _fontSize = value;
            LayoutChanged();
        }
    }

    /// <summary>The size that is left once the text was made to fit.</summary>
    public float FittedSize => Layout?.FontSize ?? FontSize;

    /// <summary>Takes the place of the style's colour.</summary>
    public Color? Color { get; set; }

    public TextAlign Align
    {
        get => _align;
        set
        {
            _align = value;
            _quadsAreDue = true;
        }
    }

    /// <summary>Letters that it is going to need; they are drawn with its first picture, and not when they first show.</summary>
    public string Alphabet
    {
        get;
        init
        {
            field = value;
            _letters.EnsureCapacity(value.Length);
        }
    } = "";

    /// <summary>Breaks lines at its width first and shrinks only then.</summary>
    public bool Wraps
    {
        get => _wraps;
        set
        {
            _wraps = value;
            LayoutChanged();
        }
    }

    /// <summary>Whether the text stands at the bottom of a box that is too high for it, instead of in the middle.</summary>
    public bool StandsBelow { get; init; }

    protected override Vector2 ContentSize => Layout?.Size ?? Vector2.Zero;

    private TextLayout? Layout
    {
        get
        {
            if (_fonts is null)
            {
                return _layout;
            }

            var given = GivenSize;
            TextBox box = new(Limit(given.X), Limit(given.Y), _wraps);
            if (!_isLaid || box != _box)
            {
                _layout ??= new TextLayout(_fonts);
                _layout.Lay(_letters, _font, FontSize, _box = box);
                _isLaid = _quadsAreDue = true;
            }

            return _layout;
        }
    }

    public void SetKey(TextKey key, params object?[] parameters)
    {
        (_key, _parameters) = (key, parameters);
        ShowKey();
    }

    /// <summary>Shows digits and the like without creating a string, for counters that run.</summary>
    public void SetText(ReadOnlySpan<char> text)
    {
        _key = null;
        if (Shows(text))
        {
            return;
        }

        _text = null;
        _letters.Clear();
        foreach (char letter in text)
        {
            _letters.Add(new Letter(letter, null, null));
        }

        GroupDigits();
        LayoutChanged();
    }

    protected internal override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick && LinkAt(FromWindow(touch.Position)) is { } link)
        {
            LinkClicked?.Invoke(link);
        }
    }

    protected override void Created()
    {
        if (_texts is not null)
        {
            _texts.Changed += FollowLanguage;
            FollowLanguage();
        }

        LayoutChanged();
    }

    protected override void Destroyed() => _texts?.Changed -= FollowLanguage;

    private static float Limit(float given) => float.IsNaN(given) ? float.PositiveInfinity : given;

    private void FollowLanguage()
    {
        ShowKey();
        GroupDigits();
        LayoutChanged();
    }

    private void ShowKey()
    {
        if (_key is { } key)
        {
            Show(TextTemplate.Fill(_texts?.Get(key.Key) ?? key.Key, _parameters), hasTags: true);
        }
    }

    private void Show(string text, bool hasTags)
    {
        _text = text;
        _letters.Clear();
        MarkupReader.Read(hasTags ? text : MarkupReader.Escape(text), _letters);
        TakesTouch |= _letters.Exists(letter => letter.Link is not null);
        GroupDigits();
        LayoutChanged();
    }

    // The game writes 1,234,567 and 1.2M everywhere; here the number gets the signs that the player's language has for it.
    private void GroupDigits()
    {
        WriteFractions();
        char sign = _texts?.DigitGroupSign ?? Grouping.Comma;
        for (int i = 1; i < _letters.Count - 3; i++)
        {
            if (Grouping.IsSign(_letters[i].Char) && Grouping.Separates(_letters, i))
            {
                _letters[i] = _letters[i] with { Char = sign };
            }
        }
    }

    private void WriteFractions()
    {
        char sign = _texts?.DecimalSign ?? Grouping.Point;
        for (int i = 1; i < _letters.Count - 2; i++)
        {
            if (Grouping.IsDecimalSign(_letters[i].Char) && Grouping.ShortensAfter(_letters, i))
            {
                _letters[i] = _letters[i] with { Char = sign };
            }
        }
    }

    private bool Shows(ReadOnlySpan<char> text)
    {
        if (text.Length != _letters.Count)
        {
            return false;
        }

        for (int i = 0; i < text.Length; i++)
        {
            if (_letters[i].Char != text[i]
                && !(text[i] == Grouping.Comma && Grouping.IsSign(_letters[i].Char))
                && !(text[i] == Grouping.Point && Grouping.IsDecimalSign(_letters[i].Char)))
            {
                return false;
            }
        }

        return true;
    }

    private void LayoutChanged()
    {
        _isLaid = false;
        SizeChanged();
    }
}
