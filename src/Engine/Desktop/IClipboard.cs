namespace HoardQuest.Engine.Desktop;

/// <summary>Where the player can paste from.</summary>
public interface IClipboard
{
    /// <summary>Tells whether the text can be pasted now.</summary>
    bool Copy(string text);
}
