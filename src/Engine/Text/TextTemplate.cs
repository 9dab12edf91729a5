using System.Globalization;

namespace HoardQuest.Engine.Text;

/// <summary>Puts parameters into the game's texts.</summary>
public static class TextTemplate
{
    /// <summary>Fills {0}, {1} ...; a text that asks for more than there is stays as it is.</summary>
    public static string Fill(string text, params ReadOnlySpan<object?> parameters)
    {
        if (parameters.Length == 0)
        {
            return text;
        }

        object?[] safe = new object?[parameters.Length];
        for (int i = 0; i < safe.Length; i++)
        {
            safe[i] = parameters[i] switch
            {
                Markup markup => markup.Text,
                string plain => MarkupReader.Escape(plain),
                var value => value,
            };
        }

        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, safe);
        }
        catch (FormatException)
        {
            return text;
        }
    }
}
