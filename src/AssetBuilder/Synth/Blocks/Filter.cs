namespace HoardQuest.AssetBuilder.Synth.Blocks;

/// <summary>A filter that can be retuned while it runs; one call gives all three of its outputs.</summary>
public struct Filter
{
    private double _pitch, _damping, _scale;
    private double _first, _second;

    public Filter(double frequency, double sharpness, double rate) => Tune(frequency, sharpness, rate);

    public double Low { get; private set; }
    public double Band { get; private set; }
    public double High { get; private set; }

    /// <param name="sharpness">0.7 is flat; above it the filter rings at its frequency.</param>
    public void Tune(double frequency, double sharpness, double rate)
    {
        _pitch = Math.Tan(Math.PI * Math.Clamp(frequency / rate, 0.0001, 0.45));
        _damping = 1 / sharpness;
        _scale = 1 / (1 + _pitch * (_pitch + _damping));
    }

    public void Next(double input)
    {
        High = (input - (_pitch + _damping) * _first - _second) * _scale;
        double band = _first + _pitch * High;
        Low = _second + _pitch * band;
        _first = band + _pitch * High;
        _second = Low + _pitch * band;
        Band = band * _damping;
    }
}
