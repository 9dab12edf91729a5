using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Http;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Accounts;

/// <summary>Moves what a guest has achieved to an account that nobody has played with yet.</summary>
public sealed class GuestToUserLinker(IRESTService restService)
{
    /// <summary>Tells whether it was moved, or null where no answer came. Both tokens are needed, since both accounts change.</summary>
    public async Task<bool?> Link(string currentToken, string guestToken)
    {
        var client = restService.CreateRestClient();
        client.SetAuthenticator(new FirestoreAuthenticator(currentToken));
        LinkGuestToCurrentAccountRequest request = new(guestToken);
        return (await restService.Post(request, client))?.successful;
    }
}
