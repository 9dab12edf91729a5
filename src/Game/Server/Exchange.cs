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

    public IRestClient? Client { get; set; }

    public bool ChecksInternet { get; init; }

    public bool ShowsErrors { get; init; } = true;

    public bool IsReconnecting { get; set; }

    /// <summary>How many tokens there had been when it was last sent.</summary>
    public int SentAfterRefresh { get; set; }

    public int TokenRefreshes { get; set; }

    public int Reconnections { get; set; }
}
