using HoardQuest.AssetBuilder.Synth.Blocks;
using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Synth.Instruments;

/// <summary>A struck thing that rings in several tones at once; the tones tell what it is made of.</summary>
public sealed class Struck(Settings settings) : IInstrument
{
    private static readonly Dictionary<string, Partial[]> Materials = new()
    {
        ["wood"] = [new(1, 1, 1), new(3.93, 0.25, 0.2), new(9.4, 0.06, 0.07)],
        ["block"] = [new(1, 1, 1), new(1.52, 0.5, 0.7), new(2.41, 0.35, 0.5), new(3.3, 0.18, 0.3)],
        ["tine"] = [new(1, 1, 1), new(2, 0.08, 0.6), new(5.43, 0.14, 0.14), new(8.9, 0.04, 0.06)],
        ["metal"] = [new(1, 1, 1), new(2.756, 0.3, 0.5), new(5.404, 0.14, 0.25), new(8.93, 0.05, 0.12)],
        ["coin"] = [new(1, 1, 0.7), new(1.5, 0.25, 0.6), new(2.76, 0.1, 0.5), new(5.95, 0.5, 1), new(7.43, 0.42, 0.9), new(9.1, 0.3, 0.7)],
        ["glass"] = [new(1, 1, 1), new(2.32, 0.3, 0.6), new(4.25, 0.16, 0.35), new(6.63, 0.07, 0.2)],
        ["skin"] = [new(1, 1, 1), new(1.594, 0.55, 0.7), new(2.136, 0.35, 0.5), new(2.653, 0.2, 0.35)],
        ["gong"] = [new(0.5, 0.5, 1.2), new(1, 1, 1), new(1.19, 0.4, 0.8), new(1.5, 0.3, 0.6), new(2, 0.45, 0.5), new(2.74, 0.2, 0.35)],
        ["stone"] = [new(1, 1, 1), new(1.71, 0.8, 0.8), new(2.56, 0.7, 0.7), new(3.87, 0.5, 0.5), new(5.2, 0.3, 0.4)],
    };

    private readonly Partial[] _partials = Materials[settings.Word("of", "wood", Materials.Keys)];
    private readonly double _ring = settings.Number("ring", 0.8);
    private readonly double _hard = settings.Number("hard", 0.8);
    private readonly double _knock = settings.Number("knock", 0.1);

    public float[] Play(Note note, double rate, Dice dice)
    {
        double frequency = Pitch.Frequency(note.Pitch);
        double fading = _ring * Math.Pow(440 / frequency, 0.4);
        float[] sound = new float[(int)(1.1 * fading * _partials.Max(partial => partial.Ring) * rate)];
        foreach (var partial in _partials)
        {
            AddTone(sound, partial, frequency, fading, note.Force, rate, dice);
        }

        AddKnock(sound, frequency, note.Force, rate, dice);
        return sound;
    }

    private void AddTone(float[] sound, Partial partial, double frequency, double fading, double force, double rate, Dice dice)
    {
        double ratio = partial.Ratio == 1 ? 1 : partial.Ratio * dice.Between(0.997, 1.003);
        double turn = 2 * Math.PI * frequency * ratio / rate;
        if (turn > 1.5)
        {
            return;
        }

        double level = 0.4 * force * partial.Level;
        if (partial.Ratio > 1)
        {
            level *= _hard * (0.4 + 0.6 * force);
        }

        double loss = Math.Pow(10, -3 / (fading * partial.Ring * rate));
        double again = 2 * loss * Math.Cos(turn), before = loss * loss;
        double last = 0, next = level * Math.Sin(turn);
        for (int i = 1; i < sound.Length; i++)
        {
            sound[i] += (float)next;
            (last, next) = (next, again * next - before * last);
        }
    }

    private void AddKnock(float[] sound, double frequency, double force, double rate, Dice dice)
    {
        var wood = new Filter(Math.Min(3 * frequency, 6000), 0.9, rate);
        int length = Math.Min(sound.Length, (int)(0.02 * rate));
        for (int i = 0; i < length; i++)
        {
            double time = i / rate;
            wood.Next(dice.Noise());
            sound[i] += (float)(_knock * force * wood.Band * Envelope.Smooth(time / 0.0008) * Math.Exp(-time / 0.003));
        }
    }

    /// <param name="Ratio">Its frequency, as a multiple of the note's.</param>
    /// <param name="Ring">How long it rings, as a multiple of the note's ringing time.</param>
    private readonly record struct Partial(double Ratio, double Level, double Ring);
}
