using System.Globalization;

namespace HoardQuest.AssetBuilder.Synth.Scores;

/// <summary>The settings of one voice, as "name value" pairs set apart by commas.</summary>
public sealed class Settings
{
    private readonly Dictionary<string, string> _values = [];
    private readonly HashSet<string> _known = [];

    public Settings(string text)
    {
        foreach (string pair in text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            string[] words = pair.Split(' ', 2, StringSplitOptions.TrimEntries);
            if (words.Length < 2)
            {
                throw new FormatException($"'{pair}' has no value");
            }

            _values[words[0]] = words[1];
        }
    }

    public double Number(string name, double usual)
    {
        _known.Add(name);
        return _values.TryGetValue(name, out string? text) ? Numbers.Parse(text) : usual;
    }

    public string Word(string name, string usual, IEnumerable<string> allowed)
    {
        _known.Add(name);
        string word = _values.GetValueOrDefault(name, usual);
        return allowed.Contains(word)
            ? word
            : throw new FormatException($"{name} cannot be '{word}'; it can be {string.Join(", ", allowed)}");
    }

    public string Text(string name, string usual)
    {
        _known.Add(name);
        return _values.GetValueOrDefault(name, usual);
    }

    /// <summary>Called once everything was read: a setting that nobody asked for is a slip of the pen.</summary>
    public void RefuseUnknown()
    {
        if (_values.Keys.FirstOrDefault(name => !_known.Contains(name)) is { } unknown)
        {
            throw new FormatException($"'{unknown}' means nothing here; known are {string.Join(", ", _known.Order())}");
        }
    }
}

public static class Numbers
{
    public static double Parse(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double number)
            ? number
            : throw new FormatException($"'{text}' is not a number");
}
