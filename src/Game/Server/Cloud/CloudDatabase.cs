using System.Globalization;
using System.Text.Json;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server.Http;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Server.Cloud;

/// <summary>Reads the server's documents, and listens to them through one stream that carries every change in order.</summary>
public sealed class CloudDatabase(
    CloudAuth auth, ServerSettings settings, Connections connections, GameLoop loop, Log log, Live<IInternetController> internet)
    : IDisposable
{
    private const int MostReconnections = 3;

    private static readonly TimeSpan AnswerLimit = TimeSpan.FromSeconds(30);

    private readonly Uri _server = new(settings.CloudUrl);
    private readonly CloudStream _stream = new(connections.Client, new Uri(settings.CloudUrl), auth, loop, log);

    /// <summary>Reads a document once; null if there is none.</summary>
    public Task<T?> Get<T>(string path)
        where T : class =>
        Read($"documents/{path}", static answer => Data<T>(answer.GetProperty("data")));

    /// <summary>Reads the first documents of a collection, in the order of a field.</summary>
    public Task<IReadOnlyList<(string Id, T Data)>> Query<T>(string collection, string orderBy, bool descending, int limit)
        where T : class =>
        Read<IReadOnlyList<(string, T)>>(
            string.Create(
                CultureInfo.InvariantCulture,
                $"documents/{collection}?orderBy={orderBy}&descending={(descending ? "true" : "false")}&limit={limit}"),
            static answer => [.. answer.GetProperty("documents").EnumerateArray().Select(static found =>
                (found.GetProperty("id").GetString()!, Data<T>(found.GetProperty("data"))!))]);

    /// <summary>
    /// Calls back with a document as it is now and after every change, until the result is disposed. What can't be read is skipped.
    /// </summary>
    public IDisposable Listen<T>(string path, Action<T?> changed)
        where T : class =>
        _stream.Listen(path, message => changed(Data<T>(message.GetProperty("data"))));

    /// <summary>
    /// Reads a document and calls back with it, then again after every change. The task completes after the first attempt to read; if that
    /// fails, the document comes later.
    /// </summary>
    public async Task<IDisposable> Follow<T>(string path, Action<T> changed)
        where T : class
    {
        try
        {
            Take(await Get<T>(path));
        }
        catch (Exception problem) when (problem is HttpRequestException or OperationCanceledException or JsonException)
        {
            log.Error(problem, $"[CloudDatabase]: The document {path} can't be read yet.");
        }

        return Listen<T>(path, Take);

        void Take(T? data)
        {
            if (data is null)
            {
                log.Error($"[CloudDatabase]: There is no document {path}.");
            }
            else
            {
                changed(data);
            }
        }
    }

    /// <summary>Whether the listeners of a document know it as it is now. While the stream is broken they don't.</summary>
    public bool HasTold(string path) => _stream.HasTold(path);

    /// <summary>Completes once the listeners have received every change up to a revision, or as soon as no stream is open.</summary>
    public Task Reached(long revision) => _stream.Reached(revision);

    /// <summary>Opens the stream again, for whoever is signed in now.</summary>
    public void Reconnect() => _stream.Reconnect();

    public void Dispose() => _stream.Dispose();

    private static T? Data<T>(JsonElement data)
        where T : class => data.ValueKind == JsonValueKind.Null ? null : ProtocolJson.Read<T>(data.GetRawText());

    // Reading changes nothing, so after a break it is simply repeated.
    private async Task<T> Read<T>(string address, Func<JsonElement, T> understand)
    {
        for (int reconnections = 0; ; reconnections++)
        {
            try
            {
                return await ReadOnce(address, understand);
            }
            catch (Exception problem)
                when ((problem is OperationCanceledException || Connections.IsBroken(problem)) && reconnections < MostReconnections)
            {
                await internet.Value.RequireInternetAvailable(true);
            }
        }
    }

    private async Task<T> ReadOnce<T>(string address, Func<JsonElement, T> understand)
    {
        using var errand = loop.Errand();
        using var limit = new CancellationTokenSource(AnswerLimit, loop.WakingTime);
        using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(_server, address));
        request.Headers.TryAddWithoutValidation("Authorization", await auth.GetToken());
        using var response = await connections.Client.SendAsync(request, limit.Token);
        response.EnsureSuccessStatusCode();
        string text = await response.Content.ReadAsStringAsync(limit.Token);

        // Settings are long. Reading them on the main thread would make the game stutter.
        return await Task.Run(
            () =>
            {
                using var json = JsonDocument.Parse(text);
                return understand(json.RootElement);
            },
            limit.Token);
    }
}
