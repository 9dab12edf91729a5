using Microsoft.AspNetCore.Http.Features;

namespace HoardQuest.Backend.Calls;

/// <summary>The address of a call beside the pattern that it fits.</summary>
internal sealed class CallPath(string pattern, HttpContext context)
{
    // Taken from the raw address: the decoded path no longer tells a slash inside a text from one between two parts.
    private readonly string[] _parts = context.Features.Get<IHttpRequestFeature>()!.RawTarget.Split('?')[0].Trim('/').Split('/');
    private readonly string[] _pattern = pattern.Split('/');

    public string ServerAddress { get; } = $"{context.Request.Scheme}://{context.Request.Host}";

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
