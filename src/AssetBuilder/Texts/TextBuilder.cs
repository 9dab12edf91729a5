using System.Text;
using System.Text.Json;

namespace HoardQuest.AssetBuilder.Texts;

/// <summary>Checks that the languages agree with each other and that every text fits its place, then hands them to the game.</summary>
public sealed class TextBuilder(string source, string output, Action<AssetException> report)
{
    private const string FirstLanguage = "en-us";

    /// <summary>The texts of the first language by key, in their order.</summary>
    public IReadOnlyDictionary<string, string> Texts { get; private set; } = new Dictionary<string, string>();

    public void Build()
    {
        string[] files =
            [.. Directory.GetFiles(source, "*.json").OrderByDescending(file => Path.GetFileNameWithoutExtension(file) == FirstLanguage)];
        var languages = files.Select(Read).OfType<Language>().ToArray();
        if (languages.Length == 0)
        {
            return;
        }

        Texts = languages[0].Texts;
        foreach (var language in languages)
        {
            if (language != languages[0])
            {
                Compare(languages[0], language);
            }

            CheckLengths(language);
        }

        foreach (string file in files)
        {
            CopyIfChanged(file, Path.Combine(output, Path.GetFileName(file)));
        }
    }

    private Language? Read(string file)
    {
        string content = File.ReadAllText(file);
        var texts = new OrderedDictionary<string, string>();
        try
        {
            using var json = JsonDocument.Parse(content);
            foreach (var entry in json.RootElement.EnumerateObject())
            {
                if (!texts.TryAdd(entry.Name, entry.Value.GetString() ?? ""))
                {
                    report(new AssetException(file, AssetException.LineOf(content, $"\"{entry.Name}\""), $"{entry.Name} is there twice"));
                }
            }

            return new Language(file, content, texts);
        }
        catch (JsonException slip)
        {
            report(new AssetException(file, slip));
        }
        catch (InvalidOperationException slip)
        {
            report(new AssetException(file, 1, "the texts are one object of strings", slip));
        }

        return null;
    }

    private void Compare(Language first, Language other)
    {
        foreach (string key in first.Texts.Keys.Where(key => !other.Texts.ContainsKey(key)))
        {
            report(first.Fault(key, $"{key} is missing in {other.Name}"));
        }

        foreach (string key in other.Texts.Keys.Where(key => !first.Texts.ContainsKey(key)))
        {
            report(other.Fault(key, $"{key} is missing in {first.Name}"));
        }

        string[] common = [.. first.Texts.Keys.Where(other.Texts.ContainsKey)];
        var misplaced = common.Zip(other.Texts.Keys.Where(first.Texts.ContainsKey)).FirstOrDefault(pair => pair.First != pair.Second);
        if (misplaced.Second != null)
        {
            report(other.Fault(
                misplaced.Second, $"{misplaced.Second} stands where {first.Name} has {misplaced.First}: keep the same order"));
        }

        foreach (string key in common)
        {
            var (here, there) = (TextRules.Marks(first.Texts[key]), TextRules.Marks(other.Texts[key]));
            if (here != there)
            {
                report(other.Fault(key, $"{key}: parameters or tags differ: '{here}' in {first.Name}, '{there}' in {other.Name}"));
            }
        }
    }

    private void CheckLengths(Language language)
    {
        foreach (var (key, text) in language.Texts)
        {
            string place = TextRules.PlaceOf(key);
            if (string.IsNullOrWhiteSpace(text))
            {
                report(language.Fault(key, $"{key} is empty"));
            }
            else if (TextRules.Letters(text) is var letters && letters > TextRules.RoomAt(place))
            {
                report(language.Fault(key, $"{key}: {letters} letters, a {place} has room for {TextRules.RoomAt(place)}"));
            }
        }
    }

    private static void CopyIfChanged(string from, string to)
    {
        // The game reads them without a byte order mark.
        byte[] content = Encoding.UTF8.GetBytes(File.ReadAllText(from));
        if (!File.Exists(to) || !content.AsSpan().SequenceEqual(File.ReadAllBytes(to)))
        {
            File.WriteAllBytes(to, content);
        }
    }

    private sealed record Language(string File, string Content, OrderedDictionary<string, string> Texts)
    {
        public string Name { get; } = Path.GetFileNameWithoutExtension(File);

        public AssetException Fault(string key, string problem) =>
            new(File, AssetException.LineOf(Content, $"\"{key}\":"), problem);
    }
}
