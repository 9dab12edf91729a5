using System.Globalization;

namespace HoardQuest.Game.Foundation.Localisation;

public enum Language
{
    English,
    Russian,
}

public static class StringExtensions
{
    /// <summary>1st, 2nd, 11th, 112th; in Russian 3-ей, 13-ой.</summary>
    public static string AddNumeralEndingInGenitive(int num, Language lang)
    {
        bool isTeen = num % 100 is >= 11 and <= 13;
        string ending = (lang, isTeen ? 0 : num % 10) switch
        {
            (Language.Russian, 3) => "-ей",
            (Language.Russian, _) => "-ой",
            (_, 1) => "st",
            (_, 2) => "nd",
            (_, 3) => "rd",
            _ => "th",
        };
        return num.ToString(CultureInfo.InvariantCulture) + ending;
    }

    /// <summary>Cuts a long name, so that the row it stands in keeps its form.</summary>
    public static string CutNameToSize(this string name, int size)
    {
        if (name.Length <= size)
        {
            return name;
        }

        // Half of a sign that takes two characters, such as an emoji, can't be shown.
        int end = size > 0 && char.IsHighSurrogate(name[size - 1]) ? size - 1 : size;
        return name[..end] + "...";
    }
}
