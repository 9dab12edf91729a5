using System.Diagnostics.CodeAnalysis;

namespace HoardQuest.Engine.Desktop;

/// <summary>Lets the game open only http and https addresses: those of files or other programs could do anything.</summary>
internal static class WebAddress
{
    public static bool TryRead(string url, [NotNullWhen(true)] out string? address)
    {
        address = Uri.TryCreate(url, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps)
            ? uri.AbsoluteUri
            : null;
        return address is not null;
    }
}
