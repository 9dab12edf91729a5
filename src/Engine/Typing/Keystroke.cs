namespace HoardQuest.Engine.Typing;

/// <summary>What a key does to a text.</summary>
public enum TypingKey
{
    /// <summary>It writes letters.</summary>
    Text,
    Left,
    Right,
    Home,
    End,
    Backspace,
    Delete,
    Enter,
    SelectAll,
    Copy,
    Cut,
    Paste,
}

/// <summary>One press of a key, or what an input method made of several.</summary>
public readonly record struct Keystroke(TypingKey Key, string Text = "");
