using System.Net.ServerSentEvents;
using System.Text.Json;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using R3;

namespace HoardQuest.Game.Server.Cloud;

/// <summary>
/// The one connection on which the server tells of changes. It is open while anybody listens, comes back by itself after a break,
/// and then tells every listener the present state again.
/// </summary>
internal sealed class CloudStream(HttpClient httpClient, Uri server, CloudAuth auth, GameLoop loop, Log log) : IDisposable
{
    private static readonly TimeSpan ShortestPause = TimeSpan.FromSeconds(0.5);
    private static readonly TimeSpan LongestPause = TimeSpan.FromSeconds(8);

    private readonly List<Listener> _listeners = [];
    private readonly List<(long Revision, TaskCompletionSource Reached)> _waiting = [];
    private CancellationTokenSource? _connection;
    private string? _id;
    private long _revision;

    public IDisposable Listen(string path, Action<JsonElement> changed)
    {
        var listener = new Listener(path, changed, loop.Errand());
        _listeners.Add(listener);
        if (_connection is null)
            _ = Connect();
        else if (_id is not null)
            _ = Ask(HttpMethod.Post, listener);

        return Disposable.Create(() => Forget(listener));
    }

    public async Task Reached(long revision, CancellationToken cancellation)
    {
        if (_id is null || _revision >= revision)
            return;

        var reached = new TaskCompletionSource();
        _waiting.Add((revision, reached));
        await reached.Task.WaitAsync(cancellation);
    }

    public void Reconnect()
    {
        if (_connection is null)
            return;

        _connection.Cancel();
        _connection = null;
        Broken();
        if (_listeners.Count > 0)
            _ = Connect();
    }

    public void Dispose()
    {
        _connection?.Cancel();
        foreach (var listener in _listeners)
            listener.HasHeard();
    }

    private void Forget(Listener listener)
    {
        listener.HasHeard();
        if (_listeners.Remove(listener) && _id is not null && _listeners.TrueForAll(other => other.Path != listener.Path))
            _ = Ask(HttpMethod.Delete, listener);
    }

    private async Task Connect()
    {
        using var connection = new CancellationTokenSource();
        _connection = connection;
        var pause = ShortestPause;
        while (!connection.IsCancellationRequested)
        {
            try
            {
                await Read(() => pause = ShortestPause, connection.Token);
            }
            catch (OperationCanceledException) when (connection.IsCancellationRequested)
            {
                return;
            }
            catch (Exception problem) when (problem is HttpRequestException or IOException or CloudAuthException or JsonException or OperationCanceledException)
            {
                log.Info($"[CloudStream]: The stream of changes broke: {problem.Message}");
            }

            Broken();
            await Task.Delay(pause, loop.RealTime, connection.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
            pause = pause * 2 < LongestPause ? pause * 2 : LongestPause;
        }
    }

    private async Task Read(Action opened, CancellationToken cancellation)
    {
        var errand = loop.Errand();
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(server, "stream"));
            request.Headers.TryAddWithoutValidation("Authorization", await auth.GetToken());
            using var response = await httpClient.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancellation);
            response.EnsureSuccessStatusCode();
            await using var body = await response.Content.ReadAsStreamAsync(cancellation);
            await foreach (var message in SseParser.Create(body).EnumerateAsync(cancellation))
            {
                using var json = JsonDocument.Parse(message.Data);
                if (message.EventType == "opened")
                {
                    Open(json.RootElement.GetProperty("stream").GetString()!);
                    opened();
                    errand.Dispose();
                }
                else
                {
                    Tell(message.EventType, json.RootElement);
                }
            }
        }
        finally
        {
            errand.Dispose();
        }
    }

    private void Open(string id)
    {
        _id = id;
        foreach (var listener in _listeners)
            _ = Ask(HttpMethod.Post, listener);
    }

    private void Tell(string kind, JsonElement message)
    {
        if (kind == "revision")
        {
            _revision = message.GetProperty("revision").GetInt64();
            Release(waiting => waiting <= _revision);
            return;
        }

        string address = message.GetProperty("address").GetString()!;
        foreach (var listener in _listeners.Where(listener => listener.Path == address).ToArray())
        {
            try
            {
                listener.Changed(message);
            }
            catch (JsonException problem)
            {
                log.Warning($"[CloudStream]: The document {address} can't be read: {problem.Message}");
            }

            listener.HasHeard();
        }
    }

    // Whoever waits for a change is let go: nobody will tell of it soon.
    private void Broken()
    {
        _id = null;
        _revision = 0;
        Release(static _ => true);
        foreach (var listener in _listeners)
            listener.HasHeard();
    }

    private void Release(Func<long, bool> isReached)
    {
        foreach (var waiting in _waiting.Where(waiting => isReached(waiting.Revision)).ToArray())
        {
            _waiting.Remove(waiting);
            waiting.Reached.TrySetResult();
        }
    }

    private async Task Ask(HttpMethod method, Listener listener)
    {
        try
        {
            using var errand = loop.Errand();
            using var request = new HttpRequestMessage(method, new Uri(server, $"stream/{_id}/{listener.Path}"));
            request.Headers.TryAddWithoutValidation("Authorization", await auth.GetToken());
            using var response = await httpClient.SendAsync(request);
            response.EnsureSuccessStatusCode();
        }
        catch (Exception problem) when (problem is HttpRequestException or IOException or CloudAuthException or OperationCanceledException)
        {
            log.Warning($"[CloudStream]: Listening to {listener.Path} failed: {problem.Message}");
            listener.HasHeard();
        }
    }

    /// <summary>Whoever listens waits for the present state first, as for any answer.</summary>
    private sealed class Listener(string path, Action<JsonElement> changed, IDisposable firstWord)
    {
        public string Path => path;

        public Action<JsonElement> Changed => changed;

        public void HasHeard() => firstWord.Dispose();
    }
}
