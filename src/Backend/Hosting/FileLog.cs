using System.Globalization;
using System.Text;

namespace HoardQuest.Backend.Hosting;

/// <summary>Writes the server's log to a file. Once the file is large, a new one begins, and only the previous one is kept.</summary>
internal sealed class FileLog(string folder, TimeProvider time) : ILoggerProvider
{
    private const long Large = 1024 * 1024;
    private const int LongestEntry = 8 * 1024;

    private readonly Lock _gate = new();
    private readonly string _path = Path.Combine(folder, "server.log");
    private FileStream? _file;
    private bool _isClosed;

    public ILogger CreateLogger(string categoryName) => new Category(this, categoryName);

    public void Dispose()
    {
        lock (_gate)
        {
            _isClosed = true;
            Close();
        }
    }

    private void Write(string entry)
    {
        lock (_gate)
        {
            if (_isClosed)
            {
                return;
            }

            try
            {
                _file ??= Open();
                _file.Write(Encoding.UTF8.GetBytes(
                    (entry.Length > LongestEntry ? entry[..LongestEntry] + "..." : entry) + Environment.NewLine));
                if (_file.Length > Large)
                {
                    Close();
                }
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or ArgumentOutOfRangeException)
            {
                // A full disk, or a file that has reached its limit, must not end the game. The next entry tries again.
                Close();
            }
        }
    }

    private FileStream Open()
    {
        Directory.CreateDirectory(folder);
        if (File.Exists(_path) && new FileInfo(_path).Length > Large)
        {
            File.Move(_path, Path.Combine(folder, "server.previous.log"), overwrite: true);
        }

        // Without a buffer nothing is left over that closing would have to write.
        return new FileStream(_path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
    }

    private void Close()
    {
        _file?.Dispose();
        _file = null;
    }

    private sealed class Category(FileLog log, string name) : ILogger
    {
        public IDisposable? BeginScope<TState>(TState state)
            where TState : notnull => null;

        public bool IsEnabled(LogLevel logLevel) => logLevel != LogLevel.None;

        public void Log<TState>(
            LogLevel logLevel,
            EventId eventId,
            TState state,
            Exception? exception,
            Func<TState, Exception?, string> formatter) =>
            log.Write(log.Describe($"{logLevel} {name}: {formatter(state, exception)}", exception));
    }

    private string Describe(string text, Exception? exception)
    {
        string now = time.GetUtcNow().ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture);
        return $"{now} {text}{(exception is null ? "" : Environment.NewLine + exception)}";
    }
}
