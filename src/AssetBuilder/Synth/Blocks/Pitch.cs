namespace HoardQuest.AssetBuilder.Synth.Blocks;

/// <summary>Pitches are counted in semitones, with 60 for the middle C (C4) and 69 for A4 at 440 Hz.</summary>
public static class Pitch
{
    private const string Steps = "C D EF G A B";

    public static double Frequency(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12);

    /// <summary>Reads a note's name at the start of a word: A, Bb, F#. Gives its step in the octave and the length of the name.</summary>
    public static bool TryStep(ReadOnlySpan<char> word, out int step, out int length)
    {
        step = word.IsEmpty || word[0] == ' ' ? -1 : Steps.IndexOf(word[0]);
        length = 1;
        if (step < 0)
        {
            return false;
        }

        if (word.Length > 1 && word[1] is '#' or 'b')
        {
            step += word[1] == '#' ? 1 : -1;
            length = 2;
        }
        return true;
    }

    /// <summary>Reads a whole note with its octave: A4, Bb3, F#5.</summary>
    public static bool TryParse(ReadOnlySpan<char> word, out double pitch)
    {
        pitch = 0;
        if (!TryStep(word, out int step, out int length) || !int.TryParse(word[length..], out int octave))
        {
            return false;
        }

        pitch = 12 * (octave + 1) + step;
        return true;
    }
}
