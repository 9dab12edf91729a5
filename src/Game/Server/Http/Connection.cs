using System.Net.Sockets;

namespace HoardQuest.Game.Server.Http;

internal static class Connection
{
    /// <summary>Whether the line to the server is to blame, so that the same request may well succeed a moment later.</summary>
    public static bool IsBroken(Exception problem) =>
        problem is HttpRequestException or IOException
        && (problem.GetBaseException() is SocketException or IOException || problem.InnerException is IOException);
}
