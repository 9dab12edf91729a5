using HoardQuest.Game.Server;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Accounts;

/// <summary>Moves what a guest has achieved to an account that nobody has played with yet.</summary>
public sealed class GuestToUserLinker(IRESTService restService)
{
    /// <summary>Tells whether it was moved, or null where no answer came. Both tokens are needed, since both accounts change.</summary>
    public async Task<bool?> Link(string currentToken, string guestToken) =>
        (await restService.Post(new LinkGuestToCurrentAccountRequest(guestToken), restService.CreateRestClient(currentToken)))?.successful;
}
