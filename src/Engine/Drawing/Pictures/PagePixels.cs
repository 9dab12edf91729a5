using System.Buffers;
using System.Runtime.CompilerServices;

namespace HoardQuest.Engine.Drawing;

/// <summary>Where a page gets its pixels from. Reading them is work for other threads than the main one.</summary>
internal interface IPagePixels
{
    /// <param name="isHalved">Leaves out the full size, which a small window can't show anyway.</param>
    PageTexels Read(bool isHalved);
}

/// <summary>A page as the graphics card gets it.</summary>
/// <param name="Width">In texels.</param>
/// <param name="Height">In texels.</param>
/// <param name="Levels">The page in this size, then halved again and again down to one texel, for pictures that are drawn small.</param>
internal sealed record PageTexels(int Width, int Height, uint[][] Levels)
{
    public static PageTexels From(uint[] texels, int width, int height)
    {
        List<uint[]> levels = [texels];
        var (w, h) = (width, height);
        while (w > 1 || h > 1)
        {
            levels.Add(Halve(levels[^1], w, h));
            (w, h) = (Math.Max(1, w / 2), Math.Max(1, h / 2));
        }

        return new PageTexels(width, height, [.. levels]);
    }

    /// <summary>Makes one texel of every four. Both spans hold whole rows, from top to bottom.</summary>
    // The first pages come long before the runtime would find out by itself that this loop is worth optimising.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Halve(ReadOnlySpan<uint> from, int width, Span<uint> to)
    {
        int w = Math.Max(1, width / 2);
        int right = width > 1 ? 1 : 0, below = from.Length > width ? width : 0;
        for (int y = 0; y < to.Length / w; y++)
        {
            int at = 2 * y * width;
            for (int x = 0; x < w; x++, at += 2)
            {
                to[y * w + x] = Mean(from[at], from[at + right], from[at + below], from[at + below + right]);
            }
        }
    }

    private static uint[] Halve(uint[] from, int width, int height)
    {
        const int WorthSharing = 1 << 16;
        int w = Math.Max(1, width / 2), h = Math.Max(1, height / 2);
        uint[] to = GC.AllocateUninitializedArray<uint>(w * h);
        int bands = to.Length > WorthSharing ? Environment.ProcessorCount : 1;
        if (bands == 1)
        {
            Halve(from, width, to);
            return to;
        }

        Parallel.For(0, bands, i =>
        {
            int first = h * i / bands, end = h * (i + 1) / bands;
            Halve(from.AsSpan(2 * first * width, 2 * (end - first) * width), width, to.AsSpan(first * w, (end - first) * w));
        });
        return to;
    }

    // Two channels at a time, with room above each for the carry.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Mean(uint a, uint b, uint c, uint d)
    {
        const uint Even = 0x00FF00FF, Half = 0x00020002;
        uint low = (a & Even) + (b & Even) + (c & Even) + (d & Even) + Half;
        uint high = ((a >> 8) & Even) + ((b >> 8) & Even) + ((c >> 8) & Even) + ((d >> 8) & Even) + Half;
        return ((low >> 2) & Even) | (((high >> 2) & Even) << 8);
    }
}

/// <summary>Pixels of a picture that the game was not built with. Such pictures are small, so their full size is always kept.</summary>
internal sealed class MemoryPixels(uint[] texels, int width, int height) : IPagePixels
{
    public PageTexels Read(bool isHalved) => PageTexels.From(texels, width, height);
}

/// <summary>Pixels that are stored in an atlas.</summary>
internal sealed class PagePixels(string file, int width, int height, int bandRows, PagePixels.Band[] bands) : IPagePixels
{
    /// <summary>Some rows of the page, packed by themselves so that several threads can unpack it.</summary>
    /// <param name="Offset">Where it begins in the file.</param>
    /// <param name="Length">In bytes.</param>
    /// <param name="HoldsSteps">Each texel is stored as what it adds to the one on its left.</param>
    /// <param name="Colors">The size of its palette, if each texel is stored as the number of its colour, and otherwise 0.</param>
    public readonly record struct Band(long Offset, int Length, bool HoldsSteps, int Colors);

    // Rows that are unpacked before they are halved, so that the page never exists in its full size.
    private const int StripeRows = 16;

    public PageTexels Read(bool isHalved)
    {
        var (w, h) = isHalved ? (width / 2, height / 2) : (width, height);
        uint[] texels = GC.AllocateUninitializedArray<uint>(w * h);
        using (var handle = File.OpenHandle(file))
        {
            Parallel.For(0, bands.Length, i =>
            {
                using var band = new BandReader(file, handle, bands[i], width);
                int first = i * bandRows, rows = Math.Min(bandRows, height - first);
                if (isHalved)
                {
                    ReadHalved(band, rows, texels.AsSpan(first / 2 * w, rows / 2 * w));
                }
                else
                {
                    band.Read(texels.AsSpan(first * w, rows * w));
                }
            });
        }

        return PageTexels.From(texels, w, h);
    }

    private void ReadHalved(BandReader band, int rows, Span<uint> halved)
    {
        uint[] rented = ArrayPool<uint>.Shared.Rent(StripeRows * width);
        for (int row = 0; row < rows; row += StripeRows)
        {
            int count = Math.Min(StripeRows, rows - row);
            var stripe = rented.AsSpan(0, count * width);
            band.Read(stripe);
            PageTexels.Halve(stripe, width, halved.Slice(row / 2 * (width / 2), count / 2 * (width / 2)));
        }

        ArrayPool<uint>.Shared.Return(rented);
    }
}
