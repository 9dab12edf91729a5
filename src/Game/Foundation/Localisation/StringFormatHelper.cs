using System.Globalization;

namespace HoardQuest.Game.Foundation.Localisation;

/// <summary>Writes amounts so that they fit where they are shown.</summary>
public static class StringFormatHelper
{
    private static readonly (long From, string Suffix)[] Suffixes =
        [(1_000, "K"), (1_000_000, "M"), (1_000_000_000, "B"), (1_000_000_000_000, "T")];

    /// <summary>1234567 is 1,234,567.</summary>
    public static string ConvertValueToThousedFormat(long value) =>
        value <= 10 ? Plain(value) : value.ToString("0,0", CultureInfo.InvariantCulture);

    /// <summary>1999 is 1.9K: digits that don't fit are cut, never rounded, so nobody seems richer than he is.</summary>
    public static string ConvertValueToSuffixedFormat(long value, long convertFromValue, int floatingDigits)
    {
        if (value < 0 && value > long.MinValue)
        {
            return "-" + ConvertValueToSuffixedFormat(-value, convertFromValue, floatingDigits);
        }

        if (value < convertFromValue || value < Suffixes[0].From)
        {
            return ConvertValueToThousedFormat(value);
        }

        var (from, suffix) = Array.FindLast(Suffixes, entry => value >= entry.From);
        long steps = (long)Math.Pow(10, Math.Clamp(floatingDigits, 0, 3));
        decimal shown = value / (from / steps) / (decimal)steps;
        return shown.ToString("0.###", CultureInfo.InvariantCulture) + suffix;
    }

    /// <summary>123456 is 123.5K; anything below 100,000 keeps its digits.</summary>
    public static string ConvertValueToKPrefix(long value) =>
        value <= 99_999
            ? ConvertValueToThousedFormat(value)
            : Math.Round(value / 1000m, 1, MidpointRounding.ToEven).ToString("0.#", CultureInfo.InvariantCulture) + "K";

    /// <summary>Two days and three hours are 51:00:00.</summary>
    public static string ConvertTimeToCountdown(TimeSpan left) =>
        string.Create(CultureInfo.InvariantCulture, $"{(long)left.TotalHours}:{left:mm\\:ss}");

    private static string Plain(long value) => value.ToString(CultureInfo.InvariantCulture);
}
