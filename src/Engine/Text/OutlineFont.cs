using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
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
    // Kept for the next letter, which mostly has the same size.
    private Brush? _brush;

    public int? GetGlyphId(int codepoint) => plain.GetGlyphId(codepoint);

    public int GetGlyphKernAdvance(int left, int right, float size) => plain.GetGlyphKernAdvance(left, right, size);

    public void GetMetricsForSize(float size, out int ascent, out int descent, out int lineHeight) =>
        plain.GetMetricsForSize(size, out ascent, out descent, out lineHeight);

    public void GetGlyphMetrics(int glyph, float size, out int advance, out int x0, out int y0, out int x1, out int y1)
    {
        plain.GetGlyphMetrics(glyph, size, out advance, out x0, out y0, out x1, out y1);
        if (x1 <= x0)
        {
            return;
        }

        int margin = Margin(size);
        (x0, y0, x1, y1) = (x0 - margin, y0 - margin, x1 + margin, y1 + margin);
    }

    public void RasterizeGlyphBitmap(int glyph, float size, byte[] target, int start, int width, int height, int stride)
    {
        int margin = Margin(size), w = width - 2 * margin, h = height - 2 * margin;
        if (w <= 0 || h <= 0)
        {
            return;
        }

        byte[] inner = new byte[w * h];
        plain.RasterizeGlyphBitmap(glyph, size, inner, 0, w, h, w);
        var brush = _brush?.Radius == size * share ? _brush : _brush = new Brush(margin, size * share);
        byte[] grown = new byte[height * (width + Brush.Slack) + Brush.Slack];
        Grow(inner, w, h, brush, grown, width + Brush.Slack);
        for (int y = 0; y < height; y++)
        {
            grown.AsSpan(y * (width + Brush.Slack), width).CopyTo(target.AsSpan(start + y * stride));
        }
    }

    public void Dispose() => plain.Dispose();

    private int Margin(float size) => (int)MathF.Ceiling(size * share) + 1;

    private static void Grow(byte[] inner, int w, int h, Brush brush, byte[] grown, int stride)
    {
        for (int y = 0; y < h; y++)
        {
            for (int x = 0; x < w; x++)
            {
                if (inner[y * w + x] is not (> 0 and var ink))
                {
                    continue;
                }

                int corner = y * stride + x;
                if (IsInside(inner, w, h, x, y))
                {
                    grown[corner + brush.Margin * stride + brush.Margin] = 255;
                }
                else
                {
                    brush.Stamp(ink, grown.AsSpan(corner), stride);
                }
            }
        }
    }

    // Only the rim of a glyph can grow it, and the rim is a small part of its pixels.
    private static bool IsInside(byte[] ink, int w, int h, int x, int y) =>
        x > 0 && y > 0 && x < w - 1 && y < h - 1
        && (ink[y * w + x] & ink[y * w + x - 1] & ink[y * w + x + 1] & ink[(y - 1) * w + x] & ink[(y + 1) * w + x]) == 255;

    /// <summary>A soft disc, in sixteen strengths that are made when they are needed.</summary>
    private sealed class Brush(int margin, float radius)
    {
        /// <summary>How far it may paint beyond its own width, since it paints whole vectors at a time.</summary>
        public const int Slack = 16;

        private const int Strengths = 16;

        private readonly int _side = 2 * margin + 1;
        private readonly int _stride = (2 * margin + 1 + Slack - 1) / Slack * Slack;
        private readonly byte[]?[] _discs = new byte[Strengths][];

        public int Margin => margin;

        public float Radius => radius;

        /// <summary>Paints the disc, with its corner at the start of the target. Where there is stronger ink already, that stays.</summary>
        public void Stamp(int ink, Span<byte> target, int stride)
        {
            int strength = (ink * Strengths + 254) / 255;
            byte[] disc = _discs[strength - 1] ??= Make((float)strength / Strengths);
            for (int y = 0; y < _side; y++)
            {
                var from = MemoryMarshal.Cast<byte, Vector128<byte>>(disc.AsSpan(y * _stride, _stride));
                var to = MemoryMarshal.Cast<byte, Vector128<byte>>(target.Slice(y * stride, _stride));
                for (int i = 0; i < from.Length && i < to.Length; i++)
                {
                    to[i] = Vector128.Max(to[i], from[i]);
                }
            }
        }

        private byte[] Make(float strength)
        {
            byte[] disc = new byte[_side * _stride];
            for (int y = 0; y < _side; y++)
            {
                for (int x = 0; x < _side; x++)
                {
                    float distance = MathF.Sqrt((x - margin) * (x - margin) + (y - margin) * (y - margin));
                    disc[y * _stride + x] = (byte)(255 * strength * Math.Clamp(radius + 0.5f - distance, 0, 1));
                }
            }

            return disc;
        }
    }
}
