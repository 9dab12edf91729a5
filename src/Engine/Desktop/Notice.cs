using HoardQuest.Engine.Storage;

namespace HoardQuest.Engine.Desktop;

/// <summary>Tells the player something when the game's own window can't.</summary>
public static class Notice
{
    private const uint IsError = 0x10;

    /// <summary>Says that files of the game itself are missing or damaged, as after an update that was broken off.</summary>
    public static void ShowDamage(string title, Exception problem)
    {
        Terminal.Write(problem.ToString());
        try
        {
            Show(
                title,
                "Some of the game's files are missing or damaged. Please install it again.",
                "Часть файлов пропала или повреждена. Установи игру заново.");
        }
        catch (TypeInitializationException noBox)
        {
            // The library that shows the box is itself missing, or made for a newer Linux. The system says which.
            Terminal.Write($"{title} can't start. {noBox.InnerException?.Message}");
        }
    }

    /// <summary>Writes the text to the terminal and, on a desktop, shows it in a message box until the player closes that.</summary>
    internal static void Show(string title, string english, string russian)
    {
        bool isRussian = PreferredLanguages.Read().FirstOrDefault(static language => language is "ru" or "en") == "ru";

        // The English text follows the Russian one, which stays empty on a Linux without the fonts or the locale for Cyrillic.
        string text = isRussian ? $"{russian}\n\n{english}" : english;
        Terminal.Write($"{title}: {text}");
        _ = Sdl.ShowSimpleMessageBox(IsError, title, text, 0);
    }
}
