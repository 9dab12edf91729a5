using System.Text.Json;

namespace HoardQuest.AssetBuilder;

/// <summary>Something is wrong in an asset file; the build shows it where the author can click on it.</summary>
public sealed class AssetException(string file, int line, string problem, Exception? cause = null) : Exception(problem, cause)
{
    public AssetException(string file, JsonException slip)
        : this(file, (int)(slip.LineNumber ?? 0) + 1, slip.Message, slip)
    {
    }

    public string File { get; } = file;

    public int Line { get; } = line;

    /// <summary>The form in which MSBuild and editors recognise an error.</summary>
    public string ToBuildError() => $"{File}({Math.Max(1, Line)}): error HQ0001: {Message.ReplaceLineEndings(" ")}";

    /// <summary>The first line of a text that holds a word, so that a fault can point there.</summary>
    public static int LineOf(string text, string word) =>
        text.IndexOf(word, StringComparison.Ordinal) is >= 0 and var at ? text.AsSpan(0, at).Count('\n') + 1 : 1;
}
