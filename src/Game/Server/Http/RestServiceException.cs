/*
 * Builds the log text of a failed exchange from its method, its address and either the status that
 * came back or the exception that stopped it.
 */
using System.Globalization;

namespace HoardQuest.Game.Server.Http;

/// <summary>A failed exchange, for the log.</summary>
public sealed class RestServiceException : Exception
{
    /// <summary>
    /// Status 404 with reason "Not Found" gives a second line "404 (Not Found)".
    /// </summary>
    public RestServiceException(string method, string url, int status, string? reason)
        : base(string.Create(CultureInfo.InvariantCulture, $"[{method}] URL: {url}\n{status} ({reason})"))
    {
    }

    public RestServiceException(string method, string url, Exception innerException)
        : base($"[{method}] URL: {url}\nInnerException: {innerException}", innerException)
    {
    }

    public RestServiceException(string method, string url, Exception innerException, string comment)
        : base($"[{method}] URL: {url} \nComment: {comment} \nInnerException: {innerException}", innerException)
    {
    }
}
