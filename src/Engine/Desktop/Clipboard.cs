using System.Runtime.InteropServices;

namespace HoardQuest.Engine.Desktop;

/// <summary>The desktop's clipboard; it needs the game's window to be open.</summary>
public sealed class Clipboard : IClipboard
{
    public bool Copy(string text) => Sdl.SetClipboardText(text) == 0;

    public string Paste()
    {
        nint text = Sdl.GetClipboardText();
        try
        {
            return Marshal.PtrToStringUTF8(text) ?? "";
        }
        finally
        {
            Sdl.Free(text);
        }
    }
}
