using HoardQuest.AssetBuilder.Synth.Blocks;
using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Synth.Instruments;

/// <summary>A drum: a low tone that falls as the skin comes to rest, and the rattle of the stroke.</summary>
public sealed class Drum(Settings settings) : IInstrument
{
    private readonly double _ring = settings.Number("ring", 0.4);
    private readonly double _drop = settings.Number("drop", 9);
    private readonly double _dropTime = settings.Number("droptime", 0.03);
    private readonly double _rattle = settings.Number("rattle", 0.2);
    private readonly double _rattleAt = settings.Number("rattleat", 1800);
    private readonly double _rattleRing = settings.Number("rattlering", 0.05);

    public float[] Play(Note note, double rate, Dice dice)
    {
        var skin = new Oscillator(Wave.Sine);
        var wires = new Filter(_rattleAt, 0.8, rate);
        float[] sound = new float[(int)(Math.Max(_ring, 5 * _rattleRing) * rate)];
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / rate;
            double bend = _drop * (0.5 + 0.5 * note.Force) * Math.Exp(-time / _dropTime);
            double tone = skin.Next(Pitch.Frequency(note.Pitch + bend) / rate) * Math.Exp(-6.9 * time / _ring);
            wires.Next(dice.Noise());
            double noise = _rattle * note.Force * wires.Band * Math.Exp(-time / _rattleRing);
            double edges = Envelope.Smooth(time / 0.0015) * Envelope.Smooth(10 * (1 - (double)i / sound.Length));
            sound[i] = (float)(0.7 * note.Force * edges * (tone + noise));
        }
        return sound;
    }
}
