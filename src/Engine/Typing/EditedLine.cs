using System.Text;

namespace HoardQuest.Engine.Typing;

/// <summary>A line that is being written: its letters and the caret.</summary>
internal sealed class EditedLine
{
    private readonly StringBuilder _letters = new();

    public int MaxLength { get; set; } = int.MaxValue;

    public int Caret { get; private set; }

    /// <summary>All of it is marked: the next letter takes its place.</summary>
    public bool IsSelected { get; private set; }

    public string Text => _letters.ToString();

    public void Replace(string text)
    {
        Clear();
        Write(text);
    }

    public void Select() => IsSelected = _letters.Length > 0;

    /// <summary>Writes at the caret, as far as there is room. Leaves out most emojis, which the game's fonts can't show.</summary>
    public void Write(string text)
    {
        if (IsSelected)
        {
            Clear();
        }

        foreach (char letter in text)
        {
            if (_letters.Length < MaxLength && !char.IsControl(letter) && !char.IsSurrogate(letter))
            {
                _letters.Insert(Caret++, letter);
            }
        }
    }

    public void MoveTo(int caret) => (Caret, IsSelected) = (Math.Clamp(caret, 0, _letters.Length), false);

    /// <summary>Deletes what is marked, otherwise the letter before or behind the caret, if there is one.</summary>
    public void Delete(bool before)
    {
        if (IsSelected)
        {
            Clear();
            return;
        }

        int at = before ? Caret - 1 : Caret;
        if (at < 0 || at >= _letters.Length)
        {
            return;
        }

        _letters.Remove(at, 1);
        Caret = at;
    }

    private void Clear()
    {
        _letters.Clear();
        (Caret, IsSelected) = (0, false);
    }
}
