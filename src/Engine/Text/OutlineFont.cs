using FontStashSharp.Interfaces;
using FontStashSharp.Rasterizers.StbTrueTypeSharp;

namespace HoardQuest.Engine.Text;

/// <summary>Loads a font whose glyphs are grown by a share of their size: the outline that is drawn below the text.</summary>
internal sealed class OutlineFontLoader(float share) : IFontLoader
{
    private readonly StbTrueTypeSharpLoader _plain = new(new StbTrueTypeSharpSettings());

    public IFontSource Load(byte[] data) => new OutlineFontSource(_plain.Load(data), share);
}

internal sealed class OutlineFontSource(IFontSource plain, float share) : IFontSource
{
    public int? GetGlyphId(int codepoint) => plain.GetGlyphId(codepoint);

    public int GetGlyphKernAdvance(int left, int right, float size) => plain.GetGlyphKernAdvance(left, right, size);

    public void GetMetricsForSize(float size, out int ascent, out int descent, out int lineHeight) =>
        plain.GetMetricsForSize(size, out ascent, out descent, out lineHeight);

    public void GetGlyphMetrics(int glyph, float size, out int advance, out int x0, out int y0, out int x1, out int y1)
    {
        plain.GetGlyphMetrics(glyph, size, out advance, out x0, out y0, out x1, out y1);
        if (x1 <= x0)
            return;

        int margin = Margin(size);
        (x0, y0, x1, y1) = (x0 - margin, y0 - margin, x1 + margin, y1 + margin);
    }

    public void RasterizeGlyphBitmap(int glyph, float size, byte[] target, int start, int width, int height, int stride)
    {
        int margin = Margin(size), w = width - 2 * margin, h = height - 2 * margin;
        if (w <= 0 || h <= 0)
            return;

        var inner = new byte[w * h];
        plain.RasterizeGlyphBitmap(glyph, size, inner, 0, w, h, w);
        byte[] disc = Disc(margin, size * share);

        for (int y = 0; y < h; y++)
            for (int x = 0; x < w; x++)
                if (inner[y * w + x] is > 0 and var ink)
                {
                    int corner = start + y * stride + x;
                    if (IsInside(inner, w, h, x, y))
                        target[corner + margin * stride + margin] = 255;
                    else
                        Stamp(disc, 2 * margin + 1, ink, target.AsSpan(corner), stride);
                }
    }

    public void Dispose() => plain.Dispose();

    private int Margin(float size) => (int)MathF.Ceiling(size * share) + 1;

    // Only the rim of a glyph can grow it, and the rim is a small part of its pixels.
    private static bool IsInside(byte[] ink, int w, int h, int x, int y) =>
        x > 0 && y > 0 && x < w - 1 && y < h - 1
        && (ink[y * w + x] & ink[y * w + x - 1] & ink[y * w + x + 1] & ink[(y - 1) * w + x] & ink[(y + 1) * w + x]) == 255;

    private static byte[] Disc(int margin, float radius)
    {
        int side = 2 * margin + 1;
        var disc = new byte[side * side];
        for (int i = 0; i < disc.Length; i++)
        {
            float x = i % side - margin, y = i / side - margin;
            disc[i] = (byte)(255 * Math.Clamp(radius + 0.5f - MathF.Sqrt(x * x + y * y), 0, 1));
        }

        return disc;
    }

    private static void Stamp(byte[] disc, int side, int ink, Span<byte> target, int stride)
    {
        for (int y = 0; y < side; y++)
            for (int x = 0; x < side; x++)
            {
                ref byte pixel = ref target[y * stride + x];
                pixel = (byte)Math.Max(pixel, disc[y * side + x] * ink / 255);
            }
    }
}
