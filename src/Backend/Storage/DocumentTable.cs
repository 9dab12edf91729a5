/*
 * Keeps documents as rows of path, collection, revision and JSON in SQLite, with a small cache of
 * recent ones in front of the lookup by path. Find asks the cache first and then the table; Write
 * changes the table and then the cache, while the deletions drop what may have become stale. Query
 * goes to the table alone. The cache and the parameters of the prepared commands are shared
 * without a lock here, so callers must take turns, as DocumentStore does with its own. DocumentSet
 * calls Begin before its first write and ends with Commit or Rollback.
 */
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace HoardQuest.Backend.Storage;

/// <summary>The one table of the database and its prepared statements.</summary>
internal sealed class DocumentTable : IDisposable
{
    private const int MostRecent = 1000;
    /// <summary>
    /// Counted in characters, path and JSON together, not in bytes.
    /// </summary>
    private const int LongestRecent = 32 * 1024;
    /// <summary>
    /// Bounds the rows that one call of ForgetSome deletes. A result of 200 means that more may be
    /// left.
    /// </summary>
    private const int ForgottenAtOnce = 200;

    // A ranking has a document for each of its players. The first ones are read often, and all calls wait meanwhile.
    private const string IsRanked = "collection GLOB 'tournaments/*' AND json_valid(json)";

    private readonly SqliteConnection _connection;
    private readonly List<SqliteCommand> _commands = [];
    private readonly SqliteCommand _begin;
    private readonly SqliteCommand _commit;
    private readonly SqliteCommand _rollback;
    private readonly SqliteCommand _find;
    private readonly SqliteCommand _write;
    private readonly SqliteCommand _forget;

    // Most calls ask for the same documents as the player's calls before.
    private readonly Dictionary<string, StoredDocument> _recent = [];

    public DocumentTable(SqliteConnection connection)
    {
        _connection = connection;
        Create(connection);
        _begin = Prepare("BEGIN IMMEDIATE");
        _commit = Prepare("COMMIT");
        _rollback = Prepare("ROLLBACK");
        _find = Prepare("SELECT revision, json FROM documents WHERE path = $path", "$path");
        // The update leaves the row in place with its rowid, on which FirstPaths relies. Replacing
        // the row would give it a new one. The collection needs no update, since it follows from
        // the path.
        _write = Prepare(
            """
            INSERT INTO documents (path, collection, revision, json) VALUES ($path, $collection, $revision, $json)
            ON CONFLICT (path) DO UPDATE SET revision = $revision, json = $json
            """,
            "$path", "$collection", "$revision", "$json");
        _forget = Prepare("DELETE FROM documents WHERE path = $path", "$path");
    }

    public static void Create(SqliteConnection connection)
    {
        using var command = connection.CreateCommand();
        // SQLite uses byCoins only for queries that repeat its condition and expression, so both
        // sides build them from IsRanked and MemberOf. An index that exists stays as it is: a
        // changed definition needs a new name or a DROP.
        command.CommandText = $"""
            CREATE TABLE IF NOT EXISTS documents
                (path TEXT PRIMARY KEY, collection TEXT NOT NULL, revision INTEGER NOT NULL, json TEXT);
            CREATE INDEX IF NOT EXISTS byCollection ON documents (collection, revision);
            CREATE INDEX IF NOT EXISTS deleted ON documents (collection, revision) WHERE json IS NULL;
            CREATE INDEX IF NOT EXISTS byCoins ON documents (collection, {MemberOf("coins")}, path) WHERE {IsRanked};
            """;
        command.ExecuteNonQuery();
    }

    public static long LastRevision(SqliteConnection connection)
    {
        using var command = connection.CreateCommand();
        // Traces of deleted documents count, too. An empty table gives 0, so the first change gets
        // revision 1.
        command.CommandText = "SELECT ifnull(max(revision), 0) FROM documents";
        return (long)command.ExecuteScalar()!;
    }

    /// <summary>Whether the other database is a later state of this one, and not the database of other players.</summary>
    public static bool IsOlder(SqliteConnection connection, SqliteConnection other) =>
        LastRevision(connection) < LastRevision(other) && FirstPaths(other).StartsWith(FirstPaths(connection), StringComparison.Ordinal);

    public static long CountUnreadable(SqliteConnection connection)
    {
        using var command = connection.CreateCommand();
        // For a deleted document json_valid gives NULL, and so does NOT, so it isn't counted as
        // unreadable.
        command.CommandText = "SELECT count(*) FROM documents WHERE NOT json_valid(json)";
        return (long)command.ExecuteScalar()!;
    }

    /// <summary>Replaces unreadable documents with those of another database, where that still has them.</summary>
    /// <returns>How many were replaced.</returns>
    public static int Mend(SqliteConnection connection, string other)
    {
        using var command = connection.CreateCommand();
        command.CommandText = "ATTACH $other AS other";
        command.Parameters.AddWithValue("$other", other);
        command.ExecuteNonQuery();
        try
        {
            // Only the JSON is taken over: the row keeps its own revision, even if the other text
            // is from an earlier one. Deleted documents stay deleted, because NULL passes neither
            // json_valid nor its negation.
            command.CommandText = """
                UPDATE documents SET json = known.json FROM other.documents AS known
                WHERE known.path = documents.path AND json_valid(known.json) AND NOT json_valid(documents.json)
                """;
            return command.ExecuteNonQuery();
        }
        finally
        {
            command.CommandText = "DETACH other";
            command.ExecuteNonQuery();
        }
    }

    public void Begin() => _begin.ExecuteNonQuery();

    public void Commit() => _commit.ExecuteNonQuery();

    /// <summary>Takes the open transaction back, unless a serious error has already ended it.</summary>
    public void Rollback()
    {
        // Cleared first: if the rollback failed, documents that were never saved would stay in here.
        _recent.Clear();
        // 0 means that a transaction is open. Without one, ROLLBACK would fail, and its error
        // would replace the one that DocumentStore is about to rethrow.
        if (raw.sqlite3_get_autocommit(_connection.Handle) == 0)
        {
            _rollback.ExecuteNonQuery();
        }
    }

    /// <summary>
    /// A missing document is remembered as well, with revision 0 and no JSON, so asking again
    /// doesn't reach the database.
    /// </summary>
    public StoredDocument Find(string path) => _recent.TryGetValue(path, out var known) ? known : Remember(Read(path));

    public void Write(StoredDocument document)
    {
        // The indexes follow the order of the names given to Prepare.
        _write.Parameters[0].Value = document.Path;
        _write.Parameters[1].Value = CollectionOf(document.Path);
        _write.Parameters[2].Value = document.Revision;
        _write.Parameters[3].Value = (object?)document.Json ?? DBNull.Value;
        _write.ExecuteNonQuery();
        // Comes after the statement, so a failed write isn't remembered. Later reads in the same
        // transaction find the new state here; Rollback clears it.
        Remember(document);
    }

    public void Forget(string path)
    {
        _forget.Parameters[0].Value = path;
        _forget.ExecuteNonQuery();
        _recent.Remove(path);
    }

    /// <summary>
    /// '0' is the character right after '/', so the range holds what starts with the path and a
    /// slash. For "players/7" that includes "players/7/items", but neither "players/7" itself nor
    /// "players/70".
    /// </summary>
    public int ForgetOld(string path, long revision) =>
        ForgetSome("collection > $path || '/' AND collection < $path || '0' AND revision <= $revision", path, revision);

    // The last revision stays known: the next start counts on from there.
    public int ForgetDeleted(string collection, long revision) =>
        ForgetSome("collection = $path AND revision < $revision AND json IS NULL", collection, revision);

    /// <summary>
    /// With 500 ranked documents and 100 kept, the first call deletes places 101 to 300, the second
    /// the remaining 200, and the third returns 0.
    /// </summary>
    public int ForgetLast(string ranking, int kept) =>
        ForgetSome($"collection = $path AND {IsRanked} ORDER BY {MemberOf("coins")} DESC", ranking, revision: 0, kept);

    public void ForgetAll(string collection)
    {
        using var command = _connection.CreateCommand();
        command.CommandText = "DELETE FROM documents WHERE collection = $collection";
        command.Parameters.AddWithValue("$collection", collection);
        command.ExecuteNonQuery();
        _recent.Clear();
    }

    public List<StoredDocument> Query(DocumentQuery query)
    {
        using var command = _connection.CreateCommand();
        string direction = query.Descending ? "DESC" : "ASC";
        // LatestFirst overrules OrderBy and Descending. Otherwise the path settles ties, in the
        // same direction as the member, so that byCoins can be read forwards or backwards for
        // both.
        string order = query.LatestFirst
            ? "revision DESC"
            : $"{(query.OrderBy is null ? "" : $"{MemberOf(query.OrderBy)} {direction},")} path {direction}";
        bool isRanked = query.Collection.StartsWith("tournaments/", StringComparison.Ordinal);
        // Either condition leaves out deleted documents, so the JSON read below is never NULL. In
        // rankings, unreadable documents are left out, too, as json_extract would fail on them.
        command.CommandText = $"""
            SELECT path, revision, json FROM documents WHERE collection = $collection AND {(isRanked ? IsRanked : "json IS NOT NULL")}
            ORDER BY {order} LIMIT $limit
            """;
        command.Parameters.AddWithValue("$collection", query.Collection);
        command.Parameters.AddWithValue("$limit", query.Limit);
        using var reader = command.ExecuteReader();
        List<StoredDocument> found = [];
        while (reader.Read())
        {
            found.Add(new(reader.GetString(0), reader.GetInt64(1), reader.GetString(2)));
        }

        return found;
    }

    /// <summary>
    /// The connection stays open; DocumentStore disposes it afterwards.
    /// </summary>
    public void Dispose() => _commands.ForEach(command => command.Dispose());

    /// <summary>
    /// "players/7/items" gives "players/7". Without a slash LastIndexOf gives -1, which Max turns
    /// into 0, and the collection is empty.
    /// </summary>
    public static string CollectionOf(string path) => path[..Math.Max(0, path.LastIndexOf('/'))];

    // Written out, because an index isn't used for a parameter. A name from outside has only letters and digits (DocumentAddress).
    private static string MemberOf(string member) => $"json_extract(json, '$.\"{member}\"')";

    // The first user's account is among them, and is never deleted.
    private static string FirstPaths(SqliteConnection connection)
    {
        using var command = connection.CreateCommand();
        // Takes the three oldest rows that are left, by rowid. A database with only two documents
        // gives a shorter text, which is still the start of a later state's text.
        command.CommandText = "SELECT ifnull(group_concat(path), '') FROM (SELECT path FROM documents ORDER BY rowid LIMIT 3)";
        return (string)command.ExecuteScalar()!;
    }

    /// <summary>
    /// The condition becomes part of the SQL, so it must be fixed text; values from callers belong
    /// in $path and $revision.
    /// </summary>
    private int ForgetSome(string which, string path, long revision, int kept = 0)
    {
        using var command = _connection.CreateCommand();
        command.CommandText = $"""
            DELETE FROM documents WHERE rowid IN
                (SELECT rowid FROM documents WHERE {which} LIMIT {ForgottenAtOnce} OFFSET {kept})
            """;
        command.Parameters.AddWithValue("$path", path);
        command.Parameters.AddWithValue("$revision", revision);
        // The statement doesn't tell which documents it deletes, so the whole cache has to go.
        _recent.Clear();
        return command.ExecuteNonQuery();
    }

    private StoredDocument Read(string path)
    {
        _find.Parameters[0].Value = path;
        using var reader = _find.ExecuteReader();
        // Revision 0 tells a document without a row from a deleted one, whose trace still has its
        // revision.
        return reader.Read() ? new(path, reader.GetInt64(0), reader.IsDBNull(1) ? null : reader.GetString(1)) : new(path, 0, null);
    }

    // Anybody can ask for a document whose path is as long as a call may be. A thousand of these would fill a small server's memory.
    private StoredDocument Remember(StoredDocument document)
    {
        if (document.Path.Length + (document.Json?.Length ?? 0) > LongestRecent)
        {
            // A shorter version may still be in here. Without this, Find would go on returning it
            // after a longer one was written.
            _recent.Remove(document.Path);
            return document;
        }

        if (_recent.Count >= MostRecent)
        {
            _recent.Clear();
        }

        return _recent[document.Path] = document;
    }

    private SqliteCommand Prepare(string sql, params ReadOnlySpan<string> parameters)
    {
        var command = _connection.CreateCommand();
        command.CommandText = sql;
        foreach (string name in parameters)
        {
            command.Parameters.AddWithValue(name, DBNull.Value);
        }

        _commands.Add(command);
        return command;
    }
}
