using HoardQuest.AssetBuilder.Synth.Blocks;
using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Synth.Instruments;

/// <summary>A plucked string: a short pull runs round and round a delay line and loses its edge on the way.</summary>
public sealed class Pluck(Settings settings) : IInstrument
{
    private readonly double _ring = settings.Number("ring", 1.5);
    private readonly double _bright = settings.Number("bright", 4000);
    private readonly double _nail = settings.Number("nail", 0.1);
    private readonly double _place = settings.Number("place", 0.2);
    private readonly double _pair = settings.Number("pair", 0);
    private readonly double _body = settings.Number("body", 0.3);
    private readonly double _damp = settings.Number("damp", 0);

    public float[] Play(Note note, double rate, Dice dice)
    {
        double sounding = _damp > 0 ? Math.Min(_ring, note.Length + _damp) : _ring;
        float[] sound = new float[(int)(sounding * rate)];
        AddString(sound, Pitch.Frequency(note.Pitch), note.Force, rate, dice);
        if (_pair > 0)
        {
            AddString(sound, Pitch.Frequency(note.Pitch + _pair / 100), note.Force, rate, dice);
        }

        var box = new Filter(210, 1.2, rate);
        double level = 0.5 * note.Force;
        for (int i = 0; i < sound.Length; i++)
        {
            box.Next(sound[i]);
            double left = (sounding - i / rate) / (_damp > 0 ? _damp : 0.1 * _ring);
            sound[i] = (float)(level * Envelope.Smooth(left) * (sound[i] + _body * box.Band));
        }
        return sound;
    }

    private void AddString(float[] sound, double frequency, double force, double rate, Dice dice)
    {
        // The string must not dull its own fundamental, or high notes would only tick.
        double dulling = Math.Max(_bright, Math.Sqrt(0.15 * _ring * Math.Pow(frequency, 3)));
        double turn = 2 * Math.PI * frequency / rate;
        double keep = Math.Exp(-2 * Math.PI * dulling / rate);
        double passed = (1 - keep) / Math.Sqrt(1 - 2 * keep * Math.Cos(turn) + keep * keep);
        double lag = Math.Atan2(keep * Math.Sin(turn), 1 - keep * Math.Cos(turn)) / turn;
        double loss = Math.Min(0.9999, Math.Pow(10, -3 / (frequency * _ring)) / passed);

        double delay = rate / frequency - lag;
        double[] line = Pull((int)(delay - 0.3), force, rate, dice);
        double rest = delay - line.Length;
        double tuning = (1 - rest) / (1 + rest);

        double soft = 0, lastIn = 0, lastOut = 0;
        for (int i = 0, at = 0; i < sound.Length; i++, at = at + 1 == line.Length ? 0 : at + 1)
        {
            double tuned = tuning * (line[at] - lastOut) + lastIn;
            lastIn = line[at];
            lastOut = tuned;
            soft = keep * soft + (1 - keep) * tuned;
            line[at] = loss * soft;
            sound[i] += (float)soft;
        }
    }

    /// <summary>The shape the string is pulled into: a corner at the plucked place, sharper when played hard.</summary>
    private double[] Pull(int length, double force, double rate, Dice dice)
    {
        double[] line = new double[length];
        double keep = Math.Exp(-2 * Math.PI * _bright * (0.3 + 0.7 * force) / rate);
        double soft = 0, mean = 0;
        // Twice round, so that the softened shape closes without a step.
        for (int round = 0; round < 2; round++)
        {
            mean = 0;
            for (int i = 0; i < length; i++)
            {
                double corner = i < _place * length ? 1 - _place : -_place;
                soft = keep * soft + (1 - keep) * (corner + _nail * dice.Noise());
                line[i] = soft;
                mean += soft / length;
            }
        }
        for (int i = 0; i < length; i++)
        {
            line[i] -= mean;
        }

        return line;
    }
}
