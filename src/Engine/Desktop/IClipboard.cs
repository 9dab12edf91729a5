namespace HoardQuest.Engine.Desktop;

/// <summary>Text that the player copies and pastes, within the game or between it and other programs.</summary>
public interface IClipboard
{
    /// <summary>Copies the text; false if the desktop refuses it.</summary>
    bool Copy(string text);

    /// <summary>The text that was copied last, or an empty one.</summary>
    string Paste();
}
