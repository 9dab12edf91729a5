namespace HoardQuest.Engine.Text;

/// <summary>Finds the signs between the thousands of a number, and before its fraction.</summary>
internal static class Grouping
{
    public const char Comma = ',';

    public const char Point = '.';

    private const char Space = '\u00A0';
    private const string Suffixes = "kKMBT";

    public static bool IsSign(char letter) => letter is Comma or Space;

    /// <summary>Whether a digit stands before this place and exactly three behind it.</summary>
    public static bool Separates(List<Letter> letters, int place) =>
        IsDigit(letters, place - 1) && IsDigit(letters, place + 1) && IsDigit(letters, place + 2) && IsDigit(letters, place + 3)
        && !IsDigit(letters, place + 4);

    public static bool IsDecimalSign(char letter) => letter is Point or Comma;

    /// <summary>Whether the place lies before the fraction of a shortened sum, such as 1.2M.</summary>
    public static bool ShortensAfter(List<Letter> letters, int place)
    {
        if (!IsDigit(letters, place - 1) || !IsDigit(letters, place + 1))
        {
            return false;
        }

        int end = place + 2;
        while (IsDigit(letters, end))
        {
            end++;
        }

        return end < letters.Count && Suffixes.Contains(letters[end].Char, StringComparison.Ordinal);
    }

    private static bool IsDigit(List<Letter> letters, int place) => place < letters.Count && char.IsAsciiDigit(letters[place].Char);
}
