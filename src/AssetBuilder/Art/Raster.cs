using System.Drawing;
using System.Runtime.InteropServices;
using SkiaSharp;
using Svg.Skia;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>The pixels of a picture without its empty borders, premultiplied, four bytes each.</summary>
/// <param name="Trim">Where they lie on the canvas, in the picture's own pixels.</param>
/// <param name="Width">In texels, which are more or fewer than pixels when the picture is stored at another scale.</param>
public sealed record Raster(Rectangle Trim, int Width, int Height, uint[] Texels)
{
    // A picture that is turned needs a soft edge, and two texels keep it soft at half the size.
    private const int Border = 2;
    private const uint Alpha = 0xFF000000;
    private const uint FaintestAlpha = 2u << 24;

    // Whatever is fainter is a shadow or light, and doesn't count for the skyline.
    private const uint SolidAlpha = 160u << 24;
    private const int StripWidth = 8;

    /// <summary>How a drawing becomes pixels.</summary>
    public readonly record struct Manner()
    {
        /// <summary>How far the drawing may reach beyond its canvas, in whole and even pixels.</summary>
        public int Room { get; init; }

        /// <summary>Texels for each pixel; an exact binary fraction, such as 1.25 or 1/16.</summary>
        public float Scale { get; init; } = 1;

        /// <summary>How far the drawing is smeared up and down, in pixels.</summary>
        public float Blur { get; init; }

        /// <summary>How many values red, green, blue and opacity can have.</summary>
        public int Shades { get; init; } = 256;

        /// <summary>Whether empty borders stay. Nine-slice margins need them: they count from the edge of the canvas.</summary>
        public bool KeepsBorders { get; init; }
    }

    /// <summary>Whether solid pixels fill most of the rectangle.</summary>
    public bool IsMassive => 2 * Texels.Count(static texel => (texel & Alpha) >= SolidAlpha) > Texels.Length;

    public static Raster Empty { get; } = new(Rectangle.Empty, 0, 0, []);

    public static Raster Draw(string svg, int width, int height, Manner manner)
    {
        var (room, scale, blur) = (manner.Room, manner.Scale, manner.Blur);
        using var source = new SKSvg();
        var drawing = source.FromSvg(svg) ?? throw new FormatException("the picture cannot be drawn");
        var size = new SKImageInfo(
            Scaled(width + 2 * room, scale), Scaled(height + 2 * room, scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var bitmap = new SKBitmap(size);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            canvas.Scale(scale);
            canvas.Translate(room, room);
            if (blur > 0)
            {
                DrawBlurred(canvas, drawing, blur);
            }
            else
            {
                canvas.DrawPicture(drawing);
            }
        }

        if (manner.Shades < 256)
        {
            Round(bitmap.GetPixelSpan(), manner.Shades);
        }

        var all = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var used = manner.KeepsBorders ? new Rectangle(0, 0, bitmap.Width, bitmap.Height) : Used(all, bitmap.Width, bitmap.Height);
        return used.IsEmpty ? Empty : Cut(all, bitmap.Width, bitmap.Height, used, scale, room);
    }

    /// <summary>How far down each strip of a canvas is empty with these layers on it, in pixels from its upper edge.</summary>
    public static int[] Skyline(IEnumerable<Raster> layers, int width, int height)
    {
        int[] skyline = new int[(width + StripWidth - 1) / StripWidth];
        Array.Fill(skyline, height);
        foreach (var layer in layers.Where(static layer => layer.Width > 0))
        {
            float scale = (float)layer.Width / layer.Trim.Width;
            for (int x = 0; x < layer.Width; x++)
            {
                int strip = (int)MathF.Floor((layer.Trim.X + (x / scale)) / StripWidth), y = 0;
                while (y < layer.Height && (layer.Texels[(y * layer.Width) + x] & Alpha) < SolidAlpha)
                {
                    y++;
                }

                if (strip >= 0 && strip < skyline.Length && y < layer.Height)
                {
                    skyline[strip] = Math.Min(skyline[strip], layer.Trim.Y + (int)(y / scale));
                }
            }
        }

        return skyline;
    }

    private static void DrawBlurred(SKCanvas canvas, SKPicture drawing, float blur)
    {
        using var filter = SKImageFilter.CreateBlur(0, blur / 2);
        using var paint = new SKPaint { ImageFilter = filter };
        canvas.SaveLayer(paint);
        canvas.DrawPicture(drawing);
        canvas.Restore();
    }

    // The same steps for colours and opacity, so that no colour becomes stronger than its opacity allows.
    private static void Round(Span<byte> values, int shades)
    {
        float step = 255f / (shades - 1);
        byte[] nearest = [.. Enumerable.Range(0, 256).Select(value => (byte)MathF.Round(MathF.Round(value / step) * step))];
        foreach (ref byte value in values)
        {
            value = nearest[value];
        }
    }

    private static int Scaled(int pixels, float scale) => (int)MathF.Ceiling(pixels * scale);

    private static Rectangle Used(ReadOnlySpan<uint> texels, int width, int height)
    {
        int left = width, right = -1, top = height, bottom = -1;
        for (int y = 0; y < height; y++)
        {
            var row = texels.Slice(y * width, width);
            int first = 0, last = width - 1;
            while (first < width && (row[first] & Alpha) < FaintestAlpha)
            {
                first++;
            }

            if (first == width)
            {
                continue;
            }

            while ((row[last] & Alpha) < FaintestAlpha)
            {
                last--;
            }

            (left, right) = (Math.Min(left, first), Math.Max(right, last));
            (top, bottom) = (Math.Min(top, y), y);
        }

        return right < 0 ? Rectangle.Empty : Rectangle.FromLTRB(left, top, right + 1, bottom + 1);
    }

    private static Raster Cut(ReadOnlySpan<uint> all, int width, int height, Rectangle used, float scale, int room)
    {
        // Whole pixels whose edges fall on whole texels: every second one when a scale has a half, every fourth when it has a quarter.
        int step = 1;
        while (step * scale % 1 != 0)
        {
            step *= 2;
        }

        int Down(int texel) => (int)MathF.Floor((texel - Border) / scale / step) * step;
        int Up(int texel) => (int)MathF.Ceiling((texel + Border) / scale / step) * step;
        var pixels = Rectangle.FromLTRB(Down(used.Left), Down(used.Top), Up(used.Right), Up(used.Bottom));
        pixels.Intersect(new Rectangle(0, 0, (int)(width / scale), (int)(height / scale)));

        var (x, y, w, h) = ((int)(pixels.X * scale), (int)(pixels.Y * scale), (int)(pixels.Width * scale), (int)(pixels.Height * scale));
        uint[] texels = new uint[w * h];
        for (int row = 0; row < h; row++)
        {
            all.Slice((y + row) * width + x, w).CopyTo(texels.AsSpan(row * w, w));
        }

        pixels.Offset(-room, -room);
        return new Raster(pixels, w, h, texels);
    }
}
