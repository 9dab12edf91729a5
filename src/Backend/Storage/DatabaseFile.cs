using System.Globalization;
using System.Text.Json;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace HoardQuest.Backend.Storage;

/// <summary>
/// Opens the database of a data folder. A damaged one is set aside, and its last copy takes its place.
/// </summary>
internal sealed class DatabaseFile(string folder, TimeProvider time, ILogger logger)
{
    // One server per folder, because revisions are counted in memory. Checkpoints of the log are rare: players notice the pause.
    private const string Settings = """
        PRAGMA locking_mode = EXCLUSIVE;
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = NORMAL;
        PRAGMA wal_autocheckpoint = 4000;
        """;

    private const int MostTries = 3;

    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.3);
    private static readonly string[] Companions = ["", "-wal", "-shm"];

    private readonly string _path = Path.Combine(folder, "hoardquest.db");

    // Whether the database was sound when it was last checked.
    private bool _isSound;

    private string CopyPath => _path + ".backup";

    private string FreshPath => _path + ".new";

    private string EndPath => _path + ".end";

    private string LockPath => _path + ".lock";

    /// <summary>Where the damaged file went, if there was one.</summary>
    public string? SetAside { get; private set; }

    /// <summary>Whether a new database has begun, because there was no sound copy of the damaged one.</summary>
    public bool HasLostPlayers { get; private set; }

    public static bool IsDamage(Exception error) =>
        // An invalid header and malformed JSON have no code of their own, so they come as the general error.
        error is JsonException
            or SqliteException { SqliteErrorCode: raw.SQLITE_ERROR or raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB }
            or SqliteException { SqliteExtendedErrorCode: raw.SQLITE_IOERR_SHORT_READ };

    public async Task<SqliteConnection> Open()
    {
        Directory.CreateDirectory(folder);
        if (new FileInfo(LockPath) is { Exists: true, Length: > 0 })
        {
            // The lock file is always empty. Any content that has got into it would keep all servers out.
            File.WriteAllBytes(LockPath, []);
        }

        try
        {
            // Of two servers that start at once, the second would set aside what the first has just recovered.
            using var turn = Connect(LockPath, "BEGIN EXCLUSIVE");
            return await OpenOrReplace();
        }
        catch (SqliteException error) when (error.SqliteErrorCode == raw.SQLITE_BUSY)
        {
            throw new FolderInUseException(folder, error);
        }
    }

    /// <summary>
    /// Notes how a sound database was left. As long as nobody touches it, the next start needn't read all of it,
    /// which takes long for a large one.
    /// </summary>
    public void NoteEnd()
    {
        try
        {
            if (_isSound)
            {
                File.WriteAllText(EndPath, Describe());
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            logger.LogWarning("The end can't be noted, so the next start takes longer: {Reason}", error.Message);
        }
    }

    /// <summary>Copies the open database. The former copy stays until the new one is complete and sound.</summary>
    public async Task KeepCopy(DocumentStore store, CancellationToken cancellation)
    {
        _isSound = false;
        File.Delete(FreshPath);
        CreatePrivateFile(FreshPath);
        try
        {
            using (FileStream written = new(FreshPath, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite))
            {
                using (var copy = Connect(FreshPath, "PRAGMA journal_mode = OFF; PRAGMA synchronous = OFF"))
                {
                    await using var end = cancellation.Register(() => raw.sqlite3_interrupt(copy.Handle));
                    await store.CopyTo(copy, () => written.Flush(flushToDisk: true), cancellation);
                    Check(copy);
                    MendDocuments(copy);
                }

                written.Flush(flushToDisk: true);
            }

            File.Move(FreshPath, CopyPath, overwrite: true);
            _isSound = true;
        }
        finally
        {
            File.Delete(FreshPath);
        }
    }

    private async Task<SqliteConnection> OpenOrReplace()
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                return OpenExisting();
            }
            catch (SqliteException error) when (IsDamage(error))
            {
                if (tries == MostTries)
                {
                    return Replace(error.Message);
                }

                // A disk that can't be read for a moment looks just like damage. An older copy would replace a sound database.
                logger.LogWarning("The database seems to be damaged, and is read again: {Reason}", error.Message);
            }

            await Task.Delay(Pause, TimeProvider.System);
        }
    }

    private SqliteConnection OpenExisting()
    {
        // Without the main file, SQLite would begin a new database and delete the log. Soon the copy would be overwritten, too.
        bool isMissing = new FileInfo(_path) is not { Exists: true, Length: > 0 };
        return isMissing && (File.Exists(_path + "-wal") || File.Exists(CopyPath) || File.Exists(EndPath))
            ? throw new SqliteException("its main file is missing", raw.SQLITE_CORRUPT)
            : OpenSound();
    }

    private SqliteConnection Replace(string reason)
    {
        logger.LogError("The database is damaged: {Reason}.", reason);
        MoveAway();
        if (OpenCopy() is { } copy)
        {
            return copy;
        }

        HasLostPlayers = true;
        return OpenSound();
    }

    private SqliteConnection? OpenCopy()
    {
        // To SQLite an empty file is a sound database, and nobody would learn that all players are gone.
        if (new FileInfo(CopyPath) is not { Exists: true, Length: > 0 })
        {
            return null;
        }

        try
        {
            File.Delete(FreshPath);
            CreatePrivateFile(FreshPath);
            using (FileStream copy = File.OpenRead(CopyPath), fresh = File.OpenWrite(FreshPath))
            {
                // Only the content, not the file's permissions: nobody could play on a database that is read-only.
                copy.CopyTo(fresh);
            }

            File.Move(FreshPath, _path);
            var connection = OpenSound();
            logger.LogWarning("The database goes on from its last copy.");
            return connection;
        }
        catch (SqliteException error) when (IsDamage(error))
        {
            Array.ForEach(Companions, companion => File.Delete(_path + companion));
            return null;
        }
    }

    private SqliteConnection OpenSound()
    {
        if (!File.Exists(_path))
        {
            logger.LogInformation("No database in {Folder}: starting a new one.", folder);
            CreatePrivateFile(_path);
        }

        // The note counts for one start only. If this run ends badly, the next start has to check the database.
        bool hasEndedWell = File.Exists(EndPath), isAsLeft = hasEndedWell && File.ReadAllText(EndPath) == Describe();
        File.Delete(EndPath);
        var connection = Connect(_path, Settings);
        try
        {
            if (!isAsLeft)
            {
                // Writing the log into the database file also restores what may be missing at the file's end.
                Execute(connection, "PRAGMA wal_checkpoint");
                Check(connection);
                DocumentTable.Create(connection);
                if (!hasEndedWell && HasNewerCopy(connection))
                {
                    throw new SqliteException("its latest changes are missing", raw.SQLITE_CORRUPT);
                }

                MendDocuments(connection);
            }

            HasLostPlayers |= HasNobodyBeenTold(connection);
            _isSound = true;
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    // An earlier start may have begun a new database and ended before it could tell the player. Then nobody has signed in yet.
    private bool HasNobodyBeenTold(SqliteConnection connection) =>
        Directory.EnumerateFiles(folder, "hoardquest.damaged-*").Any() && DocumentTable.LastRevision(connection) <= 1;

    // After a crash, the latest changes are only in the log. If that is lost, SQLite silently goes on with a state that may be hours old.
    private bool HasNewerCopy(SqliteConnection connection)
    {
        if (!File.Exists(CopyPath))
        {
            return false;
        }

        try
        {
            using var copy = Connect(CopyPath, "PRAGMA locking_mode = EXCLUSIVE");
            Check(copy);
            return DocumentTable.IsOlder(connection, copy);
        }
        catch (SqliteException)
        {
            // A damaged copy is no better than what is here.
            return false;
        }
    }

    // SQLite checks its pages, but not the documents in them. Those that can't be read any more are taken from the last copy.
    private void MendDocuments(SqliteConnection connection)
    {
        if (DocumentTable.CountUnreadable(connection) is not (> 0 and var count))
        {
            return;
        }

        int mended = 0;
        try
        {
            mended = File.Exists(CopyPath) ? DocumentTable.Mend(connection, CopyPath) : 0;
        }
        catch (SqliteException error)
        {
            // All others can still be read here, whatever has befallen the copy.
            logger.LogWarning("The last copy doesn't help: {Reason}", error.Message);
        }

        logger.LogError("{Count} documents were damaged, and {Mended} of them are back from the last copy.", count, mended);
    }

    private string Describe()
    {
        FileInfo file = new(_path);
        return string.Create(CultureInfo.InvariantCulture, $"{file.Length} {file.LastWriteTimeUtc.Ticks} {File.Exists(_path + "-wal")}");
    }

    private static SqliteConnection Connect(string path, string settings)
    {
        SqliteConnection connection = new(new SqliteConnectionStringBuilder
        {
            DataSource = path,
            Pooling = false,
            DefaultTimeout = 1,
        }.ToString());
        try
        {
            connection.Open();
            Execute(connection, settings);
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    private static void Check(SqliteConnection connection)
    {
        if (Execute(connection, "PRAGMA quick_check(1)") is not "ok" and var complaint)
        {
            throw new SqliteException(complaint?.ToString(), raw.SQLITE_CORRUPT);
        }
    }

    private static void CreatePrivateFile(string path)
    {
        FileStreamOptions options = new() { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
        {
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        }

        new FileStream(path, options).Dispose();
    }

    private void MoveAway()
    {
        string[] left = [.. Companions.Where(companion => File.Exists(_path + companion))];
        if (left.Length == 0)
        {
            return;
        }

        string stamp = time.GetUtcNow().ToString("yyyyMMdd-HHmmss-fff", CultureInfo.InvariantCulture);
        SetAside = Path.Combine(folder, $"hoardquest.damaged-{stamp}.db");
        Array.ForEach(left, companion => File.Move(_path + companion, SetAside + companion));
        logger.LogWarning("The damaged database was kept as {File}.", SetAside);
    }

    private static object? Execute(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }
}
