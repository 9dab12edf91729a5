using HoardQuest.AssetBuilder.Synth.Blocks;
using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Synth.Instruments;

/// <summary>A bell made of one sine that bends another, brighter at the stroke than in its tail.</summary>
public sealed class Bell(Settings settings) : IInstrument
{
    private readonly double _ratio = settings.Number("ratio", 3.5);
    private readonly double _depth = settings.Number("depth", 1);
    private readonly double _ring = settings.Number("ring", 1.5);
    private readonly double _attack = settings.Number("attack", 0.002);
    private readonly double _shimmer = settings.Number("shimmer", 4);

    public float[] Play(Note note, double rate, Dice dice)
    {
        double step = 2 * Math.PI * Pitch.Frequency(note.Pitch) / rate;
        double apart = Math.Pow(2, _shimmer / 1200);
        float[] sound = new float[(int)((_attack + _ring) * rate)];
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / rate;
            double fading = Math.Exp(-6.9 * time / _ring);
            double bend = _depth * (0.4 + 0.6 * note.Force) * (0.15 + 0.85 * Math.Exp(-18 * time / _ring))
                * Math.Sin(step * _ratio * i);
            double level = 0.2 * note.Force * fading
                * Envelope.Smooth(time / _attack) * Envelope.Smooth(20 * (1 - (double)i / sound.Length));
            sound[i] = (float)(level * (Math.Sin(step * i + bend) + Math.Sin(step * apart * i + bend)));
        }
        return sound;
    }
}
