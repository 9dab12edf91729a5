/*
 * Turns request objects into HTTP messages and the answers into RestResponse values. GetAsync and
 * PostAsync only build the message and the text for the log; both end in Send, which adds
 * credentials and id, sends over the shared connections and parses the body on a pool thread. A
 * failure status comes back as a value, while a broken connection or a time-out is thrown to the
 * caller.
 */
using System.Globalization;
using System.Net.Http.Headers;
using System.Runtime.CompilerServices;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Server.Http;

/// <summary>
/// Speaks HTTP. Every request object carries an id that stays the same however often it is sent, so the server can tell a repetition
/// from a new request.
/// </summary>
public sealed class HttpRestClient(
    Connections connections, ProjectBuildSettings buildSettings, GameLoop loop, Log log, IFirestoreProvider documents) : IRestClient
{
    /// <summary>
    /// Keyed by the object itself, not its contents: an equal copy gets a new id. Being static, it
    /// keeps the id when another client resends the object, and an entry doesn't keep its request
    /// alive.
    /// </summary>
    private static readonly ConditionalWeakTable<IRequest, string> RequestIds = [];

    private IRestAuthenticator? _authenticator;

    public TimeSpan Timeout { get; set; } = TimeSpan.FromSeconds(100);

    public bool FollowsChanges { get; set; }

    public void SetAuthenticator(IRestAuthenticator authenticator) =>
        _authenticator = authenticator ?? throw new NotSupportedException("A client needs an authenticator that it can apply.");

    /// <summary>
    /// The request object supplies only the id here, so everything that is asked must already be in
    /// the url.
    /// </summary>
    public Task<RestResponse<TResponse>> GetAsync<TRequest, TResponse>(string url, TRequest request)
        where TRequest : IRequest
        where TResponse : class, IResponse =>
        Send<TResponse>(new HttpRequestMessage(HttpMethod.Get, url), request, "");

    public Task<RestResponse<TResponse>> PostAsync<TRequest, TResponse>(string url, TRequest request)
        where TRequest : IRequest
        where TResponse : class, IResponse
    {
        string body = ProtocolJson.Write(request);
        return Send<TResponse>(
            new HttpRequestMessage(HttpMethod.Post, url)
            {
                Content = new StringContent(body, new MediaTypeHeaderValue("application/json")),
            },
            request,

            // The token that moves a game opens the account.
            request is LinkGuestToCurrentAccountRequest ? "" : $"\n{body}");
    }

    private async Task<RestResponse<TResponse>> Send<TResponse>(HttpRequestMessage message, IRequest request, string loggedBody)
        where TResponse : class, IResponse
    {
        using var errand = loop.Errand();
        using var sent = message;
        // The shared HttpClient has no time-out, so this one covers both sending and reading the
        // body. A changed Timeout counts from the next request on.
        using var limit = new CancellationTokenSource(Timeout, loop.WakingTime);
        _authenticator?.Authenticate(message);
        message.Headers.Add("Request-Id", RequestIds.GetValue(request, static _ => Guid.NewGuid().ToString("N")));
        if (buildSettings.DebugRestResponses)
        {
            log.Info($"{message.Method} request to {message.RequestUri}{loggedBody}");
        }

        using var answer = await connections.Client.SendAsync(message, limit.Token);
        // The body of a failure is not read, so Response, Error and CommonResponse stay null and
        // callers have only the status and its reason.
        if (!answer.IsSuccessStatusCode)
        {
            return new RestResponse<TResponse> { StatusCode = answer.StatusCode, ReasonPhrase = answer.ReasonPhrase };
        }

        string body = await answer.Content.ReadAsStringAsync(limit.Token);
        if (buildSettings.DebugRestResponses)
        {
            log.Info(body);
        }

        // Understanding a large answer takes longer than a frame, and the documents are on their way meanwhile.
        var understood = Task.Run(() => Understand<TResponse>(body), limit.Token);
        // Parsing is already running at this point. With "Revision: 41" the response is held until
        // Reached(41) completes, a wait that the time limit above doesn't cover; a missing or
        // unreadable number skips it.
        if (FollowsChanges
            && answer.Headers.TryGetValues("Revision", out var revisions)
            && long.TryParse(revisions.First(), CultureInfo.InvariantCulture, out long revision))
        {
            await documents.DefaultInstance.Reached(revision);
        }

        return await understood;
    }

    private static RestResponse<TResponse> Understand<TResponse>(string body)
        where TResponse : class, IResponse => new()
        {
            IsSuccessStatusCode = true,
            Error = ProtocolJson.Read<ErrorResponse>(body),
            Response = ProtocolJson.Read<TResponse>(body),
            CommonResponse = ProtocolJson.Read<CommonResponse>(body),
        };
}
