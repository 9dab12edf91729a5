using HoardQuest.AssetBuilder.Synth.Blocks;
using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Synth.Instruments;

/// <summary>Anything that can sound a note.</summary>
public interface IInstrument
{
    /// <summary>Plays the note from its first sample until it has died away.</summary>
    float[] Play(Note note, double rate, Dice dice);
}
