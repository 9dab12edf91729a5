using System.Text;
using System.Text.Json;

namespace HoardQuest.Engine.Storage;

/// <summary>
/// A text file that is whole at any moment, even if the game or the machine dies while it is written. On Linux and macOS, only its owner
/// can read it.
/// </summary>
public sealed class SafeFile(string path, Log log)
{
    private const int MostTries = 10;
    private const int MostReads = 3;

    private static readonly UTF8Encoding Utf8WithMark = new(encoderShouldEmitUTF8Identifier: true);
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.05);

    private readonly string _fresh = path + ".new";
    private readonly string _backup = path + ".backup";

    private Exception? _refusal;
    private bool _isUnread;

    /// <summary>Whether the system kept a file from the last <see cref="Read"/>, which then gave an older text or none.</summary>
    public bool WasRefused => _refusal is not null;

    /// <summary>Replaces the text; the former file becomes the backup. Throws if the disk refuses.</summary>
    public void Write(string text)
    {
        ThrowIfUnread();
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        if (!File.Exists(path) && File.Exists(_fresh))
        {
            // The game died between the two moves below, so the newest text is in the file that is about to be overwritten.
            Move(_fresh, path);
        }

        File.Delete(_fresh);

        // Written through, because a disk that refuses to flush goes unnoticed.
        FileStreamOptions options = new()
        {
            Mode = FileMode.CreateNew, Access = FileAccess.Write, Options = FileOptions.WriteThrough, BufferSize = 0,
        };
        if (!OperatingSystem.IsWindows())
        {
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        }

        using (var stream = new FileStream(_fresh, options))
        {
            stream.Write([.. Utf8WithMark.Preamble, .. Utf8WithMark.GetBytes(text)]);
            stream.Flush(flushToDisk: true);
        }

        if (File.Exists(path))
        {
            Move(path, _backup);
        }

        Move(_fresh, path);
    }

    /// <summary>
    /// Reads the file or, if it is missing or damaged, what an interrupted write has left, or else the backup; null if none can be read.
    /// To refuse a text, <paramref name="parse"/> returns null or throws a <see cref="JsonException"/> or <see cref="FormatException"/>.
    /// </summary>
    public T? Read<T>(Func<string, T?> parse)
        where T : class
    {
        _refusal = null;
        var value = TryRead(path, parse) ?? TryRead(_fresh, parse) ?? TryRead(_backup, parse);
        _isUnread = value is null && WasRefused;
        return value;
    }

    /// <summary>Throws if there is a file that the system doesn't let the game read, as when it belongs to another user.</summary>
    public void CheckAccess()
    {
        ThrowIfUnread();
        try
        {
            File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete).Dispose();
        }
        catch (Exception missing) when (missing is FileNotFoundException or DirectoryNotFoundException)
        {
            // The first write will create it.
        }
    }

    public override string ToString() => path;

    /// <summary>On Windows, a virus scanner or a backup keeps a file that it is just reading from being moved.</summary>
    private static void Move(string source, string target)
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                File.Move(source, target, overwrite: true);
                return;
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException
                && OperatingSystem.IsWindows() && tries < MostTries)
            {
#pragma warning disable RS0030 // No frame waits for this: files are written on a thread of their own, or when the game has ended.
                Thread.Sleep(Pause);
#pragma warning restore RS0030
            }
        }
    }

    // What nobody could read must not be overwritten.
    private void ThrowIfUnread()
    {
        if (_isUnread)
        {
            throw new IOException($"{path} could not be read.", _refusal);
        }
    }

    private T? TryRead<T>(string source, Func<string, T?> parse)
        where T : class
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                if (parse(File.ReadAllText(source)) is { } value)
                {
                    return value;
                }

                log.Warning($"[{nameof(SafeFile)}] {source} is damaged");
                return null;
            }
            catch (Exception missing) when (missing is FileNotFoundException or DirectoryNotFoundException)
            {
                return null;
            }
            catch (Exception refusal) when (refusal is IOException or UnauthorizedAccessException)
            {
                // A dying disk or a network drive may fail only once.
                if (tries == MostReads)
                {
                    log.Warning($"[{nameof(SafeFile)}] {source} can't be read: {refusal.Message}");
                    _refusal = refusal;
                    return null;
                }
            }
            catch (Exception damage) when (damage is JsonException or FormatException)
            {
                log.Warning($"[{nameof(SafeFile)}] {source} can't be read: {damage.Message}");
                return null;
            }
        }
    }
}
