using HoardQuest.Game.Server.Http;
using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Game.Server;

/// <summary>
/// The one way to the game server. Nobody who calls it has to fear an exception: an exchange that failed for good gives nothing.
/// </summary>
public interface IRESTService
{
    ReadOnlyReactiveProperty<string?> UserId { get; }

    /// <summary>The last word on the server's clock and on balances that it wants to be taken over.</summary>
    ReadOnlyReactiveProperty<SyncDataModel?> SyncData { get; }

    ReadOnlyReactiveProperty<ServerDataModel?> ServerData { get; }

    Task<bool> Initialize();

    /// <summary>Like <see cref="Get"/>, but answers come in the order of the questions.</summary>
    Task<TResponse?> GetQueued<TRequest, TResponse>(TRequest requestParameters)
        where TRequest : IRequest
        where TResponse : class, IResponse;

    /// <param name="requestParameters">The request; sent again it is the same request.</param>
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

    /// <summary>Whether this user still plays: under his own id, or as the guest whose game has moved to the present account.</summary>
    bool IsHere(string? uid);

    /// <summary>Reads who is signed in and tells it.</summary>
    void RefreshUserId();

    /// <summary>Lets all further calls speak for whoever has just signed in.</summary>
    Task RefreshUserData();

    /// <summary>A client without a token, for calls that come before the sign-in.</summary>
    IRestClient CreateRestClient();
}
