using HoardQuest.Game.Server.Http;
using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Game.Server;

/// <summary>Sends requests to the game server. One that has failed for good returns null and throws nothing.</summary>
public interface IRESTService
{
    ReadOnlyReactiveProperty<string?> UserId { get; }

    /// <summary>What the server said last: its time, and whether the game has to take over its balances.</summary>
    ReadOnlyReactiveProperty<SyncDataModel?> SyncData { get; }

    ReadOnlyReactiveProperty<ServerDataModel?> ServerData { get; }

    Task<bool> Initialize();

    /// <summary>Like <see cref="Get"/>, but the responses come in the order of the requests.</summary>
    Task<TResponse?> GetQueued<TRequest, TResponse>(TRequest requestParameters)
        where TRequest : IRequest
        where TResponse : class, IResponse;

    /// <param name="requestParameters">The request. If the same object is sent again, the server recognises it.</param>
    /// <param name="restClient">A client of the caller's own; otherwise the shared one, signed in.</param>
    /// <param name="checkInternet">Waits until the server can be reached.</param>
    /// <param name="showError">Tells the player of a failure and tries again.</param>
    Task<TResponse?> Get<TRequest, TResponse>(
        TRequest requestParameters, IRestClient? restClient = null, bool checkInternet = true, bool showError = true)
        where TRequest : IRequest
        where TResponse : class, IResponse;

    Task<TResponse?> Post<TRequest, TResponse>(TRequest request, IRestClient? restClient = null, bool showError = true)
        where TRequest : IRequest
        where TResponse : class, IResponse;

    /// <summary>Takes over the address that the server has named for all further calls.</summary>
    void UpdateUrl(ServerDataResponse response);

    /// <summary>Whether this user still plays, also if their game as a guest has moved to the present account.</summary>
    bool IsHere(string? uid);

    /// <summary>Reads who is signed in, and updates <see cref="UserId"/>.</summary>
    void RefreshUserId();

    /// <summary>Sends all further requests on behalf of the player who has just signed in.</summary>
    Task RefreshUserData();

    /// <summary>A client without a token, for calls that come before the sign-in.</summary>
    IRestClient CreateRestClient();
}
