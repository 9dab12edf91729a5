using HoardQuest.Game.Server.Http;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Server;

/// <summary>One request on its way, however often it has to be sent.</summary>
internal sealed class Exchange<TResponse>(string method, IRequest request, Func<IRestClient, string, Task<RestResponse<TResponse>>> send)
    where TResponse : class, IResponse
{
    public string Method => method;

    public IRequest Request => request;

    public Func<IRestClient, string, Task<RestResponse<TResponse>>> Send => send;

    /// <summary>On whose behalf the request is sent; null before the first sign-in.</summary>
    public Caller? Caller { get; init; }

    public bool ChecksInternet { get; init; }

    public bool ShowsErrors { get; init; } = true;

    public bool IsReconnecting { get; set; }

    /// <summary>How many tokens there had been when it was last sent.</summary>
    public int SentAfterRefresh { get; set; }

    public int TokenRefreshes { get; set; }

    /// <summary>How often the connection has broken since the player last chose to try again.</summary>
    public int Reconnections { get; set; }

    /// <summary>How often the player was offered another try because the response made no sense.</summary>
    public int Riddles { get; set; }
}
