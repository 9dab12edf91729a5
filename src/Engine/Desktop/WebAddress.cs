using System.Diagnostics.CodeAnalysis;

namespace HoardQuest.Engine.Desktop;

/// <summary>Decides which addresses may leave the game: a file or another program's link could do anything.</summary>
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
