using HoardQuest.Game.Server.Http;

namespace HoardQuest.Game.Server;

/// <summary>
/// For whom calls speak: one that has to be sent again is still his who made it, also when somebody else plays by then.
/// A guest's token leads to his game also after that has moved to an account.
/// </summary>
internal sealed class Caller(string? uid, IRestClient client)
{
    /// <summary>None for a client that somebody has brought for a single call.</summary>
    public string? Uid => uid;

    /// <summary>Signs with his latest token.</summary>
    public IRestClient Client { get; set; } = client;
}
