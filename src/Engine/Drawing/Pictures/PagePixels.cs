using System.IO.Compression;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace HoardQuest.Engine.Drawing;

/// <summary>Where a page has its pixels from. Reading them is work for other threads than the main one.</summary>
internal interface IPagePixels
{
    /// <summary>The page in full size, then each time halved down to a single texel, as small pictures need it.</summary>
    uint[][] Read();
}

/// <summary>Pixels that came after the game was built.</summary>
internal sealed class MemoryPixels(uint[] texels, int width, int height) : IPagePixels
{
    public uint[][] Read() => PagePixels.WithSmallerOnes(texels, width, height);
}

/// <summary>Pixels that are stored in an atlas.</summary>
internal sealed class PagePixels(string file, int width, int height, int bandRows, PagePixels.Band[] bands) : IPagePixels
{
    /// <summary>Some rows of the page, packed by themselves so that several threads can unpack it.</summary>
    public readonly record struct Band(long Offset, int Length);

    public uint[][] Read()
    {
        uint[] texels = GC.AllocateUninitializedArray<uint>(width * height);
        using (var handle = File.OpenHandle(file))
        {
            Parallel.For(0, bands.Length, i => ReadBand(handle, i, texels));
        }

        return WithSmallerOnes(texels, width, height);
    }

    internal static uint[][] WithSmallerOnes(uint[] texels, int width, int height)
    {
        uint[][] levels = [texels];
        var (w, h) = (width, height);
        while (w > 1 || h > 1)
        {
            levels = [.. levels, Halve(levels[^1], w, h)];
            (w, h) = (Math.Max(1, w / 2), Math.Max(1, h / 2));
        }

        return levels;
    }

    private void ReadBand(SafeFileHandle handle, int index, uint[] texels)
    {
        var band = bands[index];
        int first = index * bandRows, rows = Math.Min(bandRows, height - first);
        var target = MemoryMarshal.AsBytes(texels.AsSpan(first * width, rows * width));
        byte[] stored = GC.AllocateUninitializedArray<byte>(band.Length);
        if (RandomAccess.Read(handle, stored, band.Offset) < band.Length)
        {
            throw new InvalidDataException($"{file} ends too early");
        }

        using var stream = new DeflateStream(new MemoryStream(stored), CompressionMode.Decompress);
        stream.ReadExactly(target);
    }

    private static uint[] Halve(uint[] from, int width, int height)
    {
        const int WorthSharing = 1 << 16;
        int w = Math.Max(1, width / 2), h = Math.Max(1, height / 2);
        uint[] to = GC.AllocateUninitializedArray<uint>(w * h);
        int bands = to.Length > WorthSharing ? Environment.ProcessorCount : 1;
        if (bands == 1)
        {
            HalveRows(from, width, height, to, 0, h);
        }
        else
        {
            Parallel.For(0, bands, i => HalveRows(from, width, height, to, h * i / bands, h * (i + 1) / bands));
        }

        return to;
    }

    // The first pages come long before the runtime would find out by itself that this loop is worth optimising.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void HalveRows(uint[] from, int width, int height, uint[] to, int first, int end)
    {
        int w = Math.Max(1, width / 2);
        int right = width > 1 ? 1 : 0, below = height > 1 ? width : 0;
        for (int y = first; y < end; y++)
        {
            int at = 2 * y * width;
            for (int x = 0; x < w; x++, at += 2)
            {
                to[y * w + x] = Mean(from[at], from[at + right], from[at + below], from[at + below + right]);
            }
        }
    }

    // Two colours at a time, with room above each for the carry.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Mean(uint a, uint b, uint c, uint d)
    {
        const uint Even = 0x00FF00FF, Half = 0x00020002;
        uint low = (a & Even) + (b & Even) + (c & Even) + (d & Even) + Half;
        uint high = ((a >> 8) & Even) + ((b >> 8) & Even) + ((c >> 8) & Even) + ((d >> 8) & Even) + Half;
        return ((low >> 2) & Even) | (((high >> 2) & Even) << 8);
    }
}
