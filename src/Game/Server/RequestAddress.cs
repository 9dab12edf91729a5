using System.Text;
using System.Text.RegularExpressions;

namespace HoardQuest.Game.Server;

/// <summary>Puts the address of a request together.</summary>
internal static partial class RequestAddress
{
    /// <summary>Joins server and path with a single slash. What is escaped already stays as it is.</summary>
    public static string Join(string server, string path)
    {
        string joined = server.Length == 0 ? path : path.Length == 0 ? server : $"{server.TrimEnd('/')}/{path.TrimStart('/')}";
        return ToEscape().Replace(joined, static found =>
            string.Concat(Encoding.UTF8.GetBytes(found.Value).Select(letter => $"%{letter:X2}")));
    }

    [GeneratedRegex(@"%(?![0-9A-Fa-f]{2})|[^A-Za-z0-9\-._~:/?#\[\]@!$&'()*+,;=%]+")]
    private static partial Regex ToEscape();
}
