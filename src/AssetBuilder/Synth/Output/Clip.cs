using System.Text;

namespace HoardQuest.AssetBuilder.Synth.Output;

/// <summary>A finished sound, ready to be written as a WAV file of 16 bits, with its samples packed in a chunk of their own.</summary>
public sealed record Clip(string Name, Kind Kind, float[][] Channels)
{
    public double Seconds => (double)Channels[0].Length / Kind.Rate;

    public byte[] ToWav()
    {
        int frameBytes = 2 * Channels.Length;
        int dataBytes = frameBytes * Channels[0].Length;
        byte[] packed = SamplePacker.Pack(Samples(), Channels.Length);
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(Encoding.ASCII.GetBytes("RIFF"));
        writer.Write(40 + packed.Length);
        writer.Write(Encoding.ASCII.GetBytes("WAVEfmt "));
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)Channels.Length);
        writer.Write(Kind.Rate);
        writer.Write(Kind.Rate * frameBytes);
        writer.Write((short)frameBytes);
        writer.Write((short)16);
        writer.Write(Encoding.ASCII.GetBytes("pack"));
        writer.Write(4 + packed.Length);
        writer.Write(dataBytes);
        writer.Write(packed);
        return stream.ToArray();
    }

    /// <summary>The channels' samples in turn.</summary>
    public short[] Samples()
    {
        short[] samples = new short[Channels.Length * Channels[0].Length];
        for (int i = 0; i < samples.Length; i++)
        {
            samples[i] = (short)Math.Clamp(Math.Round(Channels[i % Channels.Length][i / Channels.Length] * 32767), -32768, 32767);
        }
        return samples;
    }
}
