/*
 * Turns an address into the JSON that a client gets, for single reads and event streams alike. The
 * address's query decides between one document and a collection; DocumentAccess then allows it or
 * the result is null, which callers treat as a refusal. Settings come from the tuning files, all
 * else from the store.
 */
using System.Text;
using System.Text.Json;
using HoardQuest.Backend.Storage;
using HoardQuest.Backend.Tuning;

namespace HoardQuest.Backend.Documents;

/// <summary>Shows documents, as JSON, to players who may see them.</summary>
internal sealed class DocumentReader(DocumentStore store, TuningFiles tuning)
{
    private const string Settings = $"servers/{ServerRoute.ServerVersion}/settings";

    /// <summary>Gives the present state of what an address names, or null if it is none of the player's business.</summary>
    public string? Read(string playerId, DocumentAddress address) =>
        address.Query is { } query ? ReadCollection(address, query) : ReadDocument(playerId, address);

    private string? ReadDocument(string playerId, DocumentAddress address)
    {
        // The document is found before access is judged, because the players of a duel are named
        // only in its JSON.
        var document = Find(address.Path);
        return DocumentAccess.MayRead(playerId, document)
            ? $$"""{"address":{{Quote(address.Text)}},"revision":{{document.Revision}},"data":{{document.Json ?? "null"}}}"""
            : null;
    }

    private string? ReadCollection(DocumentAddress address, DocumentQuery query)
    {
        if (!DocumentAccess.MayList(query))
        {
            return null;
        }

        // The revision is taken before the documents, so a commit in between can't make it newer
        // than what is sent.
        StringBuilder json = new($$"""{"address":{{Quote(address.Text)}},"revision":{{store.Revision}},"documents":[""");
        IReadOnlyList<StoredDocument> documents = store.Read(documents => documents.QueryStored(query));
        // The id is the path after the collection and its slash: "tournaments/7" in "tournaments"
        // gives "7".
        json.AppendJoin(',', documents.Select(document =>
            $$"""{"id":{{Quote(document.Path[(query.Collection.Length + 1)..])}},"data":{{document.Json}}}"""));
        return json.Append("]}").ToString();
    }

    private StoredDocument Find(string path) =>
        DocumentTable.CollectionOf(path) == Settings
            ? new StoredDocument(path, 0, tuning.SettingsJson(path[(Settings.Length + 1)..]))
            : store.Read(documents => documents.FindStored(path));

    private static string Quote(string text) => $"\"{JsonEncodedText.Encode(text)}\"";
}
