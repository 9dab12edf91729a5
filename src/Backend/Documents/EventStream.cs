using System.Net.ServerSentEvents;
using System.Threading.Channels;

namespace HoardQuest.Backend.Documents;

/// <summary>Carries everything that one client listens to, in the order in which it happened.</summary>
internal sealed class EventStream(string id, string playerId)
{
    private readonly Channel<SseItem<string>> _events = Channel.CreateUnbounded<SseItem<string>>(new() { SingleReader = true });
    private long _revisionTold = -1;

    public string Id => id;

    public string PlayerId => playerId;

    /// <summary>What the client listens to, by its own words.</summary>
    public Dictionary<string, DocumentAddress> Listened { get; } = [];

    public IAsyncEnumerable<SseItem<string>> Read(CancellationToken cancellation) => _events.Reader.ReadAllAsync(cancellation);

    public void Send(string kind, string json) => _events.Writer.TryWrite(new SseItem<string>(json, kind));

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

    public void Close() => _events.Writer.TryComplete();
}
