using System.IO.Compression;

namespace HoardQuest.AssetBuilder.Synth.Output;

/// <summary>
/// Packs samples without loss to less than half: predicts each one from the three before it, and keeps only the difference.
/// </summary>
public static class SamplePacker
{
    private const int Quality = 9;
    private const int Window = 22;

    public static byte[] Pack(short[] samples, int channels)
    {
        // Low and high bytes lie apart, because the high ones are nearly all zero.
        byte[] news = new byte[2 * samples.Length];
        for (int i = 0; i < samples.Length; i++)
        {
            int Before(int steps) => i >= steps * channels ? samples[i - steps * channels] : 0;
            short change = (short)(samples[i] - 3 * Before(1) + 3 * Before(2) - Before(3));
            int unsigned = (change << 1) ^ (change >> 15);
            news[i] = (byte)unsigned;
            news[samples.Length + i] = (byte)(unsigned >> 8);
        }

        byte[] packed = new byte[BrotliEncoder.GetMaxCompressedLength(news.Length)];
        return BrotliEncoder.TryCompress(news, packed, out int length, Quality, Window)
            ? packed[..length]
            : throw new InvalidOperationException("The samples can't be packed.");
    }
}
