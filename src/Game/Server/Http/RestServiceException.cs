using System.Globalization;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Server.Http;

/// <summary>A failed exchange, for the log. An unexpected exception comes with its stack trace, all else is one line.</summary>
public sealed class RestServiceException : Exception
{
    public RestServiceException(string method, string url, int status, string? reason)
        : base(string.Create(CultureInfo.InvariantCulture, $"[{method}] URL: {url}: {status} ({reason})"))
    {
    }

    public RestServiceException(string method, string url, Exception innerException, string comment = "")
        : base($"[{method}] URL: {url}: {Describe(innerException)} {comment}".TrimEnd(), innerException)
    {
    }

    private static string Describe(Exception problem) =>
        problem is OperationCanceledException || Connection.IsBroken(problem) ? Log.Summary(problem) : problem.ToString();
}
