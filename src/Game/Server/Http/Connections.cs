using System.Net;
using System.Net.Sockets;

namespace HoardQuest.Game.Server.Http;

/// <summary>
/// The connections of everything that the game sends. When the computer has changed networks or slept, they look open and are dead:
/// <see cref="Renew"/> closes them all, and requests that wait on one are sent again.
/// </summary>
public sealed class Connections : IDisposable
{
    private readonly ServerSettings _settings;
    private Line _line;

    public Connections(ServerSettings settings)
    {
        (_settings, _line) = (settings, new Line(settings));
        Client = new HttpClient(new Sender(this)) { Timeout = Timeout.InfiniteTimeSpan };
    }

    /// <summary>Shared by all, so each request brings its own time-out.</summary>
    public HttpClient Client { get; }

    /// <summary>Whether the line to the server is to blame, so that the same request may well succeed a moment later.</summary>
    public static bool IsBroken(Exception problem) =>
        problem is HttpRequestException or IOException
        && (problem.GetBaseException() is SocketException or IOException || problem.InnerException is IOException);

    public void Renew() => Interlocked.Exchange(ref _line, new Line(_settings)).Dispose();

    public void Dispose() => Client.Dispose();

    private sealed class Sender(Connections connections) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            while (true)
            {
                var line = connections._line;
                try
                {
                    return await line.Send(request, cancellationToken).ConfigureAwait(false);
                }
                catch (Exception) when (line.IsOver && !cancellationToken.IsCancellationRequested)
                {
                    // Renew() has closed its connection.
                }
            }
        }

        protected override void Dispose(bool disposing)
        {
            connections._line.Dispose();
            base.Dispose(disposing);
        }
    }

    /// <summary>Connections that end together.</summary>
    private sealed class Line : IDisposable
    {
        /// <summary>Connecting usually takes less.</summary>
        private static readonly TimeSpan HeadStart = TimeSpan.FromSeconds(0.3);

        private readonly HttpMessageInvoker _pool;
        private readonly CancellationTokenSource _end = new();

        public Line(ServerSettings settings) =>
            _pool = new HttpMessageInvoker(settings.Intercept(new SocketsHttpHandler { UseProxy = false, ConnectCallback = Connect }));

        public bool IsOver => _end.IsCancellationRequested;

        public async Task<HttpResponseMessage> Send(HttpRequestMessage request, CancellationToken cancellation)
        {
            using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancellation, _end.Token);
            return await _pool.SendAsync(request, limit.Token).ConfigureAwait(false);
        }

        public void Dispose()
        {
            _end.Cancel();
            _pool.Dispose();
        }

        // Some networks offer IPv6 and lose all that is sent there. IPv4 has a try of its own soon after, and the first connection counts.
        private async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken cancellation)
        {
            var server = context.DnsEndPoint;
            DnsEndPoint overIPv4 = new(server.Host, server.Port, AddressFamily.InterNetwork);
            using var race = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
            Task<Socket>[] tries = [Open(server, TimeSpan.Zero, race.Token), Open(overIPv4, HeadStart, race.Token)];
            await foreach (var first in Task.WhenEach(tries).ConfigureAwait(false))
            {
                if (first.IsCompletedSuccessfully)
                {
                    await race.CancelAsync().ConfigureAwait(false);
                    _ = Close(tries[0] == first ? tries[1] : tries[0]);
                    return new Connection(await first.ConfigureAwait(false), _end.Token);
                }
            }

            return new Connection(await tries[0].ConfigureAwait(false), _end.Token);
        }

        // Runs in the background, because a look-up of the server's address can't be cancelled.
        private static async Task Close(Task<Socket> late)
        {
            await Task.WhenAny(late).ConfigureAwait(false);
            if (late.IsCompletedSuccessfully)
            {
                (await late.ConfigureAwait(false)).Dispose();
            }
        }

        private static async Task<Socket> Open(DnsEndPoint server, TimeSpan delay, CancellationToken cancellation)
        {
            await Task.Delay(delay, TimeProvider.System, cancellation).ConfigureAwait(false);
            Socket socket = new(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
            try
            {
                await socket.ConnectAsync(server, cancellation).ConfigureAwait(false);
                return socket;
            }
            catch
            {
                socket.Dispose();
                throw;
            }
        }
    }

    /// <summary>
    /// Closes its socket when the line ends. Cancelling the request wouldn't end a response that is still arriving, such as the stream of
    /// changes.
    /// </summary>
    private sealed class Connection(Socket socket, CancellationToken end) : NetworkStream(socket, ownsSocket: true)
    {
        private readonly CancellationTokenRegistration _end = end.UnsafeRegister(static socket => ((Socket)socket!).Dispose(), socket);

        protected override void Dispose(bool disposing)
        {
            _end.Unregister();
            base.Dispose(disposing);
        }
    }
}
