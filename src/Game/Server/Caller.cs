using HoardQuest.Game.Server.Http;

namespace HoardQuest.Game.Server;

/// <summary>
/// The player on whose behalf requests are sent. A request that is sent again keeps its caller, even if somebody else has signed in since.
/// </summary>
internal sealed class Caller(string? uid, IRestClient client)
{
    /// <summary>Null for a client that was passed in with a single request.</summary>
    public string? Uid { get; private set; } = uid;

    public IRestClient Client { get; private set; } = client;

    /// <summary>Takes over a renewed token, and the new id if the player's game has moved from a guest to an account.</summary>
    public void Renew(string? uid, IRestClient client) => (Uid, Client) = (uid, client);
}
