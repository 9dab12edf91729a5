using HoardQuest.Engine.Sound;

namespace HoardQuest.Engine.Tests.Sound;

/// <summary>A folder of small WAV files with noiseless sounds of known length.</summary>
public sealed class SoundFolder : IDisposable
{
    private const int Rate = 1000;

    public string Path { get; } = Directory.CreateTempSubdirectory("sounds").FullName;

    public List<string> Log { get; } = [];

    public Speakers Silent => Speakers.Silent(Path, Log.Add);

    public SoundFolder With(string file, float seconds)
    {
        byte[] samples = new byte[(int)(2 * Rate * seconds)];
        using var writer = new BinaryWriter(File.Create(System.IO.Path.Combine(Path, file)));
        writer.Write("RIFF"u8);
        writer.Write(36 + 10 + samples.Length);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(Rate);
        writer.Write(2 * Rate);
        writer.Write((short)2);
        writer.Write((short)16);
        // Editors like to add chunks of their own, padded to an even size.
        writer.Write("note"u8);
        writer.Write(1);
        writer.Write((short)0);
        writer.Write("data"u8);
        writer.Write(samples.Length);
        writer.Write(samples);
        return this;
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
