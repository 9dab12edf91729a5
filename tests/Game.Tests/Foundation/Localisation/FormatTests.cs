/*
 * Pins down how amounts, ordinals and player names are written, as tables of input and expected
 * text for StringFormatHelper and StringExtensions. The rows sit mostly at the edges: the last
 * value before a format changes, ties in rounding, negative numbers and the smallest long.
 */
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.Tests.Foundation.Localisation;

public sealed class FormatTests
{
    [Theory]
    [InlineData(-5000, "-5000")]
    [InlineData(10, "10")]
    [InlineData(11, "11")]
    [InlineData(1000, "1,000")]
    [InlineData(1234567, "1,234,567")]
    public void Thousands_are_separated(long value, string text) =>
        Assert.Equal(text, StringFormatHelper.ConvertValueToThousedFormat(value));

    /// <summary>
    /// The second argument is the first value that gets separators: 10000 has them, 9999 does not.
    /// </summary>
    [Theory]
    [InlineData(9999, "9999")]
    [InlineData(10000, "10,000")]
    public void Thousands_are_separated_from_a_certain_sum_on(long value, string text) =>
        Assert.Equal(text, StringFormatHelper.ConvertValueToThousedFormat(value, 10000));

    /// <summary>
    /// Surplus digits are cut, not rounded, so 1999 with one digit is 1.9k, and closing zeros go,
    /// so 1205000 with two digits is 1.2M. Below the given start the amount is written with
    /// separators instead. T is the last suffix, hence 2500T.
    /// </summary>
    [Theory]
    [InlineData(999, 1000, 1, "999")]
    [InlineData(1000, 1000, 1, "1k")]
    [InlineData(1999, 1000, 1, "1.9k")]
    [InlineData(-1500, 1000, 1, "-1.5k")]
    [InlineData(123456, 1000, 0, "123k")]
    [InlineData(999999, 1000, 2, "999.99k")]
    [InlineData(1000000, 1000, 2, "1M")]
    [InlineData(1205000, 1000, 2, "1.2M")]
    [InlineData(1001, 1000, 3, "1.001k")]
    [InlineData(1234567890, 1000000000, 2, "1.23B")]
    [InlineData(50000, 100000, 2, "50,000")]
    [InlineData(999999999999999, 1000, 1, "999.9T")]
    [InlineData(2500000000000000, 1000, 1, "2500T")]
    public void Large_amounts_are_shortened(long value, long from, int digits, string text) =>
        Assert.Equal(text, StringFormatHelper.ConvertValueToSuffixedFormat(value, from, digits));

    /// <summary>
    /// The smallest long has no positive counterpart, so simply dropping its sign would overflow.
    /// </summary>
    [Fact]
    public void Smallest_number_is_an_amount_too() =>
        Assert.StartsWith("-", StringFormatHelper.ConvertValueToSuffixedFormat(long.MinValue, 1000, 1));

    /// <summary>
    /// Ties go to the even digit: 123150 and 123250 both become 123.2K, and 123050 becomes 123K. K
    /// is the only suffix, so 999960 rounds up to 1000K.
    /// </summary>
    [Theory]
    [InlineData(99999, "99999")]
    [InlineData(100000, "100K")]
    [InlineData(123400, "123.4K")]
    [InlineData(123456, "123.5K")]
    [InlineData(123050, "123K")]
    [InlineData(123150, "123.2K")]
    [InlineData(123250, "123.2K")]
    [InlineData(123950, "124K")]
    [InlineData(999960, "1000K")]
    public void Experience_is_rounded_to_hundreds(long value, string text) =>
        Assert.Equal(text, StringFormatHelper.ConvertValueToKPrefix(value));

    /// <summary>
    /// The last two digits matter in both languages: 23 ends like 3, but 13 and 113 do not.
    /// </summary>
    [Theory]
    [InlineData(1, "1st", "1-ой")]
    [InlineData(2, "2nd", "2-ой")]
    [InlineData(3, "3rd", "3-ей")]
    [InlineData(4, "4th", "4-ой")]
    [InlineData(11, "11th", "11-ой")]
    [InlineData(12, "12th", "12-ой")]
    [InlineData(13, "13th", "13-ой")]
    [InlineData(23, "23rd", "23-ей")]
    [InlineData(111, "111th", "111-ой")]
    [InlineData(113, "113th", "113-ой")]
    [InlineData(121, "121st", "121-ой")]
    [InlineData(-1, "-1th", "-1-ой")]
    public void Ordinals_end_as_the_language_asks(int number, string english, string russian)
    {
        Assert.Equal(english, StringExtensions.AddNumeralEndingInGenitive(number, Language.English));
        Assert.Equal(russian, StringExtensions.AddNumeralEndingInGenitive(number, Language.Russian));
    }

    /// <summary>
    /// Eight characters stay whole. The parrot takes two chars, the eighth and ninth, so a plain
    /// cut at eight would split it; it is dropped entirely and seven letters remain.
    /// </summary>
    [Theory]
    [InlineData("Marianne", "Marianne")]
    [InlineData("Маргарита", "Маргарит...")]
    [InlineData("Captain🦜", "Captain...")]
    public void Long_names_are_cut(string name, string cut) => Assert.Equal(cut, name.CutNameToSize(8));
}
