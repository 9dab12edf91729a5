using HoardQuest.Game.Server.Http;

namespace HoardQuest.Game.Server;

/// <summary>
/// For whom calls speak. A request that is sent again is still his who made it, also when somebody else plays by then.
/// </summary>
internal sealed class Caller(string? uid, IRestClient client)
{
    /// <summary>None for a client that somebody has brought for a single call.</summary>
    public string? Uid { get; private set; } = uid;

    public IRestClient Client { get; private set; } = client;

    /// <summary>His token is a new one now, and so is his id if his game has moved from a guest to an account.</summary>
    public void Renew(string? uid, IRestClient client) => (Uid, Client) = (uid, client);
}
