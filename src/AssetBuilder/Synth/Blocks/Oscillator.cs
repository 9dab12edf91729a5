namespace HoardQuest.AssetBuilder.Synth.Blocks;

public enum Wave { Sine, Triangle, Saw, Pulse }

/// <summary>A steady wave whose jumps are smoothed, so that high notes stay clean.</summary>
public struct Oscillator(Wave wave, double phase = 0)
{
    private double _phase = phase;

    /// <param name="step">The part of a whole wave that passes in one sample: frequency / rate.</param>
    public double Next(double step)
    {
        double value = wave switch
        {
            Wave.Sine => Math.Sin(2 * Math.PI * _phase),
            Wave.Triangle => 1 - 4 * Math.Abs(_phase - 0.5),
            Wave.Saw => 2 * _phase - 1 - Corner(_phase, step),
            _ => (_phase < 0.5 ? 1 : -1) + Corner(_phase, step) - Corner((_phase + 0.5) % 1, step),
        };
        _phase += step;
        if (_phase >= 1)
        {
            _phase -= 1;
        }

        return value;
    }

    /// <summary>Smooths the jump at the start of a wave over one sample on each side.</summary>
    private static double Corner(double place, double step)
    {
        if (place < step)
        {
            double after = place / step - 1;
            return -after * after;
        }
        if (place > 1 - step)
        {
            double before = (place - 1) / step + 1;
            return before * before;
        }
        return 0;
    }
}
