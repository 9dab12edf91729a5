using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Synth.Output;

/// <summary>What all sounds of one kind have in common; see the table beside the recipes.</summary>
/// <param name="Loudness">In LUFS: the whole of a piece of music, the loudest 0.4 seconds of an effect.</param>
/// <param name="Longest">Seconds.</param>
public sealed record Kind(string Name, double Loudness, double Longest, int Rate, int Channels)
{
    public static Dictionary<string, Kind> ReadTable(string text)
    {
        var kinds = new Dictionary<string, Kind>();
        foreach (string line in text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.StartsWith('#'))
            {
                continue;
            }

            string[] words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length != 5)
            {
                throw new FormatException($"a kind has a name and four numbers, not '{line}'");
            }

            kinds[words[0]] = new Kind(words[0], Numbers.Parse(words[1]), Numbers.Parse(words[2]),
                (int)Numbers.Parse(words[3]), (int)Numbers.Parse(words[4]));
        }
        return kinds;
    }
}
