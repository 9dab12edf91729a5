using System.Buffers.Binary;
using System.IO.Compression;
using System.Runtime.InteropServices;

namespace HoardQuest.Engine.Sound;

/// <summary>A WAV file and how long it plays. Its samples are stored as they are, or packed in a chunk of their own.</summary>
internal sealed record SoundFile(string Path, float Seconds)
{
    private const int ChunkHeader = 8;
    private const int RateField = 4;
    private const int BytesPerSecondField = 8;

    /// <exception cref="InvalidDataException">The file isn't a complete WAV file.</exception>
    public static SoundFile Read(string path)
    {
        using var file = File.OpenRead(path);
        byte[] format = new byte[16];
        var (_, size) = FindSamples(file, format);
        uint bytesPerSecond = BinaryPrimitives.ReadUInt32LittleEndian(format.AsSpan(BytesPerSecondField));
        return new SoundFile(
            path, bytesPerSecond > 0 ? (float)size / bytesPerSecond : throw new InvalidDataException("its samples have no format"));
    }

    /// <summary>The samples of 16 bits, with their rate and the number of channels.</summary>
    public (byte[] Samples, int Rate, int Channels) Load()
    {
        using var file = File.OpenRead(Path);
        byte[] format = new byte[16];
        var (isPacked, size) = FindSamples(file, format);
        int channels = BinaryPrimitives.ReadUInt16LittleEndian(format.AsSpan(2));
        byte[] samples = new byte[size];
        if (isPacked)
        {
            using var packed = new BrotliStream(file, CompressionMode.Decompress);
            packed.ReadExactly(samples);
            samples = Unpack(samples, channels);
        }
        else
        {
            file.ReadExactly(samples);
        }

        return (samples, BinaryPrimitives.ReadInt32LittleEndian(format.AsSpan(RateField)), channels);
    }

    /// <summary>Goes to the first sample, and tells how many bytes all of them take once they are unpacked.</summary>
    private static (bool IsPacked, int Size) FindSamples(FileStream file, Span<byte> format)
    {
        Span<byte> bytes = stackalloc byte[12];
        try
        {
            file.ReadExactly(bytes);
            if (!bytes[..4].SequenceEqual("RIFF"u8) || !bytes[8..].SequenceEqual("WAVE"u8))
            {
                throw new InvalidDataException("this is no WAV file");
            }

            while (true)
            {
                file.ReadExactly(bytes[..ChunkHeader]);
                int size = BinaryPrimitives.ReadInt32LittleEndian(bytes[4..]);
                long end = file.Position + size + size % 2;
                if (bytes[..4].SequenceEqual("data"u8))
                {
                    return (false, size);
                }

                if (bytes[..4].SequenceEqual("pack"u8))
                {
                    file.ReadExactly(bytes[..4]);
                    return (true, BinaryPrimitives.ReadInt32LittleEndian(bytes));
                }

                if (bytes[..4].SequenceEqual("fmt "u8))
                {
                    file.ReadExactly(format);
                }

                file.Position = end;
            }
        }
        catch (EndOfStreamException e)
        {
            throw new InvalidDataException("the file ends too early", e);
        }
    }

    // Each sample is stored as its distance from where the three before it lead, first all low bytes and then all high ones.
    private static byte[] Unpack(byte[] packed, int channels)
    {
        byte[] unpacked = new byte[packed.Length];
        var samples = MemoryMarshal.Cast<byte, short>(unpacked.AsSpan());
        for (int i = 0; i < samples.Length; i++)
        {
            int stored = packed[i] | (packed[samples.Length + i] << 8);
            int a = i >= channels ? samples[i - channels] : 0;
            int b = i >= 2 * channels ? samples[i - 2 * channels] : 0;
            int c = i >= 3 * channels ? samples[i - 3 * channels] : 0;
            samples[i] = (short)(((stored >> 1) ^ -(stored & 1)) + 3 * a - 3 * b + c);
        }

        return unpacked;
    }
}
