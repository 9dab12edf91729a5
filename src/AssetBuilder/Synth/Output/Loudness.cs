namespace HoardQuest.AssetBuilder.Synth.Output;

/// <summary>Loudness as people hear it, in LUFS (ITU-R BS.1770).</summary>
public static class Loudness
{
    private const double Window = 0.4;

    /// <summary>Music is judged as a whole, an effect by its loudest moment.</summary>
    public static double Of(float[][] channels, Kind kind, bool loop) =>
        loop && kind.Channels == 2 ? Whole(channels, kind.Rate) : Loudest(channels, kind.Rate);

    /// <summary>The mean over the whole sound, without its near-silent moments.</summary>
    private static double Whole(float[][] channels, int rate)
    {
        double[] windows = Windows(channels, rate).Where(power => Decibels(power) > -70).ToArray();
        if (windows.Length == 0)
        {
            return double.NegativeInfinity;
        }

        double gate = windows.Average() / 10;
        return Decibels(windows.Where(power => power > gate).Average());
    }

    /// <summary>The loudest 0.4 seconds.</summary>
    private static double Loudest(float[][] channels, int rate) => Decibels(Windows(channels, rate).Max());

    private static double Decibels(double power) => -0.691 + 10 * Math.Log10(Math.Max(power, 1e-12));

    /// <summary>The power of windows that overlap by three quarters. A short sound counts as followed by silence.</summary>
    private static List<double> Windows(float[][] channels, int rate)
    {
        int step = (int)(Window * rate / 4);
        double[] steps = new double[Math.Max(4, channels[0].Length / step + 1)];
        foreach (float[] channel in channels)
        {
            double[] heard = Weigh(channel, rate);
            for (int i = 0; i < heard.Length; i++)
            {
                steps[i / step] += heard[i] * heard[i] / (4 * step);
            }
        }
        var windows = new List<double>();
        for (int i = 0; i + 4 <= steps.Length; i++)
        {
            windows.Add(steps[i] + steps[i + 1] + steps[i + 2] + steps[i + 3]);
        }

        return windows;
    }

    /// <summary>Lifts the treble and drops the lowest bass, as the ear does.</summary>
    private static double[] Weigh(float[] samples, int rate)
    {
        double turn = Math.Tan(Math.PI * 1681.974450955533 / rate);
        const double Sharp = 0.7071752369554196;
        double high = Math.Pow(10, 3.999843853973347 / 20);
        double middle = Math.Pow(high, 0.4996667741545416);
        double scale = 1 + turn / Sharp + turn * turn;
        double[] lifted = Apply([.. samples.Select(sample => (double)sample)],
            (high + middle * turn / Sharp + turn * turn) / scale, 2 * (turn * turn - high) / scale,
            (high - middle * turn / Sharp + turn * turn) / scale,
            2 * (turn * turn - 1) / scale, (1 - turn / Sharp + turn * turn) / scale);

        turn = Math.Tan(Math.PI * 38.13547087602444 / rate);
        const double Round = 0.5003270373238773;
        scale = 1 + turn / Round + turn * turn;
        return Apply(lifted, 1, -2, 1, 2 * (turn * turn - 1) / scale, (1 - turn / Round + turn * turn) / scale);
    }

    private static double[] Apply(double[] input, double b0, double b1, double b2, double a1, double a2)
    {
        double[] output = new double[input.Length];
        double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        for (int i = 0; i < input.Length; i++)
        {
            double y = b0 * input[i] + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            (x2, x1, y2, y1) = (x1, input[i], y1, y);
            output[i] = y;
        }
        return output;
    }
}
