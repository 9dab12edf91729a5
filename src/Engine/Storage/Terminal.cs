namespace HoardQuest.Engine.Storage;

/// <summary>Tells something to whoever has started the game from a terminal.</summary>
public static class Terminal
{
    public static void Write(string text)
    {
        try
        {
            Console.Error.WriteLine(text);
        }
        catch (IOException)
        {
            // Many desktops keep what programs say in a file, and its disk may be full.
        }
    }
}
