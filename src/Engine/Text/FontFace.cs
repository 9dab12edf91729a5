using FontStashSharp.Interfaces;
using FontStashSharp.Rasterizers.StbTrueTypeSharp;

namespace HoardQuest.Engine.Text;

/// <summary>What letters measure, and the ink of each, plain or grown to an outline. What the font lacks comes from a spare one.</summary>
internal sealed class FontFace(byte[] font, Func<byte[]> spare) : IDisposable
{
    /// <summary>The rasteriser counts from the highest to the lowest letter, the game's sizes count the em.</summary>
    private const float HeightOfEm = 1.362f;

    /// <summary>Measures at this size are fine enough for every other one.</summary>
    private const float MeasuredSize = 512;

    private readonly FontFile _own = new(font);
    private readonly Lazy<FontFile> _spare = new(() => new FontFile(spare()));
    private readonly Dictionary<char, float> _advances = [];
    private readonly Dictionary<(char, char), float> _kerning = [];

    /// <summary>How far a letter takes the pen, in ems.</summary>
    public float Advance(char letter)
    {
        if (_advances.TryGetValue(letter, out float advance))
        {
            return advance;
        }

        if (Find(letter) is var (source, glyph))
        {
            source.Plain.GetGlyphMetrics(glyph, MeasuredSize * HeightOfEm, out int pixels, out _, out _, out _, out _);
            advance = pixels / MeasuredSize;
        }

        return _advances[letter] = advance;
    }

    /// <summary>The extra distance between a letter and the one before it, in ems. Mostly below 0, which brings them nearer.</summary>
    public float Kerning(char before, char letter)
    {
        if (_kerning.TryGetValue((before, letter), out float kerning))
        {
            return kerning;
        }

        if (Find(before) is var (source, left) && Find(letter) is var (other, right) && source == other)
        {
            kerning = source.Plain.GetGlyphKernAdvance(left, right, MeasuredSize * HeightOfEm) / MeasuredSize;
        }

        return _kerning[(before, letter)] = kerning;
    }

    /// <summary>
    /// Draws a letter whose em has this many pixels. The result's X and Y lead from the pen on the baseline to the letter's top left,
    /// y downward.
    /// </summary>
    public GlyphInk Draw(char letter, float em, bool outlined)
    {
        if (Find(letter) is not var (font, glyph))
        {
            return default;
        }

        var source = outlined ? font.Outline : font.Plain;
        float size = em * HeightOfEm;
        source.GetGlyphMetrics(glyph, size, out _, out int x0, out int y0, out int x1, out int y1);
        int width = x1 - x0, height = y1 - y0;
        if (width <= 0 || height <= 0)
        {
            return default;
        }

        byte[] ink = new byte[width * height];
        source.RasterizeGlyphBitmap(glyph, size, ink, 0, width, height, width);
        return new GlyphInk(x0, y0, width, height, ink);
    }

    public void Dispose()
    {
        _own.Dispose();
        if (_spare.IsValueCreated)
        {
            _spare.Value.Dispose();
        }
    }

    // A letter that both fonts lack shows as a question mark, so that nobody takes the text for whole.
    private (FontFile Font, int Glyph)? Find(char letter) => _own.Find(letter) ?? _spare.Value.Find(letter) ?? _own.Find('?');

    private sealed class FontFile(byte[] data) : IDisposable
    {
        public IFontSource Plain { get; } = new StbTrueTypeSharpLoader(new StbTrueTypeSharpSettings()).Load(data);

        public IFontSource Outline { get; } = new OutlineFontLoader(FontStore.OutlineShare / HeightOfEm).Load(data);

        public (FontFile Font, int Glyph)? Find(char letter) => Plain.GetGlyphId(letter) is { } glyph and not 0 ? (this, glyph) : null;

        public void Dispose()
        {
            Plain.Dispose();
            Outline.Dispose();
        }
    }
}

internal readonly record struct GlyphInk(int X, int Y, int Width, int Height, byte[]? Ink);
