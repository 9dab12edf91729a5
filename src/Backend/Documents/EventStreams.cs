using System.Security.Cryptography;
using HoardQuest.Backend.Storage;

namespace HoardQuest.Backend.Documents;

/// <summary>
/// The open event streams. They are only used under the store's lock, so that a listener gets the present state and then each later
/// change exactly once.
/// </summary>
internal sealed class EventStreams
{
    // Every change is compared with all addresses that are listened to, and other calls wait meanwhile.
    // A game has one stream and some twenty addresses.
    private const int MostOnAStream = 50;
    private const int MostOfAPlayer = 200;

    // Each stream keeps a connection, and the server has only so many.
    private const int MostStreams = 10;

    private readonly DocumentStore _store;
    private readonly DocumentReader _reader;
    private readonly TimeProvider _time;
    private readonly OrderedDictionary<string, EventStream> _streams = [];
    private bool _isClosed;

    public EventStreams(DocumentStore store, DocumentReader reader, TimeProvider time)
    {
        (_store, _reader, _time) = (store, reader, time);
        store.Committed += Publish;
    }

    /// <param name="playerId">The player who listens.</param>
    /// <param name="cut">Closes the client's connection.</param>
    public EventStream Open(string playerId, Action cut) => _store.Read(_ =>
    {
        EventStream stream = new(RandomNumberGenerator.GetHexString(32, lowercase: true), playerId, cut) { OpenedAt = _time.GetUtcNow() };
        stream.Send("opened", $$"""{"stream":"{{stream.Id}}"}""");
        stream.SendRevision(_store.Revision);
        if (_isClosed)
        {
            stream.Close();
        }

        _streams.Add(stream.Id, stream);
        if (StreamsOf(playerId) is { Length: > MostStreams } open)
        {
            Cut(open[0]);
        }

        return stream;
    });

    /// <summary>Whether a game of the player has been open since this time.</summary>
    public bool IsOpenSince(string playerId, DateTimeOffset time) =>
        _store.Read(_ => _streams.Values.Any(stream => stream.PlayerId == playerId && stream.OpenedAt <= time));

    /// <summary>Whether a game of the player follows this document.</summary>
    public bool IsFollowed(string playerId, string path) =>
        _store.Read(_ => _streams.Values.Any(stream =>
            stream.PlayerId == playerId
            && stream.Listened.Values.Any(address => address.Query is null && address.Path == path)));

    public void Remove(EventStream stream) => _store.Read(_ => _streams.Remove(stream.Id));

    /// <summary>Sends the present state of a document or collection at once, and again at every change.</summary>
    /// <returns>Whether the player has such a stream with room on it, and may follow what they ask for.</returns>
    public bool Listen(string playerId, string streamId, DocumentAddress address) => _store.Read(_ =>
    {
        if (!DocumentAccess.MayFollow(address.Path)
            || Find(playerId, streamId) is not { } stream
            || (stream.Listened.Count >= MostOnAStream && !stream.Listened.ContainsKey(address.Text))
            || _reader.Read(playerId, address) is not { } json)
        {
            return false;
        }

        stream.Listened[address.Text] = address;
        stream.Send(KindOf(address), json);
        CutOldest(playerId);
        return true;
    });

    public bool Forget(string playerId, string streamId, DocumentAddress address) =>
        _store.Read(_ => Find(playerId, streamId)?.Listened.Remove(address.Text) == true);

    /// <summary>Ends all streams, since the server doesn't stop before its last answer is out.</summary>
    public void Close() => _store.Read(_ =>
    {
        _isClosed = true;
        foreach (var stream in _streams.Values)
        {
            stream.Close();
        }

        return true;
    });

    // A player exceeds the limit only if streams are left over from broken connections, so the oldest one goes.
    private void CutOldest(string playerId)
    {
        EventStream[] heard = [.. StreamsOf(playerId).Where(static stream => stream.Listened.Count > 0)];
        if (heard.Sum(static stream => stream.Listened.Count) > MostOfAPlayer)
        {
            Cut(heard[0]);
        }
    }

    private void Cut(EventStream stream)
    {
        stream.Cut();
        _streams.Remove(stream.Id);
    }

    private EventStream[] StreamsOf(string playerId) => [.. _streams.Values.Where(stream => stream.PlayerId == playerId)];

    private EventStream? Find(string playerId, string streamId) =>
        _streams.TryGetValue(streamId, out var stream) && stream.PlayerId == playerId ? stream : null;

    private void Publish(Commit commit)
    {
        foreach (var stream in _streams.Values)
        {
            Publish(commit, stream);
            if (stream.PlayerId == commit.PlayerId)
            {
                stream.SendRevision(commit.Revision);
            }
        }
    }

    private void Publish(Commit commit, EventStream stream)
    {
        if (stream.Listened.Count == 0)
        {
            return;
        }

        HashSet<string> collectionsSent = [];
        foreach (var change in commit.Changes)
        {
            string collection = DocumentTable.CollectionOf(change.Path);
            foreach (var address in stream.Listened.Values)
            {
                bool isMeant = address.Query is null
                    ? address.Path == change.Path
                    : address.Path == collection && collectionsSent.Add(address.Text);
                if (isMeant && _reader.Read(stream.PlayerId, address) is { } json)
                {
                    stream.Send(KindOf(address), json);
                }
            }
        }
    }

    private static string KindOf(DocumentAddress address) => address.Query is null ? "document" : "collection";
}
