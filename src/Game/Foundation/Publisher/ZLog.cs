using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Foundation.Publisher;

/// <summary>Which ordinary messages are written. Errors always are.</summary>
public sealed record ZLogConfig
{
    public bool CanLogMessages { get; init; } = true;

    public bool IsFilteringLogs { get; init; }

    /// <summary>Compared with the prefix of a message.</summary>
    public string RegexFilter { get; init; } = "";

    public bool IgnoreCaseInRegex { get; init; }

    /// <summary>Drops what the filter finds and keeps the rest.</summary>
    public bool InvertFilter { get; init; }
}

/// <summary>Writes messages with the class that they come from, so that a long log can be filtered.</summary>
public sealed class ZLog(Log log, ZLogConfig config)
{
    private readonly Regex _filter = new(
        config.RegexFilter, config.IgnoreCaseInRegex ? RegexOptions.IgnoreCase | RegexOptions.CultureInvariant : RegexOptions.None);

    public void Message<TSource>(string message, [CallerMemberName] string method = "")
    {
        string prefix = PrefixOf(typeof(TSource));
        if (!IsMessageFilteredOut(prefix))
        {
            log.Info(Line(prefix, message, typeof(TSource), method));
        }
    }

    public void Error<TSource>(string message, [CallerMemberName] string method = "") =>
        log.Error(Line(PrefixOf(typeof(TSource)), message, typeof(TSource), method));

    private static string Line(string prefix, string message, Type source, string method) =>
        $"[{prefix}] {message}\nSource: {FullName(source)}:{method}";

    // The first two parts of the namespace and the class; a nested class counts as the outermost one.
    private static string PrefixOf(Type source)
    {
        var speaker = source;
        while (speaker.DeclaringType is { } outer)
        {
            speaker = outer;
        }

        string[] parts = speaker.Namespace?.Split('.') ?? [];
        return string.Join('.', parts.Take(2).Append(speaker.Name));
    }

    private static string FullName(Type type) => (type.IsGenericType ? type.GetGenericTypeDefinition() : type).FullName ?? type.Name;

    private bool IsMessageFilteredOut(string prefix) =>
        !config.CanLogMessages || (config.IsFilteringLogs && _filter.IsMatch(prefix) == config.InvertFilter);
}
