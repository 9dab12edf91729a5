namespace HoardQuest.AssetBuilder.Synth.Blocks;

/// <summary>How loud a held note is over time. All times are in seconds.</summary>
/// <param name="Attack">Until the note is fully there.</param>
/// <param name="Decay">How slowly it then sinks to <paramref name="Sustain"/>.</param>
/// <param name="Sustain">The level it is held at, 0 to 1.</param>
/// <param name="Release">How long it takes to vanish once let go.</param>
public readonly record struct Envelope(double Attack, double Decay, double Sustain, double Release)
{
    public double At(double time, double held)
    {
        double level = Sustain + (1 - Sustain) * Math.Exp(-Math.Max(0, time - Attack) / Decay);
        if (time < Attack)
        {
            level *= Smooth(time / Attack);
        }

        if (time > held)
        {
            level *= Smooth(1 - (time - held) / Release);
        }

        return level;
    }

    /// <summary>An even curve from 0 to 1 without corners at its ends.</summary>
    public static double Smooth(double part)
    {
        part = Math.Clamp(part, 0, 1);
        return part * part * (3 - 2 * part);
    }
}
