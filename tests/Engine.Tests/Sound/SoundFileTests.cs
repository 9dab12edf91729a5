/*
 * Checks that a clip written as WAV by the asset builder is read back by the engine with the same
 * length, rate, channels and samples.
 */
using System.Runtime.InteropServices;
using HoardQuest.AssetBuilder.Synth.Output;
using HoardQuest.Engine.Sound;

namespace HoardQuest.Engine.Tests.Sound;

public sealed class SoundFileTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_packed_sound_comes_back_sample_for_sample(int channels)
    {
        Random random = new(1);
        // The noise runs from -1.1 to 1.1, so some samples lie beyond full scale and the packing
        // of those is tested too.
        float[][] noise = [.. Enumerable.Range(0, channels).Select(_ =>
            Enumerable.Range(0, 5000).Select(_ => (random.NextSingle() * 2.2f) - 1.1f).ToArray())];
        Clip clip = new("noise", new Kind("effect", -30, 1, 10_000, channels), noise);
        using SoundFolder folder = new();
        string path = Path.Combine(folder.Path, "noise.wav");
        File.WriteAllBytes(path, clip.ToWav());

        var file = SoundFile.Read(path);
        var (samples, rate, count) = file.Load();

        // 5000 samples at 10,000 a second last 0.5 s.
        Assert.Equal((0.5f, 10_000, channels), (file.Seconds, rate, count));
        Assert.Equal(clip.Samples(), MemoryMarshal.Cast<byte, short>(samples.AsSpan()).ToArray());
    }
}
