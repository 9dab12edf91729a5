using Microsoft.AspNetCore.Http.Features;

namespace HoardQuest.Backend.Calls;

/// <summary>The address of a call beside the pattern that it fits.</summary>
internal sealed class CallPath(string pattern, string target, string serverAddress)
{
    private readonly string[] _parts = target.Split('?')[0].Trim('/').Split('/');
    private readonly string[] _pattern = pattern.Split('/');

    // The raw address is taken: the decoded path no longer tells a slash inside a text from one between two parts.
    public CallPath(string pattern, HttpContext context)
        : this(
            pattern,
            context.Features.Get<IHttpRequestFeature>()!.RawTarget,
            $"{context.Request.Scheme}://{context.Request.Host}")
    {
    }

    /// <summary>For what the server does by itself.</summary>
    public static CallPath None { get; } = new("", "", "");

    public string ServerAddress => serverAddress;

    public string Part(string name)
    {
        int index = Array.FindIndex(_pattern, part => part.Trim('{', '}', '?') == name && part.StartsWith('{'));
        if (index < 0)
        {
            throw new ArgumentException($"The address '{pattern}' has no part {{{name}}}.", nameof(name));
        }

        return index < _parts.Length ? Uri.UnescapeDataString(_parts[index]) : "";
    }
}
