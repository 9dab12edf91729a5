namespace HoardQuest.Engine.Desktop;

/// <summary>What the player copies here or elsewhere, to paste it elsewhere or here.</summary>
public interface IClipboard
{
    /// <summary>Tells whether the text can be pasted now.</summary>
    bool Copy(string text);

    /// <summary>The text that was copied last, or an empty one.</summary>
    string Paste();
}
