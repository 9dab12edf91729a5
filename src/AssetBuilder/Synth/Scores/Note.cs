namespace HoardQuest.AssetBuilder.Synth.Scores;

/// <summary>One note of one voice. Times are in seconds, the pitch in semitones, the force from 0 to 1.</summary>
public readonly record struct Note(double Start, double Length, double Pitch, double Force);
