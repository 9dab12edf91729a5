namespace HoardQuest.AssetBuilder.Synth.Effects;

/// <summary>Two slowly drifting copies, one for each ear.</summary>
/// <param name="loopSeconds">The drift comes back to its start after this time, so that a loop closes.</param>
public sealed class Chorus(double loopSeconds, double rate)
{
    private readonly double[] _line = new double[(int)(0.04 * rate)];
    private readonly double _step = 2 * Math.PI * Math.Max(1, Math.Round(0.6 * loopSeconds)) / (loopSeconds * rate);
    private long _count;

    public (double Left, double Right) Next(double input)
    {
        _line[_count % _line.Length] = input;
        double left = Read(0.014 + 0.004 * Math.Sin(_step * _count));
        double right = Read(0.019 + 0.004 * Math.Cos(_step * _count));
        _count++;
        return (left, right);
    }

    private double Read(double delay)
    {
        double place = _count - delay * rate + _line.Length;
        long whole = (long)Math.Floor(place);
        double part = place - whole;
        return (1 - part) * _line[whole % _line.Length] + part * _line[(whole + 1) % _line.Length];
    }
}
