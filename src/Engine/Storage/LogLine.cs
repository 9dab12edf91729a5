using System.Globalization;

namespace HoardQuest.Engine.Storage;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>One entry of the log.</summary>
public sealed record LogLine(DateTimeOffset Time, LogLevel Level, string Text)
{
    // Further lines are indented, so that no text can pass for an entry of its own.
    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture, $"{Time.UtcDateTime:yyyy-MM-dd HH:mm:ss.fff}Z {Level,-7} {Text.ReplaceLineEndings("\n    ")}");
}
