using System.Net.Sockets;

namespace HoardQuest.Engine.Storage;

/// <summary>What happened in the game, for whoever looks into a fault later. May be used from any thread.</summary>
public sealed class Log : IDisposable
{
    private const int RecentLimit = 500;

    private readonly TimeProvider _time;
    private readonly LogFile? _file;
    private readonly Lock _lock = new();
    private readonly Queue<LogLine> _recent = [];
    private readonly HashSet<string> _loggedKeys = [];

    /// <summary>Creates a log that writes to "game.log" in the folder, or only remembers its latest lines if none is given.</summary>
    public Log(TimeProvider time, string? folder = null)
    {
        _time = time;
        _file = folder is null ? null : new LogFile(Path.Combine(folder, "game.log"));
    }

    /// <summary>Whether texts are logged. Failures and unexpected errors always are.</summary>
    public bool IsEnabled { get; set; } = true;

    /// <summary>The latest lines, oldest first.</summary>
    public IReadOnlyList<LogLine> Recent
    {
        get
        {
            lock (_lock)
            {
                return [.. _recent];
            }
        }
    }

    public void Info(string text) => WriteIfEnabled(LogLevel.Info, text);

    public void Warning(string text) => WriteIfEnabled(LogLevel.Warning, text);

    public void Error(string text) => WriteIfEnabled(LogLevel.Error, text);

    /// <summary>Records a failure that the game gets over. It is written even while the log is off.</summary>
    public void Failure(Exception exception) => Write(LogLevel.Error, $"{exception.GetType().Name}: {exception.Message}");

    /// <summary>Records what may explain a later fault. It is written even while the log is off.</summary>
    public void Record(string text, LogLevel level = LogLevel.Info) => Write(level, text);

    /// <summary>
    /// Records an unexpected error; everything that catches one reports it here. A lost connection is logged without the stack: it isn't
    /// the game's fault.
    /// </summary>
    public void Error(Exception exception, string text) =>
        Write(LogLevel.Error, IsBrokenLine(exception) ? $"{text} {Summary(exception)}" : $"{text}\n{exception}");

    /// <summary>What went wrong and why, in one line.</summary>
    public static string Summary(Exception exception)
    {
        string text = $"{exception.GetType().Name}: {exception.Message}";
        return exception.InnerException is { } cause && !text.Contains(cause.Message, StringComparison.Ordinal)
            ? $"{text} <- {Summary(cause)}"
            : text;
    }

    /// <summary>Logs a warning that would otherwise repeat, once for each key.</summary>
    public void LogOnce(string key, string text)
    {
        lock (_lock)
        {
            if (!IsEnabled || !_loggedKeys.Add(key))
            {
                return;
            }
        }

        Warning(text);
    }

    /// <summary>Writes what is still waiting and closes the file.</summary>
    public void Dispose()
    {
        lock (_lock)
        {
            _file?.Dispose();
        }
    }

    private static bool IsBrokenLine(Exception exception) =>
        exception is HttpRequestException or HttpIOException or SocketException or TimeoutException or OperationCanceledException;

    private void WriteIfEnabled(LogLevel level, string text)
    {
        if (IsEnabled)
        {
            Write(level, text);
        }
    }

    private void Write(LogLevel level, string text)
    {
        var line = new LogLine(_time.GetUtcNow(), level, text);
        lock (_lock)
        {
            _recent.Enqueue(line);
            if (_recent.Count > RecentLimit)
            {
                _recent.Dequeue();
            }

            _file?.Add(line);
        }
    }
}
