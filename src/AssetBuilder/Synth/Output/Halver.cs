namespace HoardQuest.AssetBuilder.Synth.Output;

/// <summary>Halves the sample rate, after taking away what the lower rate cannot hold.</summary>
public static class Halver
{
    private const int Reach = 64;
    private static readonly float[] Weights = MakeWeights();

    /// <param name="loop">The sound's end runs into its start.</param>
    public static float[] Halve(float[] samples, bool loop)
    {
        float[] around = new float[samples.Length + 2 * Reach];
        samples.CopyTo(around, Reach);
        if (loop)
        {
            samples.AsSpan(^Reach..).CopyTo(around);
            samples.AsSpan(..Reach).CopyTo(around.AsSpan(^Reach..));
        }

        float[] half = new float[samples.Length / 2];
        for (int i = 0; i < half.Length; i++)
        {
            var near = around.AsSpan(2 * i, Weights.Length);
            float sum = 0;
            for (int j = 0; j < near.Length; j++)
            {
                sum += Weights[j] * near[j];
            }

            half[i] = sum;
        }
        return half;
    }

    private static float[] MakeWeights()
    {
        double[] weights = new double[2 * Reach + 1];
        for (int i = -Reach; i <= Reach; i++)
        {
            double turn = 0.47 * Math.PI * i;
            double window = 0.42 + 0.5 * Math.Cos(Math.PI * i / Reach) + 0.08 * Math.Cos(2 * Math.PI * i / Reach);
            weights[i + Reach] = window * (i == 0 ? 1 : Math.Sin(turn) / turn);
        }
        double sum = weights.Sum();
        return [.. weights.Select(weight => (float)(weight / sum))];
    }
}
