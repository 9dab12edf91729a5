namespace HoardQuest.AssetBuilder.Synth.Blocks;

/// <summary>Chance that repeats itself: the same seed always throws the same numbers.</summary>
public sealed class Dice(ulong seed)
{
    private ulong _state = seed;

    public static Dice For(string name, int take)
    {
        ulong seed = 14695981039346656037UL;
        foreach (char letter in name)
        {
            seed = (seed ^ letter) * 1099511628211UL;
        }

        return new Dice(seed + (ulong)take);
    }

    /// <summary>A number from 0 up to, but not including, 1.</summary>
    public double Next()
    {
        _state += 0x9E3779B97F4A7C15UL;
        ulong mixed = (_state ^ (_state >> 30)) * 0xBF58476D1CE4E5B9UL;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EBUL;
        return ((mixed ^ (mixed >> 31)) >> 11) * (1.0 / (1UL << 53));
    }

    public double Between(double low, double high) => low + (high - low) * Next();

    /// <summary>One sample of white noise, from -1 to 1.</summary>
    public double Noise() => 2 * Next() - 1;
}
