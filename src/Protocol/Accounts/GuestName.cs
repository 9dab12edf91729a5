using System.Globalization;
using System.Text.RegularExpressions;

namespace HoardQuest.Protocol.Accounts;

/// <summary>The rules for a guest's name.</summary>
public static partial class GuestName
{
    /// <summary>The most characters that a name can have.</summary>
    public const int Longest = 16;

    private const string Unnamed = "Guest";
    private const string UnnamedInRussian = "Гость";

    /// <summary>The name of a guest who hasn't chosen one yet. Some screens show no more than eight letters of it.</summary>
    public static string Of(int number, string language) =>
        string.Create(CultureInfo.InvariantCulture, $"{(language == "ru-ru" ? UnnamedInRussian : Unnamed)}{number:000}");

    public static bool IsAllowed(string name) => name.Length <= Longest && Letters().IsMatch(name);

    /// <summary>Replaces «ё», which names can't contain, so that a player called Алёна isn't refused.</summary>
    public static string Spell(string name) => name.Replace('ё', 'е').Replace('Ё', 'Е');

    [GeneratedRegex(@"\A[a-zA-ZА-Яа-я0-9]+\z")]
    private static partial Regex Letters();
}
