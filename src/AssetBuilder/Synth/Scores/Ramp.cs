namespace HoardQuest.AssetBuilder.Synth.Scores;

/// <summary>A value that may change along a line: "0.05" stays, "0.05..0.2" grows.</summary>
public readonly record struct Ramp(double First, double Last)
{
    public static Ramp Parse(string text)
    {
        string[] ends = text.Split("..");
        return new Ramp(Numbers.Parse(ends[0]), Numbers.Parse(ends[^1]));
    }

    public double At(double part) => First + (Last - First) * part;
}
