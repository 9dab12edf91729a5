namespace HoardQuest.Engine.Desktop;

/// <summary>Tells the player something when the game's own window can't.</summary>
internal static class Notice
{
    private const uint IsError = 0x10;

    /// <summary>Writes it to the terminal and, where the desktop has any, to a box that waits to be closed.</summary>
    public static void Show(string title, string text)
    {
        Console.Error.WriteLine($"{title}: {text}");
        _ = Sdl.ShowSimpleMessageBox(IsError, title, text, 0);
    }
}
