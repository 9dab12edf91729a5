using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Server.Http;

/// <summary>Sends single requests to complete addresses.</summary>
public interface IRestClient
{
    TimeSpan Timeout { get; set; }

    /// <summary>
    /// Whether a response waits until the changes that its request made have arrived. Set for the player whose documents the game follows.
    /// </summary>
    bool FollowsChanges { get; set; }

    void SetAuthenticator(IRestAuthenticator authenticator);

    Task<RestResponse<TResponse>> GetAsync<TRequest, TResponse>(string url, TRequest request)
        where TRequest : IRequest
        where TResponse : class, IResponse;

    Task<RestResponse<TResponse>> PostAsync<TRequest, TResponse>(string url, TRequest request)
        where TRequest : IRequest
        where TResponse : class, IResponse;
}

/// <summary>Puts the player's credentials on requests.</summary>
public interface IRestAuthenticator
{
    void Authenticate(HttpRequestMessage request);
}

/// <summary>Signs requests with the bare ID token.</summary>
public sealed class FirestoreAuthenticator(string idToken) : IRestAuthenticator
{
    public void Authenticate(HttpRequestMessage request) => request.Headers.TryAddWithoutValidation("Authorization", idToken);
}
