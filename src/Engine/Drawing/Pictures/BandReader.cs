using System.Buffers;
using System.IO.Compression;
using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace HoardQuest.Engine.Drawing;

/// <summary>Unpacks some rows of a page that were packed together, a few at a time.</summary>
internal sealed class BandReader : IDisposable
{
    private readonly string _file;
    private readonly byte[] _stored;
    private readonly int _length;
    private BrotliDecoder _decoder;
    private int _read;

    public BandReader(string file, SafeFileHandle handle, long offset, int length)
    {
        (_file, _length) = (file, length);
        _stored = ArrayPool<byte>.Shared.Rent(length);
        if (RandomAccess.Read(handle, _stored.AsSpan(0, length), offset) < length)
        {
            throw new InvalidDataException($"{file} ends too early");
        }
    }

    /// <summary>Fills all of it with the texels that follow.</summary>
    public void Read(Span<uint> texels)
    {
        for (var pixels = MemoryMarshal.AsBytes(texels); pixels.Length > 0;)
        {
            var status = _decoder.Decompress(_stored.AsSpan(_read, _length - _read), pixels, out int read, out int written);
            _read += read;
            pixels = pixels[written..];
            if (pixels.Length > 0 && status != OperationStatus.DestinationTooSmall)
            {
                throw new InvalidDataException($"{_file} is damaged");
            }
        }
    }

    public void Dispose()
    {
        _decoder.Dispose();
        ArrayPool<byte>.Shared.Return(_stored);
    }
}
