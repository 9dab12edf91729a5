using System.Drawing;
using System.IO.Compression;
using System.Runtime.InteropServices;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>A sprite as it is written to an atlas.</summary>
/// <param name="Over">The other layers of a picture that has several, from back to front.</param>
public sealed record AtlasSprite(string Name, int Width, int Height, Raster Raster, float[]? Margins, int[] Over)
{
    /// <summary>How far down each strip of the canvas is empty, from left to right; only where the game wants to know.</summary>
    public int[] Skyline { get; init; } = [];
}

/// <summary>One file of pictures: a small index that the game reads at its start, then pages of pixels that it reads on demand.</summary>
/// <param name="staysWhole">Whether the game loads the pages at full size even in a small window.</param>
public sealed class Atlas(bool staysWhole)
{
    /// <summary>
    /// Rows that are packed together. Larger bands pack better, because similar pictures share a page. Smaller ones load faster, because
    /// the game unpacks several at once.
    /// </summary>
    private const int BandRows = 1024;
    private const uint Magic = 0x35415148; // "HQA5"

    // One level more would take more than twice as long.
    private const int PackingQuality = 7;
    private const int PackingWindow = 22;

    /// <summary>Steps are used only if they take less than this part of the plain size: the game has to add them up again.</summary>
    private const float WorthSteps = 0.95f;

    /// <summary>A colour's number has 16 bits.</summary>
    private const int MostColors = 1 << 16;

    private readonly List<AtlasSprite> _sprites = [];
    private readonly List<(string Name, byte[] Data)> _figures = [];

    public int Add(AtlasSprite sprite)
    {
        _sprites.Add(sprite);
        return _sprites.Count - 1;
    }

    public void AddFigure(string name, byte[] data) => _figures.Add((name, data));

    public void Write(string file, int pageSize)
    {
        // Several sprites may show the same pixels; those lie on the page once.
        var rasters = _sprites
            .Where(static sprite => sprite.Raster.Width > 0)
            .DistinctBy(static sprite => sprite.Raster, ReferenceEqualityComparer.Instance);
        var kin = rasters
            .GroupBy(static sprite => KinOf(sprite.Name), static sprite => sprite.Raster)
            .Select(static alike => alike.ToArray());
        var pages = Page.Arrange(kin, pageSize, out var places);
        PackedBand[][] bands = [.. pages.Select(Pack)];
        var index = new MemoryStream();
        using (var writer = new BinaryWriter(index, System.Text.Encoding.UTF8, leaveOpen: true))
        {
            WritePages(writer, pages, bands);
            WriteSprites(writer, places);
            WriteFigures(writer);
        }

        using var stream = File.Create(file);
        using var output = new BinaryWriter(stream);
        output.Write(Magic);
        output.Write((int)index.Length);
        output.Write(index.GetBuffer().AsSpan(0, (int)index.Length));
        foreach (var band in bands.SelectMany(page => page))
        {
            output.Write(band.Data);
        }
    }

    /// <summary>Names the group of similar sprites. A building's still part and its ruin look alike, so they share one.</summary>
    private static string KinOf(string sprite) =>
        sprite.Replace("#still", "", StringComparison.Ordinal).Replace("-damaged", "", StringComparison.Ordinal);

    private static PackedBand[] Pack(Page page)
    {
        var bands = new PackedBand[(page.Height + BandRows - 1) / BandRows];
        Parallel.For(0, bands.Length, i =>
        {
            int first = i * BandRows, rows = Math.Min(BandRows, page.Height - first);
            var texels = page.Texels.AsSpan(first * page.Width, rows * page.Width);
            byte[] steps = Pack(Steps(texels, page.Width));
            uint[] palette = [.. new HashSet<uint>(texels.ToArray()).Order()];
            var plain = palette.Length > MostColors
                ? new PackedBand(Pack(MemoryMarshal.AsBytes(texels)), false, 0)
                : new PackedBand(Pack(Numbered(texels, palette)), false, palette.Length);
            bands[i] = steps.Length < plain.Data.Length * WorthSteps ? new PackedBand(steps, true, 0) : plain;
        });
        return bands;
    }

    /// <summary>The palette, each colour as what it adds to the one before it, and then the number of each texel's colour.</summary>
    private static byte[] Numbered(ReadOnlySpan<uint> texels, uint[] palette)
    {
        byte[] numbered = new byte[palette.Length * sizeof(uint) + texels.Length * sizeof(ushort)];
        var colors = MemoryMarshal.Cast<byte, uint>(numbered.AsSpan(0, palette.Length * sizeof(uint)));
        var numbers = MemoryMarshal.Cast<byte, ushort>(numbered.AsSpan(palette.Length * sizeof(uint)));
        var numberOf = new Dictionary<uint, ushort>(palette.Length);
        for (int i = 0; i < palette.Length; i++)
        {
            colors[i] = palette[i] - (i > 0 ? palette[i - 1] : 0);
            numberOf[palette[i]] = (ushort)i;
        }

        for (int i = 0; i < texels.Length; i++)
        {
            numbers[i] = numberOf[texels[i]];
        }

        return numbered;
    }

    /// <summary>Each texel as what it adds to the one on its left: soft light packs better so, and flat colours don't.</summary>
    private static byte[] Steps(ReadOnlySpan<uint> texels, int width)
    {
        var colors = MemoryMarshal.AsBytes(texels);
        byte[] steps = colors.ToArray();
        for (int i = 0; i < steps.Length; i++)
        {
            if (i % (4 * width) >= 4)
            {
                steps[i] -= colors[i - 4];
            }
        }

        return steps;
    }

    private static byte[] Pack(ReadOnlySpan<byte> pixels)
    {
        byte[] packed = new byte[BrotliEncoder.GetMaxCompressedLength(pixels.Length)];
        return BrotliEncoder.TryCompress(pixels, packed, out int length, PackingQuality, PackingWindow)
            ? packed[..length]
            : throw new InvalidOperationException("The pixels can't be packed.");
    }

    private void WritePages(BinaryWriter writer, List<Page> pages, PackedBand[][] bands)
    {
        writer.Write(staysWhole);
        writer.Write((byte)pages.Count);
        for (int i = 0; i < pages.Count; i++)
        {
            writer.Write((ushort)pages[i].Width);
            writer.Write((ushort)pages[i].Height);
            writer.Write((ushort)BandRows);
            foreach (var band in bands[i])
            {
                writer.Write(band.Data.Length);
                writer.Write(band.HoldsSteps);
                writer.Write(band.Colors);
            }
        }
    }

    private void WriteSprites(BinaryWriter writer, Dictionary<Raster, (int Page, Point At)> places)
    {
        writer.Write((ushort)_sprites.Count);
        foreach (var sprite in _sprites)
        {
            var (raster, (page, at)) = (sprite.Raster, places.GetValueOrDefault(sprite.Raster));
            writer.Write(sprite.Name);
            Shorts(writer, sprite.Width, sprite.Height, raster.Trim.X, raster.Trim.Y, raster.Trim.Width, raster.Trim.Height);
            writer.Write((byte)page);
            Shorts(writer, at.X, at.Y, raster.Width, raster.Height);
            writer.Write(sprite.Margins != null);
            foreach (float margin in sprite.Margins ?? [])
            {
                writer.Write(margin);
            }

            writer.Write((byte)sprite.Over.Length);
            Shorts(writer, sprite.Over);
            writer.Write((byte)sprite.Skyline.Length);
            Shorts(writer, sprite.Skyline);
        }
    }

    private void WriteFigures(BinaryWriter writer)
    {
        writer.Write((ushort)_figures.Count);
        foreach (var (name, data) in _figures)
        {
            writer.Write(name);
            writer.Write(data.Length);
            writer.Write(data);
        }
    }

    private static void Shorts(BinaryWriter writer, params ReadOnlySpan<int> numbers)
    {
        foreach (int number in numbers)
        {
            writer.Write((short)number);
        }
    }

    private readonly record struct PackedBand(byte[] Data, bool HoldsSteps, int Colors);
}
