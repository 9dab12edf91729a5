using System.Buffers.Binary;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>
/// Writes the icon as a bitmap, the one format that every desktop's window accepts, as Windows wants it for a program, and as a file that
/// the game can show with its messages.
/// </summary>
public static class IconBuilder
{
    private const int FileHeader = 14;
    private const int ImageHeader = 108;
    private const int MaskedColours = 3;
    private const int IconHeader = 6;
    private const int IconEntry = 16;

    // The widths in which Windows shows it: the smallest in a list of files, the largest on a big tile.
    private static readonly int[] Sizes = [16, 24, 32, 48, 64, 256];

    public static void Build(string svg, string folder, string content, Action<AssetException> report)
    {
        try
        {
            var icon = Drawing.Read("icon", svg);
            string text = File.ReadAllText(svg);
            Raster Draw(int width) =>
                Raster.Draw(text, icon.Width, icon.Height, new Raster.Manner { KeepsBorders = true, Scale = (float)width / icon.Width });
            File.WriteAllBytes(Path.Combine(folder, "Icon.bmp"), ToBitmap(Draw(icon.Width)));
            File.WriteAllBytes(Path.Combine(content, "icon.png"), ToPng(Draw(icon.Width)));
            File.WriteAllBytes(Path.Combine(folder, "Icon.ico"), ToIcon([.. Sizes.Select(Draw)]));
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
        Write(
            file, 2, file.Length, 0, start,
            ImageHeader, raster.Width, -raster.Height, 1 | 32 << 16, MaskedColours, raster.Texels.Length * 4);
        Write(file, FileHeader + 40, 0xFF, 0xFF00, 0xFF0000, unchecked((int)0xFF000000));
        MemoryMarshal.AsBytes<uint>(raster.Texels).CopyTo(file.AsSpan(start));
        return file;
    }

    private static byte[] ToIcon(Raster[] rasters)
    {
        byte[][] pictures = [.. rasters.Select(ToPng)];
        byte[] head = new byte[IconHeader + IconEntry * rasters.Length];
        Write(head, 0, 1 << 16, rasters.Length);
        int start = head.Length;
        for (int i = 0; i < rasters.Length; i++)
        {
            // A byte is too small for 256, which is written as 0.
            int entry = IconHeader + IconEntry * i;
            (head[entry], head[entry + 1]) = ((byte)rasters[i].Width, (byte)rasters[i].Height);
            Write(head, entry + 4, 1 | 32 << 16, pictures[i].Length, start);
            start += pictures[i].Length;
        }

        return [.. head, .. pictures.SelectMany(static picture => picture)];
    }

    private static byte[] ToPng(Raster raster)
    {
        SKImageInfo size = new(raster.Width, raster.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var image = SKImage.FromPixelCopy(size, MemoryMarshal.AsBytes<uint>(raster.Texels));
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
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
