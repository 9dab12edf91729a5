using System.Runtime.InteropServices;

namespace HoardQuest.Engine.Desktop;

/// <summary>Asks the desktop which languages its user reads; .NET can't tell, since the game is built without culture data.</summary>
internal static class PreferredLanguages
{
    /// <summary>Codes such as "ru", the preferred one first; none if the desktop doesn't say.</summary>
    public static IReadOnlyList<string> Read()
    {
        nint locales = Sdl.GetPreferredLocales();
        if (locales == 0)
        {
            return [];
        }

        // Each entry is a language and a country, and one without a language ends the list.
        List<string> codes = [];
        while (Marshal.PtrToStringUTF8(Marshal.ReadIntPtr(locales, codes.Count * 2 * nint.Size)) is { } code)
        {
            codes.Add(code);
        }

        Sdl.Free(locales);
        return codes;
    }
}
