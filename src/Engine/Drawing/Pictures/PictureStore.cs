using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>All pictures of the game. What they measure is known at once; their pixels come when somebody draws them.</summary>
/// <remarks>Used on the main thread alone. Without a graphics device it knows the same, and draws nothing.</remarks>
public sealed class PictureStore : IDisposable
{
    private readonly Action<string> _log;
    private readonly PageLoader _pages;
    private readonly Dictionary<string, AtlasFile> _atlases = [];
    private readonly Dictionary<string, Sprite> _sprites = [];
    private readonly Dictionary<string, (AtlasFile Atlas, byte[] Data)> _storedFigures = [];
    private readonly Dictionary<string, FigureData> _figures = [];
    private readonly Dictionary<string, Sprite> _missing = [];

    /// <param name="art">What there is; pages that are unpacked already go to the graphics card at once.</param>
    /// <param name="device">Null where nothing is drawn.</param>
    /// <param name="log">Gets a message for each missing picture or atlas, and for each page that can't be read.</param>
    public PictureStore(ArtFolder art, GraphicsDevice? device, Action<string>? log = null)
    {
        _log = log ?? (_ => { });
        _pages = new PageLoader(device, _log);
        _pages.FitTo(art.PixelsPerUnit);
        foreach (var atlas in art.Atlases)
        {
            Add(atlas);
        }
    }

    /// <summary>Somebody asked for pictures that are still on their way.</summary>
    public bool IsLoading => _pages.IsLoading;

    /// <summary>The names of all pictures.</summary>
    public IReadOnlyCollection<string> Names => _sprites.Keys;

    /// <summary>The picture of this name. A name that doesn't exist gives a checker that nobody overlooks.</summary>
    public Sprite Get(PictureId id) => TryGet(id, out var sprite) ? sprite : Missing(id.Name);

    public bool TryGet(PictureId id, [System.Diagnostics.CodeAnalysis.MaybeNullWhen(false)] out Sprite sprite) =>
        _sprites.TryGetValue(id.Name, out sprite);

    /// <summary>Takes in a picture that the game was not built with, in place of an earlier one of this name.</summary>
    /// <param name="id">The name by which it is found from now on.</param>
    /// <param name="width">Texels in a row.</param>
    /// <param name="height">The number of rows.</param>
    /// <param name="texels">Row by row from the top; red in the lowest byte, the colours already multiplied by alpha.</param>
    public void Add(PictureId id, int width, int height, uint[] texels)
    {
        var page = new SpritePage(width, height, new MemoryPixels(texels, width, height));
        var all = new Rectangle(0, 0, width, height);
        _sprites[id.Name] = new Sprite(id.Name, all.Size.ToVector2(), all, default, page, new Vector4(0, 0, 1, 1), [], []);
    }

    /// <summary>Shows another picture under this name until its own is taken in.</summary>
    public void StandIn(PictureId id, PictureId other) => _sprites.TryAdd(id.Name, Get(other));

    /// <summary>The parts and clips of a figure.</summary>
    public FigureData GetFigure(FigureId id)
    {
        if (_figures.TryGetValue(id.Name, out var known))
        {
            return known;
        }

        return _figures[id.Name] = _storedFigures.TryGetValue(id.Name, out var stored)
            ? FigureReader.Read(id.Name, stored.Data, stored.Atlas.Sprites)
            : Unmoved(id.Name);
    }

    /// <summary>The texture to draw a sprite with. Null until it is loaded, which the first call begins.</summary>
    public Texture2D? TextureFor(Sprite sprite) => _pages.TextureOf(sprite.Page);

    /// <summary>Loads the pages that these sprites are drawn from. The task is done when all are there, which may be at once.</summary>
    public Task Load(IEnumerable<Sprite> sprites) => Task.WhenAll(sprites
        .SelectMany(static sprite => (Sprite[])[sprite, .. sprite.Over])
        .Where(static sprite => !sprite.Trim.IsEmpty)
        .Select(static sprite => sprite.Page)
        .Distinct()
        .Where(page => _pages.TextureOf(page) is null)
        .Select(_pages.Want));

    public bool HasAtlas(string atlas) => _atlases.ContainsKey(atlas);

    /// <summary>Whether all of an atlas can be drawn now.</summary>
    public bool IsLoaded(string atlas) =>
        _atlases.TryGetValue(atlas, out var file) && file.Pages.All(_pages.IsReady);

    /// <summary>Loads a whole atlas. The task's result tells whether all of it can be drawn.</summary>
    public async Task<bool> Load(string atlas)
    {
        if (!_atlases.TryGetValue(atlas, out var file))
        {
            _log($"There is no atlas '{atlas}'");
            return false;
        }

        // What could not be read before may be there now.
        foreach (var page in file.Pages.Where(_pages.IsBroken))
        {
            page.Texture = null;
        }

        await Task.WhenAll(file.Pages.Select(_pages.Want));
        return !file.Pages.Any(_pages.IsBroken);
    }

    /// <summary>Called each time before the window is drawn: its size decides how much of each picture is worth loading.</summary>
    public void Begin(float pixelsPerUnit) => _pages.Begin(pixelsPerUnit);

    /// <summary>Called once a frame: brings what was read meanwhile to the graphics card, as far as a frame allows.</summary>
    public void Update(double now) => _pages.Update(now);

    public void Dispose() => _pages.Dispose();

    private void Add(AtlasFile atlas)
    {
        foreach (var page in atlas.Pages)
        {
            _pages.UploadUnpacked(page);
        }

        _atlases.Add(atlas.Name, atlas);
        foreach (var sprite in atlas.Sprites)
        {
            _sprites.Add(sprite.Name, sprite);
        }

        foreach (var (name, data) in atlas.Figures)
        {
            _storedFigures.Add(name, (atlas, data));
        }
    }

    private Sprite Missing(string name)
    {
        if (_missing.TryGetValue(name, out var known))
        {
            return known;
        }

        _log($"There is no picture '{name}'");
        var all = new Rectangle(0, 0, Checker.Side, Checker.Side);
        return _missing[name] = new Sprite(name, all.Size.ToVector2(), all, default, _pages.Checker, new Vector4(0, 0, 1, 1), [], []);
    }

    /// <summary>A picture without parts is a figure all the same, of one part that nothing moves.</summary>
    private FigureData Unmoved(string name)
    {
        var sprite = Get(name);
        return new FigureData(
            name, sprite.Size, [new FigurePart("still", -1, sprite.Size / 2, false, sprite)], [], new Dictionary<string, FigureClip>());
    }
}
