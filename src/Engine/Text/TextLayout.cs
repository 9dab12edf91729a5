using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Text;

/// <summary>The room for a text, and how the text is made to fit.</summary>
/// <param name="Width">The room from side to side, in units; infinite if a line may have any length.</param>
/// <param name="Height">The room from top to bottom, in units.</param>
/// <param name="Wraps">Whether the text breaks into lines first and shrinks only then.</param>
internal readonly record struct TextBox(float Width, float Height, bool Wraps);

/// <summary>Breaks a text into lines and finds the size at which it fits.</summary>
internal sealed class TextLayout(FontStore fonts)
{
    /// <summary>A text that doesn't wrap shrinks to this share of its size before it breaks into lines after all.</summary>
    private const float Shrinks = 0.7f;
    private const float ShrinkStep = 0.05f;
    private const float SmallestShare = 0.4f;
    private const int BalanceSteps = 6;

    private readonly List<Line> _lines = [];
    private List<Letter> _letters = [];
    private FontStyle _style = null!;
    private FontFace _face = null!;

    /// <summary>The size of the em in units, after shrinking.</summary>
    public float FontSize { get; private set; }

    public Vector2 Size { get; private set; }

    public IReadOnlyList<Line> Lines => _lines;

    public void Lay(List<Letter> letters, FontStyle style, float size, in TextBox box)
    {
        (_letters, _style, _face) = (letters, style, fonts.Face(style.Family));
        float share = box.Wraps ? FitWrapped(size, box) : FitLine(size, box);
        FontSize = size * share;
        float width = 0;
        foreach (var line in _lines)
        {
            width = Math.Max(width, line.Width);
        }

        Size = new Vector2(width * FontSize, _lines.Count * style.LineHeight * FontSize);
    }

    public char CharAt(int index) => _style.Capitals ? char.ToUpperInvariant(_letters[index].Char) : _letters[index].Char;

    /// <summary>How far the pen moves from the letter before to this one, in ems.</summary>
    public float Step(int index, int lineStart) =>
        index == lineStart ? 0 : _face.Advance(CharAt(index - 1)) + _face.Kerning(CharAt(index - 1), CharAt(index));

    private float FitLine(float size, in TextBox box)
    {
        float width = Break(float.PositiveInfinity) * size;
        if (width <= box.Width)
        {
            return 1;
        }

        float share = box.Width / width;
        if (share >= Shrinks || _letters.TrueForAll(letter => letter.Char != ' '))
        {
            return Math.Max(share, 0.05f);
        }

        return FitWrapped(size * Shrinks, box) * Shrinks;
    }

    private float FitWrapped(float size, in TextBox box)
    {
        float share = 1;
        while (true)
        {
            float limit = box.Width / (size * share);
            bool breaksWords = Break(limit) > limit * 1.001f;
            bool fits = (!breaksWords || Break(limit, breaksWords: true) <= limit * 1.001f)
                && _lines.Count * _style.LineHeight * size * share <= box.Height * 1.001f;
            if (fits)
            {
                Balance(limit, breaksWords);
            }

            if (fits || share - ShrinkStep < SmallestShare)
            {
                return share;
            }

            share -= ShrinkStep;
        }
    }

    // Finds the narrowest width that takes no further line, so that no word stands alone at the end.
    private void Balance(float limit, bool breaksWords)
    {
        int lines = _lines.Count;
        if (lines == 1 || float.IsInfinity(limit))
        {
            return;
        }

        // Little words stay with the next one where that takes no further line.
        bool keepsLittleWords = Break(limit, breaksWords, keepsLittleWords: true) <= limit && _lines.Count == lines;
        float tooNarrow = limit / 2;
        for (int i = 0; i < BalanceSteps; i++)
        {
            float middle = (tooNarrow + limit) / 2;
            if (Break(middle, breaksWords, keepsLittleWords) > middle || _lines.Count > lines)
            {
                tooNarrow = middle;
            }
            else
            {
                limit = middle;
            }
        }

        Break(limit, breaksWords, keepsLittleWords);
    }

    /// <summary>Breaks the text into lines at its blanks, and returns the width of the widest line in ems.</summary>
    /// <param name="limit">How wide a line may be, in ems. A single word may still be wider.</param>
    /// <param name="breaksWords">A word that is too wide for a line breaks at its hyphen.</param>
    /// <param name="keepsLittleWords">Little words stay with the next one.</param>
    private float Break(float limit, bool breaksWords = false, bool keepsLittleWords = false)
    {
        _lines.Clear();
        float widest = 0, pen = 0, penAtBlank = 0;
        int start = 0, blank = -1, hyphen = -1;
        for (int i = 0; i <= _letters.Count; i++)
        {
            if (i == _letters.Count || _letters[i].Char == '\n')
            {
                widest = Math.Max(widest, Add(start, i));
                (start, pen, blank, hyphen) = (i + 1, 0, -1, -1);
                continue;
            }

            pen += Step(i, start);
            if (_letters[i].Char == ' ' && !IsDash(i + 1) && !(keepsLittleWords && LeansOnNext(start, i)))
            {
                (blank, penAtBlank) = (i, pen);
            }
            else if (pen + _face.Advance(CharAt(i)) > limit && blank > start)
            {
                widest = Math.Max(widest, Add(start, blank));
                (start, pen, blank) = (blank + 1, pen - penAtBlank - _face.Advance(' '), -1);
            }
            else if (pen + _face.Advance(CharAt(i)) > limit && breaksWords && hyphen >= start)
            {
                // Goes on with the letter behind the hyphen, which begins the next line.
                widest = Math.Max(widest, Add(start, hyphen + 1));
                (start, pen, i) = (hyphen + 1, 0, hyphen);
            }

            if (_letters[i].Char == '-' && i > start && i + 1 < _letters.Count && char.IsLetter(_letters[i + 1].Char))
            {
                hyphen = i;
            }
        }

        return widest;
    }

    // No line begins with a dash.
    private bool IsDash(int place) => place < _letters.Count && _letters[place].Char == '\u2014';

    // Russian reads badly when a little word ends the line and what it belongs to begins the next.
    private bool LeansOnNext(int lineStart, int blank)
    {
        int start = blank;
        while (start > lineStart && char.IsLetter(_letters[start - 1].Char))
        {
            start--;
        }

        int length = blank - start;
        if (length is 0 or > 2)
        {
            return false;
        }

        ReadOnlySpan<char> word = [char.ToLowerInvariant(_letters[start].Char), _letters[blank - 1].Char];
        return word[..length] is "а" or "в" or "и" or "к" or "о" or "с" or "у"
            or "во" or "до" or "за" or "из" or "ко" or "на" or "не" or "ни" or "но" or "об" or "от" or "по" or "со";
    }

    private float Add(int start, int end)
    {
        float width = 0;
        for (int i = start; i < end; i++)
        {
            width += Step(i, start);
        }

        if (end > start)
        {
            width += _face.Advance(CharAt(end - 1));
        }

        _lines.Add(new Line(start, end, width));
        return width;
    }

    /// <summary>The letters from Start to just before End, and their width in ems.</summary>
    internal readonly record struct Line(int Start, int End, float Width);
}
