using System.Globalization;
using System.Text.RegularExpressions;

namespace HoardQuest.Protocol.Accounts;

/// <summary>What a guest may call himself.</summary>
public static partial class GuestName
{
    /// <summary>How many letters others have room for.</summary>
    public const int Longest = 16;

    private const string Unnamed = "Guest";
    private const string UnnamedInRussian = "Гость";

    /// <summary>What somebody is called who hasn't said his name yet. Games show no more than eight letters of it.</summary>
    public static string Of(int number, string language) =>
        string.Create(CultureInfo.InvariantCulture, $"{(language == "ru-ru" ? UnnamedInRussian : Unnamed)}{number:000}");

    /// <summary>The number in such a name; null for a name that was chosen.</summary>
    public static string? NumberIn(string name) => Given().Match(name) is { Success: true } given ? given.Groups[1].Value : null;

    public static bool IsAllowed(string name) => name.Length <= Longest && Letters().IsMatch(name);

    /// <summary>Names know no «ё», but nobody called Алёна is sent away for it.</summary>
    public static string Spell(string name) => name.Replace('ё', 'е').Replace('Ё', 'Е');

    [GeneratedRegex(@"\A[a-zA-ZА-Яа-я0-9]+\z")]
    private static partial Regex Letters();

    [GeneratedRegex($@"\A(?:{Unnamed}|{UnnamedInRussian})([0-9]+)\z")]
    private static partial Regex Given();
}
