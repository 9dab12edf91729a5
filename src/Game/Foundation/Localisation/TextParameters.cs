using System.Globalization;
using HoardQuest.Engine.Text;

namespace HoardQuest.Game.Foundation.Localisation;

/// <summary>Parameters of a text that are texts themselves: they change with the language, as the text does.</summary>
public sealed class Translated(ITextTable texts, TextKey key, params object?[] parameters)
{
    public override string ToString() => TextTemplate.Fill(texts.Get(key.Key), parameters);
}

/// <summary>Several such texts, with commas between them.</summary>
public sealed class TranslatedWithParamsTranslationParams(params IReadOnlyList<Translated> items)
{
    public override string ToString() => string.Join(", ", items);
}

/// <summary>A number with the ending that makes it an ordinal, such as 3rd.</summary>
public sealed class EndingCaseParam(int number, ILocaleService locale)
{
    public override string ToString() => StringExtensions.AddNumeralEndingInGenitive(number, locale.CurrentLanguage);
}

/// <summary>The letters of a parameter in another case.</summary>
public sealed class Cased(object parameter, bool isUpper)
{
    public override string ToString()
    {
        // Filled in like any other parameter, so that a "<" in a player's name isn't read as a tag.
        string text = TextTemplate.Fill("{0}", parameter);
        return isUpper ? text.ToUpper(CultureInfo.InvariantCulture) : text.ToLower(CultureInfo.InvariantCulture);
    }
}
