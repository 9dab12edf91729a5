/*
 * Formats reward amounts for display. Text that is not plain digits, such as "-5" or "1,000", or
 * that overflows a long is returned unchanged.
 */
using System.Globalization;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Writes what an album pays.</summary>
internal static class RewardText
{
    private const long ShortFrom = 1_000_000;

    /// <summary>An amount; millions are shortened.</summary>
    public static string Short(string value) =>
        long.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out long amount) ? Short(amount) : value;

    public static string Short(long amount) => StringFormatHelper.ConvertValueToSuffixedFormat(amount, ShortFrom, 2);
}
