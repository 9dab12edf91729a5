using System.Net;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Server.Http;

/// <summary>The outcome of one exchange. A body that came with success is read three ways.</summary>
public sealed record RestResponse<T>
{
    public T? Response { get; init; }

    public ErrorResponse? Error { get; init; }

    public CommonResponse? CommonResponse { get; init; }

    public bool IsSuccessStatusCode { get; init; }

    /// <summary>Set only if the server has answered with a failure.</summary>
    public HttpStatusCode StatusCode { get; init; }

    public string? ReasonPhrase { get; init; }
}
