using System.Collections.Concurrent;
using System.Diagnostics;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>All pictures of the game. What they measure is known at once; their pixels come when somebody draws them.</summary>
/// <remarks>Used on the main thread alone. Without a graphics device it knows the same, and draws nothing.</remarks>
public sealed class PictureStore : IDisposable
{
    private const double SecondsKept = 20;
    private const double SecondsPerFrame = 0.008;

    private readonly GraphicsDevice? _device;
    private readonly Action<string> _log;
    private readonly Dictionary<string, AtlasFile> _atlases = [];
    private readonly Dictionary<string, Sprite> _sprites = [];
    private readonly Dictionary<string, (AtlasFile Atlas, byte[] Data)> _storedFigures = [];
    private readonly Dictionary<string, FigureData> _figures = [];
    private readonly Dictionary<string, Sprite> _missing = [];
    private readonly ConcurrentQueue<(SpritePage Page, uint[][]? Levels, string? Fault)> _read = [];
    private readonly List<SpritePage> _loaded = [];
    private readonly SpritePage _checker = new(Checker.Side, Checker.Side, null);
    private PageUpload? _upload;
    private double _now;
    private int _wanted;
    private bool _hasGarbage;

    /// <param name="art">What there is; pages that are unpacked already go to the graphics card at once.</param>
    /// <param name="device">Null where nothing is drawn.</param>
    /// <param name="log">Hears of missing pictures and unreadable files, once each.</param>
    public PictureStore(ArtFolder art, GraphicsDevice? device, Action<string>? log = null)
    {
        _device = device;
        _log = log ?? (_ => { });
        _checker.Texture = device == null ? null : Checker.Create(device);
        foreach (var atlas in art.Atlases)
        {
            Add(atlas);
        }
    }

    /// <summary>How much graphics memory the pages may take before those go that nobody used lately.</summary>
    public long MemoryBudget { get; init; } = 512L << 20;

    /// <summary>Somebody asked for pictures that are still on their way.</summary>
    public bool IsLoading => _wanted > 0;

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
        _sprites[id.Name] = new Sprite(id.Name, all.Size.ToVector2(), all, default, page, new Vector4(0, 0, 1, 1), []);
    }

    /// <summary>Forgets such a picture. Whoever shows it keeps it.</summary>
    public void Remove(PictureId id) => _sprites.Remove(id.Name);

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
    public Texture2D? TextureFor(Sprite sprite)
    {
        var page = sprite.Page;
        page.LastUsed = _now;
        if (page.Texture == null)
        {
            Want(page);
        }

        return page.Texture;
    }

    public bool HasAtlas(string atlas) => _atlases.ContainsKey(atlas);

    /// <summary>Whether all of an atlas can be drawn now.</summary>
    public bool IsLoaded(string atlas) =>
        _atlases.TryGetValue(atlas, out var file) && (_device == null || file.Pages.All(page => page.Texture != null && !IsBroken(page)));

    /// <summary>Loads a whole atlas. It can be drawn when the task is done, which tells whether all of it could be read.</summary>
    public async Task<bool> Load(string atlas)
    {
        if (!_atlases.TryGetValue(atlas, out var file))
        {
            _log($"There is no atlas '{atlas}'");
            return false;
        }

        // What could not be read before may be there now.
        foreach (var page in file.Pages.Where(IsBroken))
        {
            page.Texture = null;
        }

        await Task.WhenAll(file.Pages.Select(Want));
        return !file.Pages.Any(IsBroken);
    }

    /// <summary>Called once a frame: brings what was read meanwhile to the graphics card, as far as a frame allows.</summary>
    public void Update(double now)
    {
        _now = now;
        if (_device == null)
        {
            return;
        }

        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalSeconds < SecondsPerFrame && (_upload ??= NextUpload()) is { } upload)
        {
            if (!upload.Continue(_device))
            {
                continue;
            }

            _upload = null;
            _loaded.Add(upload.Page);
            Finish(upload.Page);
            _hasGarbage = true;
        }

        if (_hasGarbage && !IsLoading)
        {
            ForgetPixels();
        }

        DropUnused();
    }

    public void Dispose()
    {
        _upload?.Dispose();
        foreach (var page in _loaded.Append(_checker))
        {
            page.Texture?.Dispose();
            page.Texture = null;
        }
    }

    private void Add(AtlasFile atlas)
    {
        foreach (var page in atlas.Pages)
        {
            UploadUnpacked(page);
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

    private void UploadUnpacked(SpritePage page)
    {
        if (_device is null || page.Unpacked is not { } levels)
        {
            return;
        }

        page.Unpacked = null;
        using var upload = new PageUpload(page, levels);
        while (!upload.Continue(_device))
        {
        }

        _loaded.Add(page);
        _hasGarbage = true;
    }

    private bool IsBroken(SpritePage page) => _checker.Texture is { } checker && page.Texture == checker;

    private Task Want(SpritePage page)
    {
        if (page.Texture != null || _device == null || page.Pixels is not { } pixels)
        {
            return Task.CompletedTask;
        }

        if (page.Loading != null)
        {
            return page.Loading.Task;
        }

        _wanted++;
        page.LastUsed = _now;
        page.Loading = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        ThreadPool.QueueUserWorkItem(work => Read(work.page, work.pixels), (page, pixels), preferLocal: false);
        return page.Loading.Task;
    }

    private void Read(SpritePage page, IPagePixels pixels)
    {
        try
        {
            _read.Enqueue((page, pixels.Read(), null));
        }
        catch (Exception fault)
        {
            _read.Enqueue((page, null, fault.GetBaseException().Message));
        }
    }

    private PageUpload? NextUpload()
    {
        while (_read.TryDequeue(out var read))
        {
            if (read.Levels != null)
            {
                return new PageUpload(read.Page, read.Levels);
            }

            // The game goes on, with a picture that shows what is wrong.
            _log($"Pictures cannot be read: {read.Fault}");
            read.Page.Texture = _checker.Texture;
            Finish(read.Page);
        }

        return null;
    }

    private void Finish(SpritePage page)
    {
        _wanted--;
        page.Loading?.SetResult();
        page.Loading = null;
    }

    // The graphics card has its copy. The runtime would keep ours for minutes, because it looks through large things last.
    private void ForgetPixels()
    {
        _hasGarbage = false;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    private void DropUnused()
    {
        long taken = 0;
        foreach (var page in _loaded)
        {
            taken += page.Bytes;
        }

        while (taken > MemoryBudget && Oldest() is { } oldest)
        {
            taken -= oldest.Bytes;
            oldest.Texture?.Dispose();
            oldest.Texture = null;
            _loaded.Remove(oldest);
        }
    }

    private SpritePage? Oldest()
    {
        SpritePage? oldest = null;
        foreach (var page in _loaded)
        {
            if (page.LastUsed < _now - SecondsKept && page.LastUsed < (oldest?.LastUsed ?? double.MaxValue))
            {
                oldest = page;
            }
        }

        return oldest;
    }

    private Sprite Missing(string name)
    {
        if (_missing.TryGetValue(name, out var known))
        {
            return known;
        }

        _log($"There is no picture '{name}'");
        var all = new Rectangle(0, 0, Checker.Side, Checker.Side);
        return _missing[name] = new Sprite(name, all.Size.ToVector2(), all, default, _checker, new Vector4(0, 0, 1, 1), []);
    }

    /// <summary>A picture without parts is a figure all the same, of one part that nothing moves.</summary>
    private FigureData Unmoved(string name)
    {
        var sprite = Get(name);
        return new FigureData(name, sprite.Size, [new FigurePart("still", -1, sprite.Size / 2, false, sprite)], [], new Dictionary<string, FigureClip>());
    }
}
