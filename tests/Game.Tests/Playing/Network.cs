using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.Tests.Playing;

internal delegate Task<HttpResponseMessage> Passage(HttpRequestMessage request, CancellationToken cancellation);

/// <summary>The way from a game to its server, with whatever can happen on it.</summary>
internal sealed class Network
{
    private readonly ConcurrentQueue<string> _sent = new();

    /// <summary>Handles each request in place of the real connection, to which it may pass the request on.</summary>
    public Func<HttpRequestMessage, Passage, CancellationToken, Task<HttpResponseMessage>>? Trouble { get; set; }

    /// <summary>The paths of all requests so far, with their method.</summary>
    public IReadOnlyCollection<string> Sent => _sent;

    /// <summary>A server that isn't there. To find that out by connecting takes 0.3 seconds, and the game asks for it all the time.</summary>
    public static ServerSettings NoServer =>
        ServerSettings.At("http://127.0.0.1:1") with { Intercept = new Network { Trouble = static (_, _, _) => Refuse() }.Intercept };

    public static Task<HttpResponseMessage> Refuse() =>
        Task.FromException<HttpResponseMessage>(
            new HttpRequestException("Connection refused", new SocketException((int)SocketError.ConnectionRefused)));

    public static Task<HttpResponseMessage> Answer(HttpStatusCode status, string body = "") =>
        Task.FromResult(new HttpResponseMessage(status) { Content = new StringContent(body) });

    /// <summary>No token is good enough: the one failure after which the game gives a call up.</summary>
    public static Task<HttpResponseMessage> RefuseToken() =>
        Answer(HttpStatusCode.OK, """{"errorMessage":"Firebase ID token expired at 12:00"}""");

    /// <summary>An answer that ends before it is complete.</summary>
    public static Task<HttpResponseMessage> Cut() =>
        Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new StreamContent(new CutStream()) });

    /// <summary>Says nothing for as long as anybody waits; the game's clock goes on meanwhile.</summary>
    public static async Task<HttpResponseMessage> StaySilent(GameLoop loop, CancellationToken cancellation)
    {
        using (loop.LetTimePass())
        {
            await Task.Delay(Timeout.InfiniteTimeSpan, cancellation);
        }

        throw new InvalidOperationException("Silence has no end.");
    }

    /// <summary>The connection has died without a sign.</summary>
    public static Task<HttpResponseMessage> Vanish(GameLoop loop, HttpRequestMessage request, CancellationToken cancellation) =>
        // The clock would stand still until a new listener has heard its first word.
        request.RequestUri!.AbsolutePath.StartsWith("/stream/", StringComparison.Ordinal) ? Refuse() : StaySilent(loop, cancellation);

    public int Count(string path) => _sent.Count(sent => sent.Contains(path, StringComparison.Ordinal));

    public HttpMessageHandler Intercept(HttpMessageHandler line) => new Wire(this, line);

    private sealed class Wire(Network network, HttpMessageHandler line) : DelegatingHandler(line)
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            network._sent.Enqueue($"{request.Method} {request.RequestUri!.AbsolutePath}");
            return network.Trouble is { } trouble
                ? trouble(request, base.SendAsync, cancellationToken)
                : base.SendAsync(request, cancellationToken);
        }
    }

    private sealed class CutStream() : MemoryStream(Encoding.UTF8.GetBytes("""{"slotMachineTurn":{"coins":1"""))
    {
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) =>
            Position < Length ? base.ReadAsync(buffer, cancellationToken) : throw new IOException("Connection reset by peer");

        public override Task CopyToAsync(Stream destination, int bufferSize, CancellationToken cancellationToken) =>
            throw new IOException("Connection reset by peer");
    }
}
