namespace HoardQuest.Engine.Desktop;

/// <summary>The desktop's clipboard; it needs the game's window to be open.</summary>
public sealed class Clipboard : IClipboard
{
    public bool Copy(string text) => Sdl.SetClipboardText(text) == 0;
}
