using System.Net;
using System.Runtime.CompilerServices;
using System.Text.Json;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Http;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Game.Server;

/// <summary>
/// Sends requests until they are answered: it renews tokens and connections, and shows a window where the player has to decide
/// about another try.
/// </summary>
public sealed class RestService(
    Container container,
    ServerSettings serverSettings,
    FailureWindows failures,
    ProjectBuildSettings buildSettings,
    CloudAuth auth,
    Preferences preferences,
    Log log,
    Live<IInternetController> internet,
    IFirestoreProvider documents) : IRESTService, IDisposable
{
    /// <summary>The preference with the id of the player who is signed in, or was the last time.</summary>
    public const string PreviousUserKey = "__PreviousUID";

    private const string ExpiredTokenError = "Firebase ID token expired at";
    private const int MostTries = 3;

    /// <summary>After a change of players the client's own, longer limit holds, since a whole game is loaded then.</summary>
    private static readonly TimeSpan AnswerLimit = TimeSpan.FromSeconds(60);

    private readonly AlwaysNotifying<string?> _userId = new(null);
    private readonly AlwaysNotifying<SyncDataModel?> _syncData = new(null);
    private readonly AlwaysNotifying<ServerDataModel?> _serverData = new(null);
    private readonly HashSet<IRequest> _requests = [];
    private readonly ConditionalWeakTable<IRequest, Caller> _callers = [];
    private readonly UnreceivedRequests _unreceived = container.Create<UnreceivedRequests>();
    private readonly OneByOne _queued = new();
    private Task? _refresh;
    private int _refreshes;
    private Caller? _caller;
    private string _customUrl = "";
    private bool _isInitialized;

    public ReadOnlyReactiveProperty<string?> UserId => _userId;

    public ReadOnlyReactiveProperty<SyncDataModel?> SyncData => _syncData;

    public ReadOnlyReactiveProperty<ServerDataModel?> ServerData => _serverData;

    private string BaseUrl =>
        buildSettings.UseLocalServer ? serverSettings.LocalServerURL
        : _customUrl.Length > 0 ? _customUrl
        : buildSettings.UseProductionServer ? serverSettings.ProdRequestServerUrl
        : serverSettings.DevRequestServerUrl;

    public async Task<bool> Initialize()
    {
        if (_isInitialized)
        {
            return true;
        }

        await internet.Value.RequireInternetAvailable(true);
        await RefreshToken();
        _unreceived.Report(_userId.CurrentValue);
        _unreceived.Watch(_requests);
        return _isInitialized = true;
    }

    public Task<TResponse?> GetQueued<TRequest, TResponse>(TRequest requestParameters)
        where TRequest : IRequest
        where TResponse : class, IResponse
    {
        // The request is sent immediately. Only its response is queued.
        var answer = Get<TRequest, TResponse>(requestParameters);
        log.Info("Checking queue");
        if (!_queued.Last.IsCompleted)
        {
            log.Info("Task not null, waiting it");
        }

        return _queued.Do(() =>
        {
            log.Info("Waiting request");
            return answer;
        });
    }

    public Task<TResponse?> Get<TRequest, TResponse>(
        TRequest requestParameters, IRestClient? restClient = null, bool checkInternet = true, bool showError = true)
        where TRequest : IRequest
        where TResponse : class, IResponse =>
        Send(new Exchange<TResponse>(
            "GET", requestParameters, (client, url) => client.GetAsync<TRequest, TResponse>(url, requestParameters))
        {
            Caller = CallerOf(requestParameters, restClient), ChecksInternet = checkInternet, ShowsErrors = showError,
        });

    public Task<TResponse?> Post<TRequest, TResponse>(TRequest request, IRestClient? restClient = null, bool showError = true)
        where TRequest : IRequest
        where TResponse : class, IResponse =>
        Send(new Exchange<TResponse>("POST", request, (client, url) => client.PostAsync<TRequest, TResponse>(url, request))
        {
            Caller = CallerOf(request, restClient), ShowsErrors = showError,
        });

    public void UpdateUrl(ServerDataResponse response) => _customUrl = response.url;

    public bool IsHere(string? uid) => uid == _userId.CurrentValue || (uid is not null && uid == auth.FormerGuest);

    public void RefreshUserId()
    {
        string? uid = auth.CurrentUser?.Uid;
        if (_userId.CurrentValue is { } previous && previous != uid)
        {
            documents.DefaultInstance.Reconnect();

            // The stream no longer reports what the earlier player's requests change, so their responses mustn't wait for that.
            _caller?.Client.FollowsChanges = false;
        }

        _userId.Value = uid;
        preferences.SetString(PreviousUserKey, uid ?? "");
        preferences.Save();
    }

    // Signing in has already brought a token. If a request for another one failed, the player would be stuck between two accounts.
    public Task RefreshUserData() => SpeakForUser(forceRefresh: false);

    public IRestClient CreateRestClient() => container.Create<HttpRestClient>();

    public void Dispose()
    {
        _unreceived.Dispose();
        _userId.Dispose();
        _syncData.Dispose();
        _serverData.Dispose();
    }

    private Caller? CallerOf(IRequest request, IRestClient? client) =>
        client is not null ? new Caller(null, client)
        : _caller is { } caller ? _callers.GetOrAdd(request, caller)
        : null;

    private async Task<TResponse?> Send<TResponse>(Exchange<TResponse> exchange)
        where TResponse : class, IResponse
    {
        try
        {
            while (true)
            {
                if (exchange.ChecksInternet || exchange.IsReconnecting)
                {
                    // After a failure, the last known state of the connection may be older than the failure.
                    await internet.Value.RequireInternetAvailable(exchange.IsReconnecting);
                }

                _requests.Add(exchange.Request);
                exchange.IsReconnecting = false;
                exchange.SentAfterRefresh = _refreshes;
                var client = exchange.Caller?.Client
                    ?? throw new InvalidOperationException("Nobody is signed in yet: the call needs a client of its own.");
                string url = RequestAddress.Join(BaseUrl, exchange.Request.Address);
                if (buildSettings.DebugRestResponses && exchange.Method == "GET")
                {
                    log.Info($"GET request: {url}");
                }

                var (isOver, response) = await Try(exchange, client, url);
                if (isOver)
                {
                    return response;
                }
            }
        }
        finally
        {
            _requests.Remove(exchange.Request);
        }
    }

    /// <summary>Sends once; tells whether that settles it, or the request is to be sent again.</summary>
    private async Task<(bool IsOver, TResponse? Response)> Try<TResponse>(Exchange<TResponse> exchange, IRestClient client, string url)
        where TResponse : class, IResponse
    {
        RestResponse<TResponse> answer;
        try
        {
            var sending = exchange.Send(client, url);
            if (exchange.ChecksInternet || exchange.ShowsErrors)
            {
                // On a line that has gone silent, the request fails only after a minute.
                internet.Value.Watch(sending).Forget();
            }

            answer = await sending;
        }
        catch (Exception problem)
        {
            return (!await HandleTransportFailure(exchange, url, problem), null);
        }

        if (!answer.IsSuccessStatusCode)
        {
            if (exchange.ShowsErrors)
            {
                await TellOfStatus(exchange.Method, url, answer.StatusCode, answer.ReasonPhrase);
            }

            return (!exchange.ShowsErrors, null);
        }

        if (answer.Error?.errorMessage.Contains(ExpiredTokenError, StringComparison.Ordinal) == true)
        {
            return (!await RenewToken(exchange, url), null);
        }

        Publish(answer.CommonResponse);
        return (true, answer.Response);
    }

    private void Publish(CommonResponse? common)
    {
        if (common?.synchorizeData is { } syncData)
        {
            auth.SetClock(syncData.currentTime);
            _syncData.Value = syncData;
        }

        if (common?.currentServerData is { } serverData)
        {
            _serverData.Value = serverData;
        }
    }

    /// <summary>
    /// Gets a new token and says whether to send again. After some tries it is the server that has a problem, not the token.
    /// </summary>
    private async Task<bool> RenewToken<TResponse>(Exchange<TResponse> exchange, string url)
        where TResponse : class, IResponse
    {
        if (exchange.Caller is { Uid: not null } caller && caller != _caller)
        {
            log.Warning($"[RestService]: {url} is given up, since whoever has asked for it has left.");
            return false;
        }

        log.Warning("Firebase Token is expired, requesting a new one.");
        string? user = auth.CurrentUser?.Uid;
        try
        {
            // A client of the caller's own has its own token or none, so renewing the shared one wouldn't help.
            if (exchange.Caller == _caller && exchange.TokenRefreshes < MostTries - 1)
            {
                // Another request may have renewed the token since this one was sent.
                if (exchange.SentAfterRefresh == _refreshes)
                {
                    await RefreshToken();
                }

                exchange.TokenRefreshes++;
                return true;
            }

            log.Error($"[RestService]: Fresh tokens are refused for {url}.");
        }
        catch (CloudAuthException) when (auth.CurrentUser?.Uid != user)
        {
            // Somebody has signed in meanwhile. If it is the same player, now in an account, the call goes on with the new token.
            return true;
        }
        catch (Exception problem)
        {
            return await HandleTransportFailure(exchange, url, problem);
        }

        if (exchange.ShowsErrors)
        {
            _ = failures.ShowWayOut();
        }

        return false;
    }

    /// <summary>One renewal serves everyone who waits for it.</summary>
    private Task RefreshToken() => _refresh is { IsCompleted: false } ? _refresh : _refresh = SpeakForUser(forceRefresh: true);

    private async Task SpeakForUser(bool forceRefresh)
    {
        RefreshUserId();
        string? uid = _userId.CurrentValue;
        var client = SignedClient(await FetchToken(forceRefresh));
        if (forceRefresh)
        {
            client.Timeout = AnswerLimit;
        }

        if (_caller is { } caller && IsHere(caller.Uid))
        {
            caller.Renew(uid, client);
        }
        else
        {
            _caller = new Caller(uid, client);
        }

        _refreshes++;
    }

    private async Task<string> FetchToken(bool forceRefresh)
    {
        try
        {
            return await auth.GetToken(forceRefresh);
        }
        catch (Exception problem)
        {
            log.Error(problem is OperationCanceledException
                ? "TokenAsync was canceled."
                : $"TokenAsync encountered an error: {problem.Message}");
            _isInitialized = false;
            throw;
        }
    }

    private IRestClient SignedClient(string token)
    {
        var client = this.CreateRestClient(token);
        client.FollowsChanges = true;
        log.Info($"User id = {_userId.CurrentValue}.");
        return client;
    }

    /// <summary>Says whether to send the request again.</summary>
    private async Task<bool> HandleTransportFailure<TResponse>(Exchange<TResponse> exchange, string url, Exception problem)
        where TResponse : class, IResponse
    {
        _requests.Remove(exchange.Request);
        log.Error(problem.Message);
        bool offersRetry = true;
        if (Connections.IsBroken(problem))
        {
            exchange.IsReconnecting = true;
            if (exchange.Reconnections++ < MostTries)
            {
                log.Failure(new RestServiceException(exchange.Method, url, problem, "Resending request with new RestClient."));
                return true;
            }

            exchange.Reconnections = 0;
        }
        else if (problem is not OperationCanceledException)
        {
            log.Failure(new RestServiceException(exchange.Method, url, problem));

            // The network of a hotel answers everything with a page of its own, until somebody has signed in there.
            offersRetry = problem is JsonException or HttpRequestException && exchange.Riddles++ < MostTries;
        }

        if (!exchange.ShowsErrors)
        {
            return false;
        }

        if (!offersRetry)
        {
            _ = failures.ShowWayOut();
            return false;
        }

        await failures.OfferRetry(ServerErrorWindow.ID);
        return true;
    }

    private async Task TellOfStatus(string method, string url, HttpStatusCode status, string? reason)
    {
        log.Failure(new RestServiceException(method, url, (int)status, reason));
        bool isUnavailable = status is HttpStatusCode.NotFound or HttpStatusCode.RequestTimeout;
        await (isUnavailable ? failures.ShowWayOut() : failures.OfferRetry(ServerErrorWindow.ID, ServerErrorWindow.ReasonOf(status)));
    }
}
