namespace HoardQuest.Backend.Storage;

/// <summary>The documents as one transaction sees them, its own changes included.</summary>
public sealed class DocumentSet
{
    private readonly DocumentTable _table;
    private readonly long _revision;
    private readonly List<StoredDocument> _changes = [];
    private bool _isWriting;

    internal DocumentSet(DocumentTable table, long revision) => (_table, _revision) = (table, revision);

    internal IReadOnlyList<StoredDocument> Changes => _changes;

    internal int Writes { get; private set; }

    /// <summary>Reads a document, or gives null where there is none.</summary>
    public T? Find<T>(string path)
        where T : class =>
        FindStored(path).Json is { } json ? Parse<T>(json) : null;

    /// <summary>Reads a document that must exist.</summary>
    public T Get<T>(string path)
        where T : class =>
        Find<T>(path) ?? throw new KeyNotFoundException($"There is no document '{path}'.");

    /// <summary>Reads the documents of a collection.</summary>
    public IReadOnlyList<Found<T>> Query<T>(DocumentQuery query) =>
        [.. _table.Query(query).Select(found => new Found<T>(found.Path[(query.Collection.Length + 1)..], Parse<T>(found.Json!)))];

    /// <summary>Writes a document. Listeners see it once the transaction is saved, and only if it is different.</summary>
    public void Set<T>(string path, T document)
        where T : class =>
        Write(path, WireJson.Write(document));

    public void Delete(string path) => Write(path, null);

    internal StoredDocument FindStored(string path) => _table.Find(path);

    internal IReadOnlyList<StoredDocument> QueryStored(DocumentQuery query) => _table.Query(query);

    /// <summary>Removes a document without a trace. <see cref="Delete"/> leaves one, for those who listen.</summary>
    internal void Forget(string path) => _table.Forget(path);

    /// <summary>Removes all documents of a collection without a trace.</summary>
    internal void ForgetAll(string collection)
    {
        Begin();
        _table.ForgetAll(collection);
    }

    /// <summary>
    /// Removes some documents without a trace: of all collections under a path, those that haven't changed since a revision.
    /// </summary>
    /// <returns>How many were removed.</returns>
    internal int ForgetOld(string path, long revision) => _table.ForgetOld(path, revision);

    /// <summary>
    /// Removes the traces that <see cref="Delete"/> has left in a collection: some of those from before a revision.
    /// </summary>
    /// <returns>How many were removed.</returns>
    internal int ForgetDeleted(string collection, long revision) => _table.ForgetDeleted(collection, revision);

    /// <summary>Removes some documents of a ranking without a trace: of those behind the first ones, which are kept.</summary>
    /// <returns>How many were removed.</returns>
    internal int ForgetLast(string ranking, int kept) => _table.ForgetLast(ranking, kept);

    internal void Commit()
    {
        if (_isWriting)
        {
            _table.Commit();
        }

        _isWriting = false;
    }

    internal void Rollback()
    {
        if (_isWriting)
        {
            _table.Rollback();
        }

        _isWriting = false;
    }

    private void Write(string path, string? json)
    {
        if (FindStored(path).Json == json)
        {
            return;
        }

        Begin();
        StoredDocument document = new(path, _revision, json);
        _table.Write(document);
        Writes++;
        _changes.RemoveAll(change => change.Path == path);
        _changes.Add(document);
    }

    private void Begin()
    {
        if (!_isWriting)
        {
            _table.Begin();
        }

        _isWriting = true;
    }

    private static T Parse<T>(string json) => WireJson.Read<T>(json)!;
}
