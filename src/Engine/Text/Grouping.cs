namespace HoardQuest.Engine.Text;

/// <summary>Finds the signs between the thousands of a number.</summary>
internal static class Grouping
{
    public const char Comma = ',';

    private const char Space = '\u00A0';

    public static bool IsSign(char letter) => letter is Comma or Space;

    /// <summary>Whether a digit stands before this place and exactly three behind it.</summary>
    public static bool Separates(List<Letter> letters, int place) =>
        IsDigit(letters, place - 1) && IsDigit(letters, place + 1) && IsDigit(letters, place + 2) && IsDigit(letters, place + 3)
        && !IsDigit(letters, place + 4);

    private static bool IsDigit(List<Letter> letters, int place) => place < letters.Count && char.IsAsciiDigit(letters[place].Char);
}
