namespace HoardQuest.Engine.Desktop;

/// <summary>Tells the player something when the game's own window can't.</summary>
internal static class Notice
{
    private const uint IsError = 0x10;

    /// <summary>Writes the text to the terminal and, on a desktop, shows it in a message box until the player closes that.</summary>
    public static void Show(string title, string text)
    {
        Console.Error.WriteLine($"{title}: {text}");
        _ = Sdl.ShowSimpleMessageBox(IsError, title, text, 0);
    }
}
