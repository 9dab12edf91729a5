using System.Collections.Concurrent;

namespace HoardQuest.Engine.Storage;

/// <summary>Writes log lines on a thread of its own, and starts a new file when the current one has grown large.</summary>
internal sealed class LogFile : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    private readonly string _path;
    private readonly long _limit;
    private readonly BlockingCollection<LogLine> _waiting = [];
    private readonly Thread _thread;

    public LogFile(string path, long limit = 4 * 1024 * 1024)
    {
        _path = path;
        _limit = limit;
        _thread = new Thread(WriteAll) { IsBackground = true, Name = "Log" };
        _thread.Start();
    }

    public void Add(LogLine line)
    {
        if (!_waiting.IsAddingCompleted)
        {
            _waiting.Add(line);
        }
    }

    public void Dispose()
    {
        _waiting.CompleteAdding();
        _thread.Join(Patience);
    }

    private void WriteAll()
    {
        bool isReported = false;
        while (!_waiting.IsCompleted)
        {
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(_path)!);
                WriteOneFile();
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // The game runs on, and some lines are lost. A disk that is full now may have room for later ones.
                if (!isReported)
                {
                    Terminal.Write($"No log is written to {_path}: {failure.Message}");
                }

                isReported = true;
                _waiting.TryTake(out _, Timeout.Infinite);
            }
        }
    }

    private void WriteOneFile()
    {
        if (File.Exists(_path) && new FileInfo(_path).Length >= _limit)
        {
            File.Move(_path, Path.ChangeExtension(_path, ".old.log"), overwrite: true);
        }

        // Every line reaches the system at once, because the last ones before a crash matter most.
        var stream = new FileStream(_path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete);
        using var writer = new StreamWriter(stream) { AutoFlush = true };
        while (writer.BaseStream.Length < _limit && _waiting.TryTake(out var line, Timeout.Infinite))
        {
            // A second game on the same folder writes here, too, until it is told to wait.
            writer.BaseStream.Seek(0, SeekOrigin.End);
            writer.WriteLine(line);
        }
    }
}
