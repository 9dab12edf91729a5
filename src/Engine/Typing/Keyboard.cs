using HoardQuest.Engine.Touch;

namespace HoardQuest.Engine.Typing;

/// <summary>Gives what the player types to the one node that has the focus. A press elsewhere ends the focus.</summary>
public sealed class Keyboard(Touches touches)
{
    private readonly Queue<Keystroke> _strokes = new();
    private ITypist? _focus;

    /// <summary>The node that gets what the player types; null if none does.</summary>
    public ITypist? Focus
    {
        get => _focus;
        set
        {
            if (_focus == value)
            {
                return;
            }

            var before = _focus;
            _focus = value;
            before?.FocusChanged(false);
            value?.FocusChanged(true);
        }
    }

    public void Type(string text) => Add(new Keystroke(TypingKey.Text, text));

    public void Press(TypingKey key) => Add(new Keystroke(key));

    public void Add(in Keystroke stroke) => _strokes.Enqueue(stroke);

    internal void Read()
    {
        if (touches.Left.Pressed && !touches.IsEcho && touches.Target != _focus)
        {
            Focus = null;
        }

        while (_strokes.TryDequeue(out var stroke))
        {
            _focus?.Typed(stroke);
        }
    }
}

/// <summary>Something to write in.</summary>
public interface ITypist
{
    void Typed(in Keystroke stroke);

    void FocusChanged(bool hasFocus);
}
