using System.Net;
using System.Net.ServerSentEvents;
using System.Text.Json;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using R3;

namespace HoardQuest.Game.Server.Cloud;

/// <summary>
/// The one connection on which the server tells of changes. It opens with the first listener, comes back by itself after a break,
/// and then tells every listener the present state again.
/// </summary>
internal sealed class CloudStream(HttpClient httpClient, Uri server, CloudAuth auth, GameLoop loop, Log log) : IDisposable
{
    private static readonly TimeSpan PauseBetweenTries = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan PauseAfterFault = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan AnswerLimit = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(5);

    /// <summary>An opening that takes longer counts as lost if the server answers other requests meanwhile.</summary>
    private static readonly TimeSpan UsualOpening = TimeSpan.FromSeconds(2);

    private readonly List<CloudListener> _listeners = [];
    private readonly List<(long Revision, TaskCompletionSource Reached)> _waiting = [];
    private CancellationTokenSource? _connection;
    private Task _lastAsked = Task.CompletedTask;
    private string? _id;
    private long _revision;
    private long _began;
    private bool _isRunning;
    private bool _isBroken;
    private bool _isHurried;
    private bool _isDisposed;

    public IDisposable Listen(string path, Action<JsonElement> changed)
    {
        var listener = new CloudListener(path, changed);
        _listeners.Add(listener);
        if (!_isRunning)
        {
            _isRunning = true;
            _ = StayConnected();
        }
        else if (_id is not null)
        {
            Greet(listener);
        }

        return Disposable.Create(() => Forget(listener));
    }

    /// <summary>
    /// Whether the listeners of this path have received the document's present state. After a break they haven't for a while.
    /// </summary>
    public bool HasTold(string path) => _listeners.Exists(listener => listener.Path == path && listener.HasHeard);

    /// <summary>Completes once the listeners have received all changes up to a revision, or as soon as no stream is open.</summary>
    public async Task Reached(long revision)
    {
        if (_id is null)
        {
            HurryOpening();
            return;
        }

        if (_revision >= revision)
        {
            return;
        }

        var reached = new TaskCompletionSource();
        _waiting.Add((revision, reached));
        try
        {
            await reached.Task.WaitAsync(LongestSilence, loop.WakingTime);
        }
        catch (TimeoutException)
        {
            // A computer that slept, or a lost cable, leaves a connection that looks open and never speaks again.
            log.Warning("[CloudStream]: The stream of changes has fallen silent.");
            _connection?.Cancel();
            Broken();
        }
    }

    /// <summary>Opens a new connection, for whoever is signed in now.</summary>
    public void Reconnect()
    {
        _isHurried = _connection is not null;
        _connection?.Cancel();

        // New listeners wait for the new connection.
        _id = null;
    }

    /// <summary>
    /// Ends the connection with the game. Code that waits for a change isn't released: it would go on at once, with services that are
    /// already disposed.
    /// </summary>
    public void Dispose()
    {
        _isDisposed = true;
        _connection?.Cancel();
    }

    // An opening that was sent while the connection was down may never be answered.
    private void HurryOpening()
    {
        if (loop.RealTime.GetElapsedTime(_began) > UsualOpening)
        {
            Reconnect();
        }
    }

    private async Task StayConnected()
    {
        while (!_isDisposed)
        {
            using (var connection = new CancellationTokenSource(AnswerLimit, loop.WakingTime))
            {
                (_connection, _began) = (connection, loop.RealTime.GetTimestamp());
                try
                {
                    await Read(connection);
                }
                catch (Exception problem)
                {
                    NoteBreak(problem);
                }

                _connection = null;
            }

            Broken();
            if (!_isHurried)
            {
                await Task.Delay(PauseBetweenTries, loop.RealTime);
            }

            _isHurried = false;
        }
    }

    private async Task Read(CancellationTokenSource connection)
    {
        using var opening = loop.Errand();
        using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(server, "stream"));
        request.Headers.TryAddWithoutValidation("Authorization", await auth.GetToken());
        using var response = await httpClient.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, connection.Token);
        response.EnsureSuccessStatusCode();
        await using var body = await response.Content.ReadAsStreamAsync(connection.Token);
        await foreach (var message in SseParser.Create(body).EnumerateAsync(connection.Token))
        {
            using var json = JsonDocument.Parse(message.Data);
            if (message.EventType == "opened")
            {
                connection.CancelAfter(Timeout.InfiniteTimeSpan);
                _id = json.RootElement.GetProperty("stream").GetString();
                NoteReturn();
                _listeners.ForEach(Greet);
                opening.Dispose();
            }
            else
            {
                Take(message.EventType, json.RootElement);
            }
        }
    }

    // Only the first failure is logged, or a night without a server would push everything older out of the log.
    private void NoteBreak(Exception problem)
    {
        if (!_isBroken)
        {
            log.Info($"[CloudStream]: The stream of changes broke: {problem.Message}");
        }

        _isBroken = true;
    }

    private void NoteReturn()
    {
        if (_isBroken)
        {
            log.Info("[CloudStream]: The stream of changes is back.");
        }

        _isBroken = false;
    }

    private void Take(string kind, JsonElement message)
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
            Tell(listener, message);
        }
    }

    private void Tell(CloudListener listener, JsonElement message)
    {
        listener.HasHeard = true;
        try
        {
            listener.Changed(message);
        }
        catch (JsonException problem)
        {
            log.Warning($"[CloudStream]: The document {listener.Path} can't be read: {problem.Message}");
        }
        catch (Exception problem)
        {
            // One listener's fault must not cost the others their connection.
            loop.Report(problem);
        }

        listener.FirstWord?.Dispose();
    }

    // Releases everybody who waits for a change, since none will arrive soon. They go on at once, and mustn't take outdated documents for
    // the latest.
    private void Broken()
    {
        _id = null;
        _revision = 0;
        foreach (var listener in _listeners)
        {
            listener.HasHeard = false;
            listener.FirstWord?.Dispose();
        }

        Release(static _ => true);
    }

    private void Release(Predicate<long> isReached)
    {
        foreach (var waiting in _waiting.Where(waiting => isReached(waiting.Revision)).ToArray())
        {
            _waiting.Remove(waiting);
            waiting.Reached.TrySetResult();
        }
    }

    private void Greet(CloudListener listener)
    {
        listener.FirstWord ??= loop.Errand();
        _lastAsked = Ask(_lastAsked, listener);
    }

    private void Forget(CloudListener listener)
    {
        listener.FirstWord?.Dispose();
        if (_listeners.Remove(listener) && _id is not null)
        {
            _lastAsked = Ask(_lastAsked, listener);
        }
    }

    // One request after the other: if a new subscription overtook the end of the last one, its listener would get no changes.
    private async Task Ask(Task previous, CloudListener listener)
    {
        await previous;
        if (_id is not { } id)
        {
            return;
        }

        bool isHeard = _listeners.Exists(other => other.Path == listener.Path);
        try
        {
            using var errand = loop.Errand();
            using var limit = new CancellationTokenSource(AnswerLimit, loop.WakingTime);
            var method = isHeard ? HttpMethod.Post : HttpMethod.Delete;
            using var request = new HttpRequestMessage(method, new Uri(server, $"stream/{id}/{listener.Path}"));
            request.Headers.TryAddWithoutValidation("Authorization", await auth.GetToken());
            using var response = await httpClient.SendAsync(request, limit.Token);
            response.EnsureSuccessStatusCode();
            if (_id == id && _listeners.Contains(listener) && !listener.HasHeard)
            {
                // After a break, the document is awaited once more.
                listener.FirstWord?.Dispose();
                listener.FirstWord = loop.Errand();
            }
        }
        catch (Exception problem)
        {
            log.Warning($"[CloudStream]: Listening to {listener.Path} failed: {problem.Message}");
            listener.FirstWord?.Dispose();
            var status = (problem as HttpRequestException)?.StatusCode;
            if (status is null && _id == id)
            {
                // A new connection greets everyone again.
                _connection?.Cancel();
            }
            else if (status >= HttpStatusCode.InternalServerError)
            {
                _ = AskAgain(listener, id);
            }
        }
    }

    // A server error may soon pass. A new connection would interrupt all other listeners, again and again if the error stays.
    private async Task AskAgain(CloudListener listener, string id)
    {
        await Task.Delay(PauseAfterFault, loop.RealTime);
        if (_id == id && _listeners.Contains(listener))
        {
            Greet(listener);
        }
    }
}
