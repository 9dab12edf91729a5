using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace HoardQuest.Backend.Storage;

/// <summary>All documents of the server; one piece of work at a time reads and changes them, in one transaction.</summary>
internal sealed class DocumentStore : IDisposable
{
    // They are copied in less than a millisecond.
    private const int PagesAtOnce = 100;

    // A slow disk takes hardly longer for 4 MB than for a single page. The longer a copy takes, the more seldom one is made.
    private const int PiecesPerFlush = 10;
    private static readonly TimeSpan Breath = TimeSpan.FromMilliseconds(5);

    // A piece of work takes a fraction of a millisecond, so a single writer serves many more players than will ever come.
    private readonly Lock _gate = new();
    private readonly SqliteConnection _connection;
    private readonly DocumentTable _table;

    public DocumentStore(SqliteConnection connection)
    {
        _connection = connection;
        try
        {
            _table = new DocumentTable(connection);
            Revision = DocumentTable.LastRevision(connection);
        }
        catch
        {
            // Or a second try would find the folder in use.
            connection.Dispose();
            throw;
        }
    }

    /// <summary>Raised after every finished piece of work, in order, before its caller goes on.</summary>
    public event Action<Commit>? Committed;

    /// <summary>The number of the last transaction that changed something.</summary>
    public long Revision { get; private set; }

    /// <summary>Whether any work has come upon damage.</summary>
    public bool IsDamaged { get; private set; }

    /// <summary>Runs the work; if it throws, none of its changes remain.</summary>
    public T Run<T>(Func<DocumentSet, T> work) => Run(work, playerId: null).Result;

    /// <summary>Runs the work of a player's call.</summary>
    /// <returns>The work's result and the revision that it has seen or made.</returns>
    public (T Result, long Revision) Run<T>(Func<DocumentSet, T> work, string? playerId)
    {
        lock (_gate)
        {
            DocumentSet documents = new(_table, Revision + 1);
            T result;
            try
            {
                result = work(documents);
                documents.Commit();
            }
            catch (Exception error)
            {
                IsDamaged |= DatabaseFile.IsDamage(error);
                documents.Rollback();
                throw;
            }

            if (documents.Changes.Count > 0)
            {
                Revision++;
            }

            Committed?.Invoke(new Commit(Revision, playerId, documents.Changes));
            return (result, Revision);
        }
    }

    /// <summary>Runs work that only reads, without raising <see cref="Committed"/>.</summary>
    public T Read<T>(Func<DocumentSet, T> work)
    {
        lock (_gate)
        {
            try
            {
                return work(new DocumentSet(_table, Revision));
            }
            catch (Exception error) when (DatabaseFile.IsDamage(error))
            {
                IsDamaged = true;
                throw;
            }
        }
    }

    /// <summary>Copies the database piece by piece, so that nobody waits for it. What changes meanwhile is in the copy, too.</summary>
    /// <param name="copy">The database to copy to.</param>
    /// <param name="flush">Writes what has been copied so far to the disk. All at once, it would hold up writing this database.</param>
    /// <param name="cancellation">Ends the copying.</param>
    public async Task CopyTo(SqliteConnection copy, Action flush, CancellationToken cancellation)
    {
        using var copying = Read(_ => raw.sqlite3_backup_init(copy.Handle, "main", _connection.Handle, "main"));
        int pieces = 0;
        while (Read(_ => raw.sqlite3_backup_step(copying, PagesAtOnce)) is var result and not raw.SQLITE_DONE)
        {
            SqliteException.ThrowExceptionForRC(result, copy.Handle);
            if (++pieces % PiecesPerFlush == 0)
            {
                flush();
            }

            await Task.Delay(Breath, TimeProvider.System, cancellation);
        }
    }

    public void Dispose()
    {
        lock (_gate)
        {
            _table.Dispose();
            _connection.Dispose();
        }
    }
}
