using HoardQuest.AssetBuilder.Synth.Blocks;

namespace HoardQuest.AssetBuilder.Synth.Scores;

/// <summary>A chord by its usual name: F, Dm, Bbmaj7, C7, Gsus, F/A.</summary>
public sealed record Chord(int Bass, int[] Steps)
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["add9"] = [0, 2, 4, 7],
        ["m9"] = [0, 2, 3, 7, 10],
        ["sus"] = [0, 5, 7],
        ["5"] = [0, 7],
    };

    public static Chord Parse(string name)
    {
        string[] halves = name.Split('/');
        if (!Pitch.TryStep(halves[0], out int root, out int length) || !Kinds.TryGetValue(halves[0][length..], out int[]? kind))
        {
            throw new FormatException($"'{name}' is not a chord");
        }

        int bass = root;
        if (halves.Length > 1 && !Pitch.TryStep(halves[1], out bass, out _))
        {
            throw new FormatException($"'{halves[1]}' is not a bass note");
        }

        return new Chord(bass, [.. kind.Select(step => (root + step) % 12)]);
    }

    /// <summary>The chord's tone number <paramref name="count"/>, counted upwards from the given pitch on.</summary>
    public double Tone(int count, double above) => Climb(Steps, count, above);

    public double BassTone(double above) => Climb([Bass], 1, above);

    private static double Climb(int[] steps, int count, double above)
    {
        for (int pitch = (int)above; ; pitch++)
        {
            if (steps.Any(step => (pitch - step) % 12 == 0) && --count == 0)
            {
                return pitch;
            }
        }
    }
}
