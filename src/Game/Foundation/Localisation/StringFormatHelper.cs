using System.Globalization;

namespace HoardQuest.Game.Foundation.Localisation;

/// <summary>Writes amounts so that they fit where they are shown.</summary>
public static class StringFormatHelper
{
    private static readonly (long From, char Suffix)[] Suffixes =
        [(1_000, 'k'), (1_000_000, 'M'), (1_000_000_000, 'B'), (1_000_000_000_000, 'T')];

    /// <summary>No number that is written here has more characters.</summary>
    public const int LongestNumber = 32;

    /// <summary>1234567 is 1,234,567.</summary>
    public static string ConvertValueToThousedFormat(long value) => WriteGrouped(value, stackalloc char[LongestNumber]).ToString();

    /// <summary>Sets the thousands apart only from a certain sum on: with 10000, 1234 stays as it is.</summary>
    public static string ConvertValueToThousedFormat(long value, long convertFromValue) =>
        value < convertFromValue ? value.ToString(CultureInfo.InvariantCulture) : ConvertValueToThousedFormat(value);

    /// <inheritdoc cref="ConvertValueToThousedFormat(long)"/>
    /// <remarks>Writes into a buffer and allocates nothing, for numbers that change every frame.</remarks>
    public static ReadOnlySpan<char> WriteGrouped(long value, Span<char> into) => value.Write(into, value <= 10 ? "" : "0,0");

    /// <summary>1999 is 1.9k: digits that don't fit are cut, never rounded, so nobody seems richer than they are.</summary>
    public static string ConvertValueToSuffixedFormat(long value, long convertFromValue, int floatingDigits) =>
        WriteSuffixed(value, convertFromValue, floatingDigits, stackalloc char[LongestNumber]).ToString();

    /// <inheritdoc cref="ConvertValueToSuffixedFormat"/>
    /// <remarks>Writes into a buffer and allocates nothing, for numbers that change every frame.</remarks>
    public static ReadOnlySpan<char> WriteSuffixed(long value, long convertFromValue, int floatingDigits, Span<char> into)
    {
        if (value < 0 && value > long.MinValue)
        {
            into[0] = '-';
            return into[..(1 + WriteSuffixed(-value, convertFromValue, floatingDigits, into[1..]).Length)];
        }

        if (value < convertFromValue || value < Suffixes[0].From)
        {
            return WriteGrouped(value, into);
        }

        int last = Suffixes.Length - 1;
        while (value < Suffixes[last].From)
        {
            last--;
        }

        var (from, suffix) = Suffixes[last];
        long steps = (long)Math.Pow(10, Math.Clamp(floatingDigits, 0, 3));
        decimal shown = value / (from / steps) / (decimal)steps;
        int length = shown.Write(into, "0.###").Length;
        into[length] = suffix;
        return into[..(length + 1)];
    }

    /// <summary>Writes a number into a buffer.</summary>
    public static ReadOnlySpan<char> Write<T>(this T value, Span<char> into, ReadOnlySpan<char> format)
        where T : ISpanFormattable =>
        value.TryFormat(into, out int length, format, CultureInfo.InvariantCulture)
            ? into[..length]
            : throw new ArgumentException($"There is no room for {value}.", nameof(into));

    /// <summary>123456 is 123.5K; anything below 100000 is written in plain digits.</summary>
    public static string ConvertValueToKPrefix(long value) =>
        value <= 99_999
            ? value.ToString(CultureInfo.InvariantCulture)
            : Math.Round(value / 1000m, 1, MidpointRounding.ToEven).ToString("0.#", CultureInfo.InvariantCulture) + "K";

    /// <summary>Two days and three hours are 51:00:00.</summary>
    public static string ConvertTimeToCountdown(TimeSpan left) =>
        string.Create(CultureInfo.InvariantCulture, $"{(long)left.TotalHours}:{left:mm\\:ss}");
}
