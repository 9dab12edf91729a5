using HoardQuest.AssetBuilder.Synth.Blocks;
using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Synth.Instruments;

/// <summary>A held tone behind a filter: flutes, reeds, horns, bowed strings, a pop or a whistle.</summary>
public sealed class Tone(Settings settings) : IInstrument
{
    private readonly Wave _wave =
        Enum.Parse<Wave>(settings.Word("wave", "triangle", ["sine", "triangle", "saw", "pulse"]), ignoreCase: true);
    private readonly int _players = (int)settings.Number("players", 1);
    private readonly double _spread = settings.Number("spread", 12);
    private readonly Envelope _envelope = new(settings.Number("attack", 0.01), settings.Number("decay", 0.3),
        settings.Number("sustain", 0.7), settings.Number("release", 0.1));
    private readonly double _open = settings.Number("open", 3000);
    private readonly double _bite = settings.Number("bite", 0);
    private readonly double _biteTime = settings.Number("bitetime", 0.15);
    private readonly double _slide = settings.Number("slide", 0);
    private readonly double _slideTime = settings.Number("slidetime", 0.08);
    private readonly double _vibrato = settings.Number("vibrato", 0);
    private readonly double _breath = settings.Number("breath", 0);

    public float[] Play(Note note, double rate, Dice dice)
    {
        float[] sound = new float[(int)((note.Length + _envelope.Release) * rate)];
        var oscillators = new Oscillator[_players];
        double[] detune = new double[_players];
        for (int p = 0; p < _players; p++)
        {
            oscillators[p] = new Oscillator(_wave, _players == 1 ? 0 : dice.Next());
            detune[p] = _players == 1 ? 1 : Math.Pow(2, _spread * (2.0 * p / (_players - 1) - 1) / 1200);
        }

        double sway = dice.Between(5.0, 5.8);
        var air = new Filter(Math.Min(2 * Pitch.Frequency(note.Pitch), 5000), 1.5, rate);
        var mouth = new Filter(_open, 0.7, rate);
        double frequency = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / rate;
            if (i % 16 == 0)
            {
                double settled = Envelope.Smooth((time - 0.15) / 0.4);
                double wobble = _vibrato / 100 * settled * Math.Sin(2 * Math.PI * sway * time);
                frequency = Pitch.Frequency(note.Pitch + wobble + _slide * Math.Exp(-time / _slideTime)) / rate;
                double wide = _bite * note.Force * Math.Exp(-time / _biteTime) * Envelope.Smooth(time / _envelope.Attack);
                mouth.Tune(_open * (0.6 + 0.4 * note.Force) * Math.Pow(2, wide), 0.75, rate);
            }
            double tone = 0;
            for (int p = 0; p < _players; p++)
            {
                tone += oscillators[p].Next(frequency * detune[p]);
            }

            tone /= Math.Sqrt(_players);
            if (_breath > 0)
            {
                air.Next(dice.Noise());
                tone += _breath * air.Band * (1 + 2 * Math.Exp(-time / 0.04));
            }
            mouth.Next(tone);
            sound[i] = (float)(0.3 * note.Force * _envelope.At(time, note.Length) * mouth.Low);
        }
        return sound;
    }
}
