using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Text;

/// <summary>The game's fonts. It measures texts without a graphics device and draws every letter once for each size.</summary>
public sealed class FontStore(string contentFolder, GraphicsDevice? device) : IDisposable
{
    /// <summary>How far the outline reaches beyond a letter, as a share of the size.</summary>
    public const float OutlineShare = 0.11f;

    private const int MostPages = 4;

    /// <summary>The first page is small, because the first picture waits for it.</summary>
    private const int FirstPageSide = 1024;
    private const int PageSide = 2048;

    private readonly Dictionary<FontFamily, FontFace> _faces = [];
    private readonly Dictionary<(FontFamily, char, int, bool), Glyph> _glyphs = [];
    private readonly List<GlyphPage> _pages = [];
    private readonly List<GlyphPage> _retired = [];

    /// <summary>Grows when letters have lost their places and texts must fetch them anew.</summary>
    internal int Version { get; private set; }

    /// <summary>The width of a text in ems, that is for a size of 1.</summary>
    public float Measure(ReadOnlySpan<char> text, FontFamily family)
    {
        var face = Face(family);
        float width = 0;
        for (int i = 0; i < text.Length; i++)
        {
            width += face.Advance(text[i]) + (i > 0 ? face.Kerning(text[i - 1], text[i]) : 0);
        }

        return width;
    }

    public void Dispose()
    {
        Forget();
        Forget();
        foreach (var face in _faces.Values)
        {
            face.Dispose();
        }
    }

    internal FontFace Face(FontFamily family) => _faces.TryGetValue(family, out var face) ? face : Open(family);

    private FontFace Open(FontFamily family)
    {
        var (own, spare) = family == FontFamily.Short
            ? ("HoardQuest-Black.ttf", "OpenSans_SemiCondensed-ExtraBold.ttf")
            : ("HoardQuest-Bold.ttf", "OpenSans-ExtraBold.ttf");
        return _faces[family] = new FontFace(Read(own), () => Read(spare));
    }

    /// <summary>
    /// The size in pixels to draw letters in. Similar sizes share one, so that growing text doesn't fill the pages.
    /// Small letters are drawn twice as large, or their stems would run together.
    /// </summary>
    internal static int PixelSize(float size, float pixelScale)
    {
        float pixels = Math.Clamp(size * pixelScale, 8, 260);
        return pixels switch
        {
            < 24 => (int)MathF.Ceiling(pixels) * 2,
            < 40 => (int)MathF.Ceiling(pixels),
            _ => (int)MathF.Ceiling(pixels / 4) * 4,
        };
    }

    /// <summary>A letter as it lies on its page; the default value for one without ink.</summary>
    internal Glyph Glyph(FontFamily family, char letter, int pixelSize, bool outlined)
    {
        if (_glyphs.TryGetValue((family, letter, pixelSize, outlined), out var glyph))
        {
            return glyph;
        }

        var drawn = Face(family).Draw(letter, pixelSize, outlined);
        if (drawn.Ink is { } ink && device is not null)
        {
            glyph = Put(drawn, ink, pixelSize);
        }

        return _glyphs[(family, letter, pixelSize, outlined)] = glyph;
    }

    private byte[] Read(string file) => File.ReadAllBytes(Path.Combine(contentFolder, "fonts", file));

    private Glyph Put(in GlyphInk drawn, byte[] ink, float pixelSize)
    {
        Rectangle place;
        while (_pages.Count == 0 || !_pages[^1].TryAdd(ink, drawn.Width, drawn.Height, out place))
        {
            if (_pages.Count == MostPages)
            {
                Forget();
            }

            _pages.Add(new GlyphPage(device!, _pages.Count == 0 ? FirstPageSide : PageSide));
        }

        var texture = _pages[^1].Texture;
        var uv = new Vector4(place.Left, place.Top, place.Right, place.Bottom) / texture.Width;
        var area = new Bounds(drawn.X, -drawn.Y - drawn.Height, drawn.X + drawn.Width, -drawn.Y);
        return new Glyph(
            texture,
            new Bounds(area.Left / pixelSize, area.Bottom / pixelSize, area.Right / pixelSize, area.Top / pixelSize),
            uv);
    }

    // Full pages are disposed only at the next call, because the present frame may still draw from them.
    private void Forget()
    {
        Version++;
        _glyphs.Clear();
        foreach (var page in _retired)
        {
            page.Dispose();
        }

        _retired.Clear();
        _retired.AddRange(_pages);
        _pages.Clear();
    }
}

/// <summary>Where a letter lies on its page, and where it goes: seen from the pen on the baseline, in ems, y upward.</summary>
internal readonly record struct Glyph(Texture2D? Texture, Bounds Area, Vector4 Uv);
