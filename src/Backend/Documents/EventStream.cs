using System.Net.ServerSentEvents;
using System.Runtime.CompilerServices;
using System.Threading.Channels;

namespace HoardQuest.Backend.Documents;

/// <summary>Carries everything that one client listens to, in the order in which it happened.</summary>
/// <param name="cut">Closes the connection. A client that still runs then opens another stream.</param>
internal sealed class EventStream(string id, string playerId, Action cut)
{
    /// <summary>How many characters may wait for a client. A starting game hears some 100,000, and hundreds may stop reading.</summary>
    private const long MostWaiting = 512 * 1024;

    private readonly Channel<SseItem<string>> _events = Channel.CreateUnbounded<SseItem<string>>(new() { SingleReader = true });
    private long _revisionTold = -1;
    private long _waiting;

    public string Id => id;

    public string PlayerId => playerId;

    public DateTimeOffset OpenedAt { get; init; }

    /// <summary>What the client listens to, by the address as the client wrote it.</summary>
    public Dictionary<string, DocumentAddress> Listened { get; } = [];

    public async IAsyncEnumerable<SseItem<string>> Read([EnumeratorCancellation] CancellationToken cancellation)
    {
        await foreach (var item in _events.Reader.ReadAllAsync(cancellation))
        {
            Interlocked.Add(ref _waiting, -item.Data.Length);
            yield return item;
        }
    }

    public void Send(string kind, string json)
    {
        if (_events.Writer.TryWrite(new SseItem<string>(json, kind)) && Interlocked.Add(ref _waiting, json.Length) > MostWaiting)
        {
            Cut();
        }
    }

    /// <summary>Tells the client that it has seen all changes up to a revision.</summary>
    public void SendRevision(long revision)
    {
        if (revision <= _revisionTold)
        {
            return;
        }

        _revisionTold = revision;
        Send("revision", $$"""{"revision":{{revision}}}""");
    }

    /// <summary>Ends the stream with its connection, whether or not the client still reads.</summary>
    public void Cut()
    {
        Close();
        cut();
    }

    public void Close() => _events.Writer.TryComplete();
}
