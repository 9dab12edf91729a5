using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>Writes the window's icon as a bitmap, the one format that every desktop's window accepts.</summary>
public static class IconBuilder
{
    private const int FileHeader = 14;
    private const int ImageHeader = 108;
    private const int MaskedColours = 3;

    public static void Build(string svg, string output, Action<AssetException> report)
    {
        try
        {
            var icon = Drawing.Read("icon", svg);
            var raster = Raster.Draw(File.ReadAllText(svg), icon.Width, icon.Height, new Raster.Manner { KeepsBorders = true });
            File.WriteAllBytes(output, ToBitmap(raster));
        }
        catch (FormatException slip)
        {
            report(new AssetException(svg, 1, slip.Message, slip));
        }
    }

    private static byte[] ToBitmap(Raster raster)
    {
        int start = FileHeader + ImageHeader;
        byte[] file = new byte[start + raster.Texels.Length * 4];
        file[0] = (byte)'B';
        file[1] = (byte)'M';
        Write(file, 2, file.Length, 0, start, ImageHeader, raster.Width, -raster.Height, 1 | 32 << 16, MaskedColours, raster.Texels.Length * 4);
        Write(file, FileHeader + 40, 0xFF, 0xFF00, 0xFF0000, unchecked((int)0xFF000000));
        MemoryMarshal.AsBytes<uint>(raster.Texels).CopyTo(file.AsSpan(start));
        return file;
    }

    private static void Write(byte[] file, int at, params ReadOnlySpan<int> numbers)
    {
        foreach (int number in numbers)
        {
            BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(at), number);
            at += 4;
        }
    }
}
