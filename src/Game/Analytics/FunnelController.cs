/*
 * Keeps the open funnels in a list, at most one for each key, so that events of one flow can share
 * an id. GetOrCreate opens a funnel or returns the open one, and Close ends it. After that, the
 * same key opens a new funnel.
 */
using System.Globalization;
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.Analytics;

/// <summary>Ties the events of one flow together, such as one purchase or one attack.</summary>
public interface IFunnelController
{
    /// <summary>The funnel that was opened last of those still open.</summary>
    IFunnel? Current { get; }

    IFunnel? Get(string key);

    IFunnel GetOrCreate(string key);

    void Close(string key);
}

public interface IFunnel
{
    string Id { get; }

    bool IsDisposed { get; }
}

public sealed class FunnelController(GameLoop loop, ZLog log) : IFunnelController
{
    /// <summary>
    /// In order of opening, which Current relies on.
    /// </summary>
    private readonly List<(string Key, Funnel Funnel)> _open = [];

    public IFunnel? Current => _open.Count > 0 ? _open[^1].Funnel : null;

    /// <summary>
    /// Without a match, Find gives a default tuple, whose funnel is null.
    /// </summary>
    public IFunnel? Get(string key) => _open.Find(open => open.Key == key).Funnel;

    /// <summary>
    /// Asking for an open funnel doesn't move it: with A and then B open, asking for A leaves B as
    /// Current.
    /// </summary>
    public IFunnel GetOrCreate(string key)
    {
        if (Get(key) is not { } funnel)
        {
            // The key and the Unix time in milliseconds, such as "duel_1500" for 1.5 seconds after
            // the epoch.
            var made = new Funnel(
                string.Create(CultureInfo.InvariantCulture, $"{key}_{loop.RealTime.GetUtcNow().ToUnixTimeMilliseconds()}"));
            _open.Add((key, made));
            funnel = made;
        }

        log.Message<FunnelController>($"GetOrCreate by key '{key}' return '{funnel.Id}'.");
        return funnel;
    }

    /// <summary>
    /// Closing a key that isn't open does nothing.
    /// </summary>
    public void Close(string key)
    {
        int place = _open.FindIndex(open => open.Key == key);
        if (place < 0)
        {
            return;
        }

        log.Message<FunnelController>($"Closed '{key}' with id '{_open[place].Funnel.Id}'.");
        // Whoever still holds the funnel can see that it has ended.
        _open[place].Funnel.Dispose();
        _open.RemoveAt(place);
    }

    private sealed class Funnel(string id) : IFunnel, IDisposable
    {
        public string Id => id;

        public bool IsDisposed { get; private set; }

        public void Dispose() => IsDisposed = true;
    }
}
