using System.Text;

namespace HoardQuest.Engine.Typing;

/// <summary>A line under the pen: its letters, and the caret between two of them.</summary>
internal sealed class EditedLine
{
    private readonly StringBuilder _letters = new();

    public int MaxLength { get; set; } = int.MaxValue;

    public int Caret { get; private set; }

    public string Text => _letters.ToString();

    public void Replace(string text)
    {
        _letters.Clear();
        Caret = 0;
        Write(text);
    }

    /// <summary>Writes at the caret what the game's fonts can show, as far as there is room.</summary>
    public void Write(string text)
    {
        foreach (char letter in text)
        {
            if (_letters.Length < MaxLength && !char.IsControl(letter) && !char.IsSurrogate(letter))
            {
                _letters.Insert(Caret++, letter);
            }
        }
    }

    public void MoveTo(int caret) => Caret = Math.Clamp(caret, 0, _letters.Length);

    /// <summary>Deletes the letter before or behind the caret, if there is one.</summary>
    public void Delete(bool before)
    {
        int at = before ? Caret - 1 : Caret;
        if (at < 0 || at >= _letters.Length)
        {
            return;
        }

        _letters.Remove(at, 1);
        Caret = at;
    }
}
