using HoardQuest.AssetBuilder.Synth.Blocks;
using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Synth.Instruments;

/// <summary>A voice without words: a buzz shaped by a mouth that moves from one vowel to another.</summary>
public sealed class Throat(Settings settings) : IInstrument
{
    private static readonly Dictionary<string, double[]> Vowels = new()
    {
        ["u"] = [330, 750, 2300],
        ["o"] = [460, 850, 2500],
        ["a"] = [780, 1250, 2600],
        ["e"] = [450, 1750, 2500],
        ["i"] = [300, 2100, 2900],
    };

    private readonly double[] _from = Vowels[settings.Word("from", "o", Vowels.Keys)];
    private readonly double[] _to = Vowels[settings.Word("to", "a", Vowels.Keys)];
    private readonly double _moving = settings.Number("moving", 0.1);
    private readonly double _size = settings.Number("size", 1);
    private readonly double _leap = settings.Number("leap", 0);
    private readonly double _leapTime = settings.Number("leaptime", 0.05);
    private readonly double _rough = settings.Number("rough", 0);
    private readonly int _players = (int)settings.Number("players", 1);
    private readonly Envelope _envelope = new(settings.Number("attack", 0.01), settings.Number("decay", 0.3),
        settings.Number("sustain", 0.7), settings.Number("release", 0.1));

    public float[] Play(Note note, double rate, Dice dice)
    {
        float[] sound = new float[(int)((note.Length + _envelope.Release) * rate)];
        var cords = new Oscillator[_players];
        for (int p = 0; p < _players; p++)
        {
            cords[p] = new Oscillator(Wave.Saw, dice.Next());
        }

        var mouth = new Filter[_from.Length];
        double frequency = 0, roughness = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / rate;
            if (i % 16 == 0)
            {
                roughness = 0.8 * roughness + 0.2 * _rough * dice.Noise();
                double hump = _leap * time / _leapTime * Math.Exp(1 - time / _leapTime);
                frequency = Pitch.Frequency(note.Pitch + hump + 12 * roughness) / rate;
                double moved = Envelope.Smooth(time / _moving);
                for (int f = 0; f < mouth.Length; f++)
                {
                    mouth[f].Tune((_from[f] + (_to[f] - _from[f]) * moved) / _size, 5 + 2 * f, rate);
                }
            }
            double buzz = _rough * dice.Noise();
            for (int p = 0; p < _players; p++)
            {
                buzz += cords[p].Next(frequency * (1 + 0.004 * (p - 0.5 * (_players - 1)))) / _players;
            }

            double voice = 0;
            for (int f = 0; f < mouth.Length; f++)
            {
                mouth[f].Next(buzz);
                voice += mouth[f].Band / (1 + f);
            }
            sound[i] = (float)(0.8 * note.Force * _envelope.At(time, note.Length) * voice);
        }
        return sound;
    }
}
