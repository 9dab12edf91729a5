namespace HoardQuest.AssetBuilder.Synth.Effects;

/// <summary>A reverberating room: eight echoes that feed one another and grow darker each time round.</summary>
public sealed class Room
{
    private static readonly double[] Walls = [0.0297, 0.0371, 0.0411, 0.0437, 0.0533, 0.0597, 0.0677, 0.0731];
    private static readonly double[] Corners = [0.0047, 0.0036, 0.0127, 0.0093];

    private readonly Line[] _echoes;
    private readonly Line[] _diffusers;
    private readonly double[] _loss;
    private readonly double[] _soft = new double[Walls.Length];
    private readonly double _dark;

    /// <param name="seconds">Until the echo has died away.</param>
    /// <param name="dark">0 for tiles, 1 for carpets.</param>
    public Room(double seconds, double dark, double rate)
    {
        _echoes = [.. Walls.Select(wall => new Line((int)(wall * rate)))];
        _diffusers = [.. Corners.Select(corner => new Line((int)(corner * rate)))];
        _loss = [.. Walls.Select(wall => Math.Pow(10, -3 * wall / seconds))];
        _dark = Math.Exp(-2 * Math.PI * (9000 * Math.Pow(0.15, dark)) / rate);
    }

    public (double Left, double Right) Next(double input)
    {
        foreach (var diffuser in _diffusers)
        {
            double old = diffuser.Read();
            double fresh = input + 0.6 * old;
            diffuser.Write(fresh);
            input = old - 0.6 * fresh;
        }

        double sum = 0;
        for (int i = 0; i < _echoes.Length; i++)
        {
            _soft[i] = _dark * _soft[i] + (1 - _dark) * _loss[i] * _echoes[i].Read();
            sum += _soft[i];
        }
        // Each wall hears all the others, which keeps the energy and blurs the echoes.
        for (int i = 0; i < _echoes.Length; i++)
        {
            _echoes[i].Write(input + _soft[i] - sum / 4);
        }

        return (_soft[0] - _soft[2] + _soft[4] - _soft[6], _soft[1] - _soft[3] + _soft[5] - _soft[7]);
    }

    private sealed class Line(int length)
    {
        private readonly double[] _samples = new double[length];
        private int _at;

        public double Read() => _samples[_at];

        public void Write(double value)
        {
            _samples[_at] = value;
            _at = _at + 1 == _samples.Length ? 0 : _at + 1;
        }
    }
}
