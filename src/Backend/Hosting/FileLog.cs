using System.Globalization;

namespace HoardQuest.Backend.Hosting;

/// <summary>Writes the server's log to a file; the file of before stays beside it once it has grown.</summary>
internal sealed class FileLog : ILoggerProvider
{
    private const long Large = 1024 * 1024;

    private readonly Lock _gate = new();
    private readonly StreamWriter _file;
    private readonly TimeProvider _time;

    public FileLog(string folder, TimeProvider time)
    {
        _time = time;
        Directory.CreateDirectory(folder);
        FileInfo file = new(Path.Combine(folder, "server.log"));
        if (file is { Exists: true, Length: > Large })
        {
            File.Move(file.FullName, Path.Combine(folder, "server.previous.log"), overwrite: true);
        }

        _file = new StreamWriter(new FileStream(Path.Combine(folder, "server.log"), FileMode.Append, FileAccess.Write, FileShare.ReadWrite))
        {
            AutoFlush = true,
        };
    }

    public ILogger CreateLogger(string categoryName) => new Category(this, categoryName);

    public void Dispose()
    {
        lock (_gate)
        {
            _file.Dispose();
        }
    }

    private void Write(string line)
    {
        lock (_gate)
        {
            if (_file.BaseStream.CanWrite)
            {
                _file.WriteLine(line);
            }
        }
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
            Func<TState, Exception?, string> formatter)
        {
            string time = log._time.GetUtcNow().ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture);
            string details = exception is null ? "" : Environment.NewLine + exception;
            log.Write($"{time} {logLevel} {name}: {formatter(state, exception)}{details}");
        }
    }
}
