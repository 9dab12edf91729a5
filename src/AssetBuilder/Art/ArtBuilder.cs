using System.Collections.Concurrent;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>Turns the folders of drawings into atlases, each only when something in it changed.</summary>
public sealed class ArtBuilder(string source, string output, string salt, ProductLog products, Action<AssetException> report)
{
    // What moves may reach a little beyond its canvas.
    private const int Room = 64;

    /// <summary>A moving layer belongs to the skyline only if it takes more than one sixtieth of the canvas.</summary>
    private const int SmallestRoof = 60;

    private readonly AtlasPlan _plan = AtlasPlan.Read(source);

    /// <summary>The names of all pictures, as the game calls them.</summary>
    public IReadOnlyList<string> Pictures { get; } =
    [
        .. Directory.GetFiles(source, "*.svg", SearchOption.AllDirectories)
            .Select(file => NameOf(source, file))
            .Order(StringComparer.Ordinal),
    ];

    /// <summary>Which of the pictures are figures, with parts that move.</summary>
    public IEnumerable<string> Figures =>
        Pictures.Where(name => File.ReadAllText(FileOf(name)).Contains("data-pivot", StringComparison.Ordinal));

    /// <summary>The names of the additional smeared copies.</summary>
    public IEnumerable<string> Blurred => Pictures.Where(name => AtlasPlan.Find(_plan.Blurred, name) > 0).Select(BlurredName);

    public void Build()
    {
        foreach (var fault in _plan.Check(source, Pictures))
        {
            report(fault);
        }

        // The largest first, and few at a time: each is drawn in parallel by itself and needs some hundred MB meanwhile.
        var atlases = Pictures.GroupBy(name => _plan.AtlasOf(name)).OrderByDescending(atlas => atlas.Count());
        var partitions = Partitioner.Create(atlases, EnumerablePartitionerOptions.NoBuffering);
        Parallel.ForEach(partitions, new ParallelOptions { MaxDegreeOfParallelism = 4 }, atlas => BuildAtlas(atlas.Key, [.. atlas]));
    }

    private void BuildAtlas(string atlas, string[] pictures)
    {
        int pageSize = _plan.PageSizeOf(atlas);
        bool staysWhole = _plan.Whole.Contains(atlas);
        var settings = pictures.Select(SettingsOf).Select(of =>
            FormattableString.Invariant($"{string.Join(',', of.Margins ?? [])}/{of.Scale}/{of.Shades}/{of.Blur}/{of.HasSkyline}"));
        string[] files =
        [
            .. pictures.Select(FileOf),
            .. pictures.Select(name => Path.ChangeExtension(FileOf(name), ".clips.json")).Where(File.Exists),
        ];
        string hash = ProductLog.Hash(source, files, $"{salt} {pageSize} {staysWhole} {string.Join(' ', settings)}");
        try
        {
            products.Make($"art/{atlas}", hash, () =>
            {
                string file = Path.Combine(output, atlas + ".atlas");
                Draw(pictures, staysWhole).Write(file, pageSize);
                return [file];
            });
        }
        catch (AggregateException several) when (several.Flatten().InnerExceptions.All(fault => fault is AssetException))
        {
            foreach (var fault in several.Flatten().InnerExceptions.Cast<AssetException>())
            {
                report(fault);
            }
        }
        catch (AssetException fault)
        {
            report(fault);
        }
        catch (FormatException tooLarge)
        {
            report(new AssetException(Path.Combine(source, AtlasPlan.FileName), 1, $"{atlas}: {tooLarge.Message}", tooLarge));
        }
    }

    private Atlas Draw(string[] pictures, bool staysWhole)
    {
        var drawn = new (Drawing Drawing, Raster[] Layers, Raster? Blurred)[pictures.Length];
        Parallel.For(0, pictures.Length, i => drawn[i] = Draw(pictures[i]));

        var atlas = new Atlas(staysWhole);
        foreach (var (drawing, layers, blurred) in drawn)
        {
            AddPicture(atlas, drawing, layers);
            if (blurred != null)
            {
                atlas.Add(new AtlasSprite(BlurredName(drawing.Name), drawing.Width, drawing.Height, blurred, null, []));
            }
        }

        return atlas;
    }

    private (Drawing Drawing, Raster[] Layers, Raster? Blurred) Draw(string name)
    {
        string file = FileOf(name);
        try
        {
            var drawing = Drawing.Read(name, file);
            var (margins, scale, shades, blur, _) = SettingsOf(name);
            Raster Paint(string svg, Raster.Manner manner) =>
                Raster.Draw(svg, drawing.Width, drawing.Height, manner with { Scale = scale, Shades = shades });

            Raster[] layers = [.. drawing.Layers.Select(layer => layer.Svg == null
                ? Raster.Empty
                : Paint(layer.Svg, new Raster.Manner { Room = layer.IsStill ? 0 : Room, KeepsBorders = margins != null }))];
            return (drawing, layers, blur > 0
                ? Paint(File.ReadAllText(file), new Raster.Manner { Room = 2 * (int)blur, Blur = blur })
                : null);
        }
        catch (FormatException slip)
        {
            throw new AssetException(file, 1, slip.Message, slip);
        }
    }

    /// <summary>
    /// A picture in layers can be used like any other: its first visible layer bears its name and knows what lies over it.
    /// </summary>
    private void AddPicture(Atlas atlas, Drawing drawing, Raster[] layers)
    {
        var (margins, _, _, _, hasSkyline) = SettingsOf(drawing.Name);
        int[] skyline = hasSkyline
            ? Raster.Skyline(layers.Where((raster, i) => Stands(drawing, drawing.Layers[i], raster)), drawing.Width, drawing.Height)
            : [];
        if (!drawing.IsAlive)
        {
            atlas.Add(new AtlasSprite(drawing.Name, drawing.Width, drawing.Height, layers[0], margins, []) { Skyline = skyline });
            return;
        }

        int[] sprites = [.. layers.Select((raster, i) =>
            atlas.Add(new AtlasSprite($"{drawing.Name}#{drawing.Layers[i].Name}", drawing.Width, drawing.Height, raster, null, [])))];
        int[] visible = [.. Enumerable.Range(0, layers.Length).Where(i => !drawing.Layers[i].Hidden && layers[i].Width > 0)];
        var first = visible.Length > 0 ? layers[visible[0]] : Raster.Empty;
        atlas.Add(new AtlasSprite(
            drawing.Name, drawing.Width, drawing.Height, first, margins, [.. visible.Skip(1).Select(i => sprites[i])])
        {
            Skyline = skyline,
        });
        atlas.AddFigure(drawing.Name, FigureWriter.Write(drawing, sprites, FileOf(drawing.Name)));
    }

    // Of the layers that move, an umbrella or an airship belongs to the skyline, but a bat, a flag or the sails of a mill don't.
    private static bool Stands(Drawing drawing, Layer layer, Raster raster) =>
        layer.IsStill
        || (!layer.Hidden && raster.IsMassive && raster.Trim.Width * raster.Trim.Height * SmallestRoof > drawing.Width * drawing.Height);

    private (float[]? Margins, float Scale, int Shades, float Blur, bool HasSkyline) SettingsOf(string name) =>
        (AtlasPlan.Find(_plan.Margins, name),
            AtlasPlan.Find(_plan.Scales, name) is > 0 and var scale ? scale : 1,
            AtlasPlan.Find(_plan.Shades, name) is > 0 and var shades ? shades : 256,
            AtlasPlan.Find(_plan.Blurred, name),
            _plan.HasSkyline(name));

    private string FileOf(string name) => Path.Combine(source, name + ".svg");

    private static string BlurredName(string name) => name + "-blurred";

    private static string NameOf(string source, string file) =>
        Path.ChangeExtension(Path.GetRelativePath(source, file), null).Replace('\\', '/');
}
