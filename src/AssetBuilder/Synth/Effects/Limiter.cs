namespace HoardQuest.AssetBuilder.Synth.Effects;

/// <summary>Turns peaks down just before they come, and slowly up again.</summary>
public static class Limiter
{
    private const double Ahead = 0.004;
    private const double Recovery = 0.12;

    /// <param name="loop">The sound's end runs into its start.</param>
    public static void Apply(float[][] channels, double ceiling, int rate, bool loop)
    {
        int length = channels[0].Length;
        int ahead = Math.Min(length, (int)(Ahead * rate));
        double[] gains = new double[length];
        for (int i = 0; i < length; i++)
        {
            gains[i] = Math.Min(1, ceiling / Math.Max(1e-9, channels.Max(channel => Math.Abs(channel[i]))));
        }

        if (gains.Min() >= 1)
        {
            return;
        }

        double rising = 1 - Math.Exp(-1 / (Recovery * rate));
        double[] held = Lowest(gains, ahead, loop);
        double gain = 1;
        for (int round = loop ? 0 : 1; round < 2; round++)
        {
            for (int i = 0; i < length; i++)
            {
                gains[i] = gain = Math.Min(held[i], gain + rising * (1 - gain));
            }
        }

        double[] smooth = Average(gains, ahead, loop);
        foreach (float[] channel in channels)
        {
            for (int i = 0; i < length; i++)
            {
                channel[i] = (float)(channel[i] * smooth[i]);
            }
        }
    }

    /// <summary>For each place, the smallest of its value and the next <paramref name="ahead"/>.</summary>
    private static double[] Lowest(double[] values, int ahead, bool loop)
    {
        double[] lowest = (double[])values.Clone();
        for (int i = 0; i < values.Length; i++)
        {
            if (values[i] >= 1)
            {
                continue;
            }

            for (int back = 0; back <= ahead; back++)
            {
                if (i - back >= 0 || loop)
                {
                    int at = (i - back + values.Length) % values.Length;
                    lowest[at] = Math.Min(lowest[at], values[i]);
                }
            }
        }
        return lowest;
    }

    /// <summary>For each place, the mean of the last <paramref name="count"/> values, its own included.</summary>
    private static double[] Average(double[] values, int count, bool loop)
    {
        double[] average = new double[values.Length];
        double sum = 0.0;
        for (int i = -count + 1; i < 0; i++)
        {
            sum += loop ? values[i + values.Length] : values[0];
        }

        for (int i = 0; i < values.Length; i++)
        {
            sum += values[i];
            average[i] = sum / count;
            int leaving = i - count + 1;
            sum -= leaving >= 0 ? values[leaving] : loop ? values[leaving + values.Length] : values[0];
        }
        return average;
    }
}
