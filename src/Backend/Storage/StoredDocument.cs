namespace HoardQuest.Backend.Storage;

/// <summary>A document as it lies in the database. A deleted one has no JSON, only the revision in which it was deleted.</summary>
public sealed record StoredDocument(string Path, long Revision, string? Json);

/// <summary>What one transaction changed, in the order of the last write to each document.</summary>
internal sealed record Commit(long Revision, string? PlayerId, IReadOnlyList<StoredDocument> Changes);

/// <summary>A document found by a query, with the last part of its path.</summary>
public sealed record Found<T>(string Id, T Document);

/// <summary>Asks for the documents of one collection, ordered by one of their members or by path.</summary>
/// <param name="LatestFirst">Those that were written last come first, and no others have to be looked at, however many there are.</param>
public sealed record DocumentQuery(
    string Collection, string? OrderBy = null, bool Descending = false, int Limit = 128, bool LatestFirst = false);
