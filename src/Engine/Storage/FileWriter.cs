using HoardQuest.Engine.Loop;

namespace HoardQuest.Engine.Storage;

/// <summary>
/// Writes a file on another thread, so that no frame waits for the disk. Of the texts that come meanwhile only the newest is written.
/// </summary>
/// <param name="file">The file to write.</param>
/// <param name="loop">Its clock stands still in tests while a text is being written.</param>
/// <param name="log">Gets a warning for each text that the disk has refused.</param>
public sealed class FileWriter(SafeFile file, GameLoop loop, Log log)
{
    private readonly Lock _disk = new();
    private Func<string>? _newest;
    private Task _last = Task.CompletedTask;
    private volatile bool _hasFailed;

    /// <summary>The disk has refused the last text, which should be written again.</summary>
    public bool HasFailed => _hasFailed;

    /// <summary>Done when this text or a newer one is on the disk, or when the disk has refused it.</summary>
    /// <param name="text">Creates the text. It usually runs on another thread, so what it reads must not change any more.</param>
    public async Task Write(Func<string> text)
    {
        using var errand = loop.Errand();
        Volatile.Write(ref _newest, text);
        await (_last = _last.ContinueWith(_ => WriteNewest(), TaskScheduler.Default));
    }

    /// <summary>Blocks the calling thread until all is written, as the end of the game must.</summary>
    public void Finish() => WriteNewest();

    private void WriteNewest()
    {
        lock (_disk)
        {
            if (Interlocked.Exchange(ref _newest, null) is not { } text)
            {
                return;
            }

            try
            {
                file.Write(text());
                _hasFailed = false;
            }
            catch (Exception problem)
            {
                _hasFailed = true;
                log.Warning($"[{nameof(FileWriter)}] {file} can't be written: {Log.Summary(problem)}");
            }
        }
    }
}
