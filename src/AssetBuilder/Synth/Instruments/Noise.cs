using HoardQuest.AssetBuilder.Synth.Blocks;
using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Synth.Instruments;

/// <summary>Air, dust, sand and sparks: noise through a filter that moves, whole or in grains.</summary>
public sealed class Noise(Settings settings) : IInstrument
{
    private readonly string _pass = settings.Word("pass", "band", ["low", "band", "high"]);
    private readonly double _open = settings.Number("open", 1500);
    private readonly double _close = settings.Number("close", settings.Number("open", 1500));
    private readonly double _moving = settings.Number("moving", 0.3);
    private readonly double _sharp = settings.Number("sharp", 0.8);
    private readonly double _attack = settings.Number("attack", 0.003);
    private readonly double _held = settings.Number("held", 0);
    private readonly double _ring = settings.Number("ring", 0.2);
    private readonly double _grains = settings.Number("grains", 0);

    public float[] Play(Note note, double rate, Dice dice)
    {
        double full = _attack + _held * note.Length;
        float[] sound = new float[(int)((full + _ring) * rate)];
        double shift = Math.Pow(2, (note.Pitch - 60) / 12);
        var filter = new Filter(_open, _sharp, rate);
        double grain = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = i / rate;
            if (i % 16 == 0)
            {
                filter.Tune(shift * _open * Math.Pow(_close / _open, Envelope.Smooth(time / _moving)), _sharp, rate);
            }

            if (_grains > 0)
            {
                grain *= Math.Exp(-1 / (0.0015 * rate));
                if (dice.Next() < _grains / rate)
                {
                    grain = dice.Between(0.3, 1);
                }
            }
            filter.Next(dice.Noise() * (_grains > 0 ? grain : 1));
            double output = _pass switch { "low" => filter.Low, "high" => filter.High, _ => filter.Band };
            double fading = Math.Exp(-5 * Math.Max(0, time - full) / _ring);
            double edges = Envelope.Smooth(time / _attack) * Envelope.Smooth((double)(sound.Length - i) / (0.2 * _ring * rate));
            sound[i] = (float)(0.5 * note.Force * edges * fading * output);
        }
        return sound;
    }
}
