using System.Buffers;
using System.IO.Compression;
using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace HoardQuest.Engine.Drawing;

/// <summary>
/// Unpacks some rows of a page that were packed together. They can be read a few at a time, so that a page that is halved never lies in
/// memory in its full size.
/// </summary>
internal sealed class BandReader(string file, SafeFileHandle handle, PagePixels.Band band, int width) : IDisposable
{
    private const int BufferBytes = 1 << 16;
    private const int MostColors = 1 << 16;

    private readonly byte[] _buffer = ArrayPool<byte>.Shared.Rent(BufferBytes);
    private readonly long _end = band.Offset + band.Length;
    private long _next = band.Offset;
    private Range _packed;
    private BrotliDecoder _decoder;
    private uint[]? _palette;

    /// <summary>Fills whole rows with the texels that follow.</summary>
    public void Read(Span<uint> texels)
    {
        if (band.Colors > 0)
        {
            ReadNumbered(texels);
            return;
        }

        Unpack(MemoryMarshal.AsBytes(texels));
        if (!band.HoldsSteps)
        {
            return;
        }

        for (int row = 0; row < texels.Length; row += width)
        {
            AddUp(texels.Slice(row, width));
        }
    }

    public void Dispose()
    {
        _decoder.Dispose();
        ArrayPool<byte>.Shared.Return(_buffer);
        if (_palette != null)
        {
            ArrayPool<uint>.Shared.Return(_palette);
        }
    }

    // All four channels at a time: their highest bits are added separately, so that none carries over into its neighbour.
    private static void AddUp(Span<uint> row)
    {
        const uint Highest = 0x80808080;
        uint color = 0;
        foreach (ref uint texel in row)
        {
            color = ((color & ~Highest) + (texel & ~Highest)) ^ ((color ^ texel) & Highest);
            texel = color;
        }
    }

    // The numbers are unpacked into the second half of the texels' own memory. Each is read before a colour overwrites it.
    private void ReadNumbered(Span<uint> texels)
    {
        uint[] palette = _palette ??= ReadPalette();
        var numbers = MemoryMarshal.Cast<uint, ushort>(texels)[texels.Length..];
        Unpack(MemoryMarshal.AsBytes(numbers));
        for (int i = 0; i < texels.Length; i++)
        {
            texels[i] = palette[numbers[i]];
        }
    }

    // The palette has room for every number, so that a damaged file can't ask for a colour beyond its end.
    private uint[] ReadPalette()
    {
        uint[] palette = ArrayPool<uint>.Shared.Rent(MostColors);
        Unpack(MemoryMarshal.AsBytes(palette.AsSpan(0, band.Colors)));
        for (int i = 1; i < band.Colors; i++)
        {
            palette[i] += palette[i - 1];
        }

        return palette;
    }

    private void Unpack(Span<byte> pixels)
    {
        while (pixels.Length > 0)
        {
            var status = _decoder.Decompress(_buffer.AsSpan(_packed), pixels, out int read, out int written);
            pixels = pixels[written..];
            _packed = (_packed.Start.Value + read).._packed.End;
            if (status == OperationStatus.NeedMoreData)
            {
                Refill();
            }
            else if (status == OperationStatus.InvalidData || (status == OperationStatus.Done && pixels.Length > 0))
            {
                throw new InvalidDataException($"{file} is damaged");
            }
        }
    }

    private void Refill()
    {
        int read = RandomAccess.Read(handle, _buffer.AsSpan(0, (int)Math.Min(_buffer.Length, _end - _next)), _next);
        if (read == 0)
        {
            throw new InvalidDataException($"{file} ends too early");
        }

        _next += read;
        _packed = ..read;
    }
}
