namespace HoardQuest.AssetBuilder.Synth.Scores;

/// <summary>Reads a recipe from its text. The notation is explained beside the recipes.</summary>
public static class RecipeReader
{
    private const StringSplitOptions Tidy = StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries;

    public static Recipe Read(string name, string text)
    {
        var recipe = new Recipe { Name = name };
        Part? part = null;
        int number = 0;
        foreach (string raw in text.Split('\n'))
        {
            number++;
            string line = WithoutComment(raw);
            if (line.Length == 0)
            {
                continue;
            }

            try
            {
                part = ReadLine(recipe, part, line);
            }
            catch (FormatException slip)
            {
                throw new RecipeException(number, slip.Message, slip);
            }
        }

        if (recipe.Form.Find(name => !recipe.Parts.ContainsKey(name)) is { } missing)
        {
            throw new FormatException($"{name}: the form asks for a part '{missing}' that is not there");
        }

        if (recipe.Seconds <= 0)
        {
            throw new FormatException($"{name} has neither a length nor a form with bars");
        }

        return recipe;
    }

    private static string WithoutComment(string line)
    {
        int comment = line.StartsWith('#') ? 0 : line.IndexOf(" #", StringComparison.Ordinal);
        return (comment < 0 ? line : line[..comment]).Trim();
    }

    private static Part? ReadLine(Recipe recipe, Part? part, string line)
    {
        var (word, rest) = Cut(line);
        if (word == "part")
        {
            return recipe.Parts[rest] = new Part();
        }

        if (word == "voice")
        {
            AddVoice(recipe, rest);
        }
        else if (word == "chords")
        {
            Inside(part).Chords.AddRange(Bars(rest).Select(bar => bar.Select(Chord.Parse).ToArray()));
        }
        else if (rest.StartsWith('|'))
        {
            Continue(Inside(part), VoiceOf(recipe, word), Bars(rest));
        }
        else if (recipe.Voices.TryGetValue(word, out var voice))
        {
            recipe.Runs.Add(ReadRun(voice, rest));
        }
        else
        {
            Set(recipe, word, rest);
        }

        return part;
    }

    private static void AddVoice(Recipe recipe, string text)
    {
        var (name, rest) = Cut(text);
        var (instrument, settings) = Cut(rest);
        recipe.Voices[name] = new Voice(name, instrument.TrimEnd(','), new Settings(settings));
    }

    /// <summary>A voice that comes again in the same part goes on where it stopped.</summary>
    private static void Continue(Part part, Voice voice, List<string[]> bars)
    {
        if (part.Lines.Find(line => line.Voice == voice) is { } before)
        {
            before.Bars.AddRange(bars);
        }
        else
        {
            part.Lines.Add(new Line(voice, bars));
        }
    }

    private static List<string[]> Bars(string text)
    {
        var bars = new List<string[]>();
        foreach (string bar in text.Split('|', Tidy))
        {
            if (bar == "%" && bars.Count == 0)
            {
                throw new FormatException("there is no bar to repeat");
            }

            bars.Add(bar == "%" ? bars[^1] : bar.Split(' ', Tidy));
        }
        return bars;
    }

    private static Run ReadRun(Voice voice, string text)
    {
        var (at, every, force) = (0.0, new Ramp(0.1, 0.1), new Ramp(0.8, 0.8));
        while (true)
        {
            var (word, rest) = Cut(text);
            if (word is not ("at" or "every" or "force"))
            {
                return new Run(voice, at, every, force, text.Split(' ', Tidy));
            }

            (string? value, text) = Cut(rest);
            if (word == "at")
            {
                at = Numbers.Parse(value);
            }
            else if (word == "every")
            {
                every = Ramp.Parse(value);
            }
            else
            {
                force = Ramp.Parse(value);
            }
        }
    }

    private static void Set(Recipe recipe, string name, string value)
    {
        switch (name)
        {
            case "kind": recipe.Kind = value; break;
            case "loop": recipe.Loop = value == "yes"; break;
            case "takes": recipe.Takes = (int)Numbers.Parse(value); break;
            case "level": recipe.Level = Numbers.Parse(value); break;
            case "length": recipe.Length = Numbers.Parse(value); break;
            case "tempo": recipe.Tempo = Numbers.Parse(value); break;
            case "beats": recipe.Beats = (int)Numbers.Parse(value); break;
            case "swing": recipe.Swing = Numbers.Parse(value); break;
            case "room": recipe.Room = Numbers.Parse(value); break;
            case "dark": recipe.Dark = Numbers.Parse(value); break;
            case "form": recipe.Form.AddRange(value.Split(' ', Tidy)); break;
            default: throw new FormatException($"'{name}' is neither a setting nor a voice");
        }
    }

    private static Part Inside(Part? part) => part ?? throw new FormatException("bars belong in a part");

    private static Voice VoiceOf(Recipe recipe, string name) =>
        recipe.Voices.TryGetValue(name, out var voice) ? voice : throw new FormatException($"there is no voice '{name}'");

    private static (string First, string Others) Cut(string text)
    {
        string[] words = text.Split((char[]?)null, 2, Tidy);
        return (words.ElementAtOrDefault(0) ?? "", words.ElementAtOrDefault(1) ?? "");
    }
}
