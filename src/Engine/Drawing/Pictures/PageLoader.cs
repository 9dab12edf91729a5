using System.Collections.Concurrent;
using System.Diagnostics;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>
/// Brings the pages of atlases to the graphics card when they are first drawn, and frees those that are out of use: after a while,
/// and sooner where others need their room. Code that draws pictures needn't load or free anything.
/// </summary>
internal sealed class PageLoader : IDisposable
{
    /// <summary>How much graphics memory the pages may take. Only what is on the screen together may take more.</summary>
    private const long MemoryBudget = 256L << 20;

    /// <summary>How long a page stays that nobody draws.</summary>
    private const double SecondsKept = 120;

    /// <summary>What was drawn this recently counts as on the screen: it may just be blinking.</summary>
    private const double SecondsInView = 1;

    /// <summary>A window with fewer pixels a unit than this shows no more than every other texel.</summary>
    private const float SmallWindow = 0.53f;

    private const double SecondsPerFrame = 0.008;
    private const int MostDoublings = 10;

    private readonly GraphicsDevice? _device;
    private readonly Action<string> _log;
    private readonly ConcurrentQueue<(SpritePage Page, PageTexels? Texels, string? Fault)> _read = [];
    private readonly List<SpritePage> _loaded = [];
    private PageUpload? _upload;
    private double _time;
    private double _now;
    private bool _isDrawn;
    private int _wanted;
    private bool _isSmallWindow;
    private bool _cannotResize;
    private bool _hasGarbage;

    public PageLoader(GraphicsDevice? device, Action<string> log)
    {
        (_device, _log) = (device, log);
        Checker.Texture = device == null ? null : Drawing.Checker.Create(device);
    }

    /// <summary>What stands in for a missing picture, and for a page that can't be read.</summary>
    public SpritePage Checker { get; } = new(Drawing.Checker.Side, Drawing.Checker.Side, null);

    public bool IsLoading => _wanted > 0;

    public bool IsBroken(SpritePage page) => Checker.Texture is { } checker && page.Texture == checker;

    /// <summary>Whether all that lies on the page can be drawn.</summary>
    public bool IsReady(SpritePage page) => _device == null || (page.Texture != null && !IsBroken(page));

    /// <summary>Whether pages for a window of this size leave out what it can't show.</summary>
    public static bool IsSmall(float pixelsPerUnit) => pixelsPerUnit < SmallWindow;

    /// <summary>
    /// Sets the size of the window. Pages that need other texels for it are loaded again when they are drawn, and show their old ones
    /// meanwhile.
    /// </summary>
    public void FitTo(float pixelsPerUnit) => _isSmallWindow = IsSmall(pixelsPerUnit);

    /// <summary>Called before the window is drawn.</summary>
    public void Begin(float pixelsPerUnit)
    {
        FitTo(pixelsPerUnit);
        _isDrawn = true;
    }

    /// <summary>Null until the page is loaded, which the first call begins.</summary>
    public Texture2D? TextureOf(SpritePage page)
    {
        page.LastUsed = _now;
        if (!HasTexture(page))
        {
            Want(page);
        }

        return page.Texture;
    }

    /// <summary>Loads a page. The task is done when the page can be drawn, or has turned out to be unreadable.</summary>
    public Task Want(SpritePage page)
    {
        if (HasTexture(page) || _device == null || page.Pixels == null)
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
        ThreadPool.QueueUserWorkItem(work => Read(work.page, work.isSmall), (page, isSmall: _isSmallWindow), preferLocal: false);
        return page.Loading.Task;
    }

    /// <summary>Takes what was read ahead to the graphics card at once.</summary>
    public void UploadUnpacked(SpritePage page)
    {
        if (_device is null || page.Unpacked is not { } texels)
        {
            return;
        }

        page.Unpacked = null;
        using var upload = new PageUpload(page, texels);
        while (!upload.Continue(_device))
        {
        }

        _loaded.Add(page);
        _hasGarbage = true;
    }

    /// <summary>Takes what was read meanwhile to the graphics card, as far as a frame allows.</summary>
    public void Update(double time)
    {
        // Only time in which the window is drawn counts, and a gap counts as one second at most. So the pages are still there when a
        // minimised window comes back or the computer wakes.
        _now += _isDrawn ? Math.Min(time - _time, SecondsInView) : 0;
        (_time, _isDrawn) = (time, false);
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
            if (!_loaded.Contains(upload.Page))
            {
                _loaded.Add(upload.Page);
            }

            Finish(upload.Page);
            _hasGarbage = true;
        }

        if (_hasGarbage && !IsLoading)
        {
            ForgetPixels();
        }

        DropUnused(0);
    }

    public void Dispose()
    {
        _upload?.Dispose();
        foreach (var page in _loaded.Append(Checker))
        {
            page.Texture?.Dispose();
            page.Texture = null;
        }
    }

    private bool HasTexture(SpritePage page) =>
        IsBroken(page)
            ? _now < page.RetryAt
            : page.Texture is { } texture && (texture.Width == page.WidthIn(_isSmallWindow) || _cannotResize);

    private void Read(SpritePage page, bool forSmallWindow)
    {
        try
        {
            _read.Enqueue((page, page.Read(forSmallWindow), null));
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
            if (read.Texels != null)
            {
                // The checker belongs to all pages, and an upload disposes of the texture that it replaces.
                read.Page.Texture = IsBroken(read.Page) ? null : read.Page.Texture;
                DropUnused(SpritePage.BytesOf(read.Texels.Width, read.Texels.Height));
                return new PageUpload(read.Page, read.Texels);
            }

            // The game goes on: the page keeps its old texels or, if it has none, shows the checker.
            _log($"Pictures cannot be read: {read.Fault}");
            _cannotResize |= IsReady(read.Page);
            read.Page.Texture ??= Checker.Texture;

            // The disk may have failed for a moment only. A damaged file is tried ever more seldom.
            read.Page.RetryAt = _now + (1 << Math.Min(read.Page.Faults++, MostDoublings));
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

    // The graphics card has a copy of the pixels. The runtime would keep ours for minutes, because it collects large objects last.
    private void ForgetPixels()
    {
        _hasGarbage = false;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    /// <param name="coming">The bytes for which there must be room.</param>
    private void DropUnused(long coming)
    {
        long taken = coming;
        foreach (var page in _loaded)
        {
            taken += page.Bytes;
        }

        while (FindOldest() is { } oldest && _now - oldest.LastUsed > (taken > MemoryBudget ? SecondsInView : SecondsKept))
        {
            taken -= oldest.Bytes;
            oldest.Texture?.Dispose();
            oldest.Texture = null;
            _loaded.Remove(oldest);
        }
    }

    private SpritePage? FindOldest()
    {
        SpritePage? oldest = null;
        foreach (var page in _loaded)
        {
            if (oldest is null || page.LastUsed < oldest.LastUsed)
            {
                oldest = page;
            }
        }

        return oldest;
    }
}
