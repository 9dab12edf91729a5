using HoardQuest.AssetBuilder.Synth.Blocks;
using HoardQuest.AssetBuilder.Synth.Instruments;

namespace HoardQuest.AssetBuilder.Synth.Scores;

/// <summary>An instrument with its place in the mix and its manner of playing.</summary>
public sealed class Voice
{
    public Voice(string name, string instrument, Settings settings)
    {
        Name = name;
        Volume = Math.Pow(10, settings.Number("volume", 0) / 20);
        Pan = settings.Number("pan", 0);
        Room = settings.Number("room", 0.1);
        Chorus = settings.Number("chorus", 0);
        Loose = settings.Number("loose", 0);
        Strum = settings.Number("strum", 0);
        Own = Read(settings.Text("note", "C4"));
        Above = Read(settings.Text("above", "C4"));
        Player = Orchestra.Hire(instrument, settings);
        settings.RefuseUnknown();
    }

    public string Name { get; }
    public IInstrument Player { get; }

    /// <summary>Loudness as a factor.</summary>
    public double Volume { get; }

    /// <summary>From -1 on the left to 1 on the right.</summary>
    public double Pan { get; }

    /// <summary>How much of it goes to the room's echo, and to the chorus.</summary>
    public double Room { get; }
    public double Chorus { get; }

    /// <summary>How many seconds a note may come early or late.</summary>
    public double Loose { get; }

    /// <summary>Seconds between the notes of a chord.</summary>
    public double Strum { get; }

    /// <summary>The pitch of an "x".</summary>
    public double Own { get; }

    /// <summary>The lowest pitch of its chord tones.</summary>
    public double Above { get; }

    private static double Read(string note) =>
        Pitch.TryParse(note, out double pitch) ? pitch : throw new FormatException($"'{note}' is not a note");
}
