namespace HoardQuest.AssetBuilder.Synth.Scores;

/// <summary>Everything that makes one sound of the game.</summary>
public sealed class Recipe
{
    public required string Name { get; init; }
    public string Kind { get; set; } = "action";
    public bool Loop { get; set; }
    public int Takes { get; set; } = 1;

    /// <summary>Its loudness in decibels, compared with others of its kind.</summary>
    public double Level { get; set; }

    /// <summary>In seconds; 0 for a piece that lasts as long as its form.</summary>
    public double Length { get; set; }

    public double Tempo { get; set; } = 100;
    public int Beats { get; set; } = 4;

    /// <summary>Where the second half of a beat falls: 0.5 is straight.</summary>
    public double Swing { get; set; } = 0.5;

    /// <summary>How many seconds the echo lasts, and how dark it is, from 0 to 1.</summary>
    public double Room { get; set; } = 0.8;
    public double Dark { get; set; } = 0.5;

    public List<string> Form { get; } = [];
    public Dictionary<string, Voice> Voices { get; } = [];
    public Dictionary<string, Part> Parts { get; } = [];
    public List<Run> Runs { get; } = [];

    public double BarSeconds => Beats * 60 / Tempo;

    public double Seconds => Length > 0 ? Length : BarSeconds * Form.Sum(part => Parts[part].Bars);
}

/// <summary>A section of a piece: bars of chords, and lines of bars that are played over them.</summary>
public sealed class Part
{
    public List<Chord[]> Chords { get; } = [];
    public List<Line> Lines { get; } = [];
    public int Bars => Math.Max(Chords.Count, Lines.Select(line => line.Bars.Count).DefaultIfEmpty().Max());
}

/// <summary>What one voice plays in a part. A line that is shorter than its part starts over.</summary>
public sealed record Line(Voice Voice, List<string[]> Bars);

/// <summary>Notes of one voice at free times, as effects need them.</summary>
/// <param name="Every">The time that each word of the run takes.</param>
/// <param name="Force">How hard it is played.</param>
public sealed record Run(Voice Voice, double At, Ramp Every, Ramp Force, string[] Words);
