using System.Buffers.Binary;

namespace HoardQuest.Engine.Sound;

/// <summary>A WAV file and how long it plays.</summary>
internal sealed record SoundFile(string Path, float Seconds)
{
    private const int ChunkHeader = 8;

    /// <exception cref="InvalidDataException">The file is no WAV file.</exception>
    public static SoundFile Read(string path)
    {
        using var file = File.OpenRead(path);
        try
        {
            return new SoundFile(path, ReadLength(file));
        }
        catch (EndOfStreamException e)
        {
            throw new InvalidDataException("the file ends too early", e);
        }
    }

    private static float ReadLength(FileStream file)
    {
        Span<byte> bytes = stackalloc byte[16];
        file.ReadExactly(bytes[..12]);
        if (!bytes[..4].SequenceEqual("RIFF"u8) || !bytes[8..12].SequenceEqual("WAVE"u8))
        {
            throw new InvalidDataException("this is no WAV file");
        }

        uint bytesPerSecond = 0;
        while (true)
        {
            file.ReadExactly(bytes[..ChunkHeader]);
            var size = BinaryPrimitives.ReadUInt32LittleEndian(bytes[4..]);
            var end = file.Position + size + size % 2;
            if (bytes[..4].SequenceEqual("data"u8))
            {
                return bytesPerSecond > 0 ? (float)size / bytesPerSecond : throw new InvalidDataException("its samples have no format");
            }

            if (bytes[..4].SequenceEqual("fmt "u8))
            {
                file.ReadExactly(bytes);
                bytesPerSecond = BinaryPrimitives.ReadUInt32LittleEndian(bytes[8..]);
            }
            file.Position = end;
        }
    }
}
