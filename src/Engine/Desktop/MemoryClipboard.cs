namespace HoardQuest.Engine.Desktop;

/// <summary>A clipboard that no other program sees.</summary>
public sealed class MemoryClipboard : IClipboard
{
    public string? Text { get; private set; }

    public bool Copy(string text)
    {
        Text = text;
        return true;
    }

    public string Paste() => Text ?? "";
}
