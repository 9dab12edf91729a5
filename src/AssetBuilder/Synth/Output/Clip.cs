using System.Text;

namespace HoardQuest.AssetBuilder.Synth.Output;

/// <summary>A finished sound, ready to be written as a WAV file of 16 bits.</summary>
public sealed record Clip(string Name, Kind Kind, bool Loop, float[][] Channels)
{
    private const int HeaderBytes = 44;

    public double Seconds => (double)Channels[0].Length / Kind.Rate;

    public double Peak => 20 * Math.Log10(Channels.Max(channel => channel.Max(Math.Abs)));

    public double Loudness { get; } = Output.Loudness.Of(Channels, Kind, Loop);

    public byte[] ToWav()
    {
        var frameBytes = 2 * Channels.Length;
        var dataBytes = frameBytes * Channels[0].Length;
        var stream = new MemoryStream(HeaderBytes + dataBytes);
        using var writer = new BinaryWriter(stream);
        writer.Write(Encoding.ASCII.GetBytes("RIFF"));
        writer.Write(HeaderBytes - 8 + dataBytes);
        writer.Write(Encoding.ASCII.GetBytes("WAVEfmt "));
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)Channels.Length);
        writer.Write(Kind.Rate);
        writer.Write(Kind.Rate * frameBytes);
        writer.Write((short)frameBytes);
        writer.Write((short)16);
        writer.Write(Encoding.ASCII.GetBytes("data"));
        writer.Write(dataBytes);
        for (var i = 0; i < Channels[0].Length; i++)
        {
            foreach (var channel in Channels)
            {
                writer.Write((short)Math.Clamp(Math.Round(channel[i] * 32767), -32768, 32767));
            }
        }
        return stream.ToArray();
    }
}
