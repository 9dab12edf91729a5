using HoardQuest.AssetBuilder.Synth;
using HoardQuest.AssetBuilder.Synth.Output;
using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Sounds;

/// <summary>Plays every recipe that changed and writes its takes as wav files.</summary>
public sealed class SoundBuilder(string source, string output, string salt, ProductLog products, Action<AssetException> report)
{
    private readonly string _kindsFile = Path.Combine(source, "kinds.txt");

    /// <summary>The ids of all sounds.</summary>
    public IReadOnlyList<string> Ids { get; } =
        [.. Directory.GetFiles(source, "*.sound").Select(file => Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal)];

    public void Build()
    {
        // The longest pieces have the longest recipes. They come early, so that the build doesn't wait for one of them at the end.
        string[] files = [.. Directory.GetFiles(source, "*.sound").OrderByDescending(file => new FileInfo(file).Length)];
        Parallel.ForEach(files, new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, Build);
    }

    private void Build(string file)
    {
        string id = Path.GetFileNameWithoutExtension(file);
        try
        {
            products.Make($"sounds/{id}", ProductLog.Hash(source, [file, _kindsFile], salt), () => Record(id, file));
        }
        catch (RecipeException slip)
        {
            report(new AssetException(file, slip.Line, slip.Message, slip));
        }
        catch (FormatException slip)
        {
            report(new AssetException(file, 1, slip.Message, slip));
        }
    }

    private List<string> Record(string id, string file)
    {
        var recipe = RecipeReader.Read(id, File.ReadAllText(file));
        if (!Kind.ReadTable(File.ReadAllText(_kindsFile)).TryGetValue(recipe.Kind, out var kind))
        {
            throw new FormatException($"there is no kind '{recipe.Kind}'");
        }

        var written = new List<string>();
        for (int take = 0; take < recipe.Takes; take++)
        {
            var clip = Studio.Record(recipe, kind, take);
            if (clip.Seconds > kind.Longest)
            {
                throw new FormatException(FormattableString.Invariant(
                    $"{clip.Seconds:0.00} s are too long: a {kind.Name} lasts {kind.Longest} s at most"));
            }

            string wav = Path.Combine(output, clip.Name + ".wav");
            File.WriteAllBytes(wav, clip.ToWav());
            written.Add(wav);
        }

        return written;
    }
}
