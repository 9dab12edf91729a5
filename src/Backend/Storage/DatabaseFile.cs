using System.Globalization;
using Microsoft.Data.Sqlite;

namespace HoardQuest.Backend.Storage;

/// <summary>Opens the database of a data folder, and sets a damaged one aside instead of losing or trusting it.</summary>
internal sealed class DatabaseFile(string folder, TimeProvider time, ILogger logger)
{
    private const int Busy = 5;
    private const int Corrupt = 11;
    private const int NotADatabase = 26;

    // One server per folder, because revisions are counted in memory. The log is folded in seldom: players notice the pause.
    private const string Settings = """
        PRAGMA locking_mode = EXCLUSIVE;
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = NORMAL;
        PRAGMA wal_autocheckpoint = 4000;
        """;

    private static readonly string[] Companions = ["", "-wal", "-shm"];

    private readonly string _path = Path.Combine(folder, "hoardquest.db");

    /// <summary>Where the damaged file went, if there was one.</summary>
    public string? SetAside { get; private set; }

    public SqliteConnection Open()
    {
        Directory.CreateDirectory(folder);
        // A log without its database would be deleted by SQLite, and with it the last trace of the players.
        if (!File.Exists(_path) && File.Exists(_path + "-wal"))
        {
            MoveAway("its main file is missing");
        }

        try
        {
            return OpenSound();
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NotADatabase)
        {
            MoveAway(error.Message);
            return OpenSound();
        }
        catch (SqliteException error) when (error.SqliteErrorCode == Busy)
        {
            throw new FolderInUseException(folder, error);
        }
    }

    private SqliteConnection OpenSound()
    {
        if (!File.Exists(_path))
        {
            CreatePrivateFile();
        }

        SqliteConnection connection = new(new SqliteConnectionStringBuilder
        {
            DataSource = _path,
            Pooling = false,
            DefaultTimeout = 1,
        }.ToString());
        try
        {
            connection.Open();
            Execute(connection, Settings);
            if (Execute(connection, "PRAGMA quick_check(1)") is not "ok" and var complaint)
            {
                throw new SqliteException(complaint?.ToString(), Corrupt);
            }

            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    private void CreatePrivateFile()
    {
        logger.LogInformation("No database in {Folder}: starting a new one.", folder);
        FileStreamOptions options = new() { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
        {
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        }

        new FileStream(_path, options).Dispose();
    }

    private void MoveAway(string reason)
    {
        string stamp = time.GetUtcNow().ToString("yyyyMMdd-HHmmss-fff", CultureInfo.InvariantCulture);
        SetAside = Path.Combine(folder, $"hoardquest.damaged-{stamp}.db");
        foreach (string companion in Companions.Where(companion => File.Exists(_path + companion)))
        {
            File.Move(_path + companion, SetAside + companion);
        }

        logger.LogError("The database is damaged ({Reason}). It was kept as {File}, and a new one begins.", reason, SetAside);
    }

    private static object? Execute(SqliteConnection connection, string sql)
    {
        using SqliteCommand command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }
}
