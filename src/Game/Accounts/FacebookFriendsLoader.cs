using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Accounts;

/// <summary>
/// Loads the player's friends: from Facebook if the player has signed in there since the start, otherwise from the game's server, which
/// has kept them.
/// </summary>
public sealed class FacebookFriendsLoader(
    FacebookGraph graph, FacebookModel facebook, IRESTService restService, ISpriteLoader spriteLoader)
{
    /// <summary>Null if the friends can't be loaded.</summary>
    public async Task<IReadOnlyList<IUserProfile>?> Load()
    {
        var friends = facebook.AccessToken is not null
            ? (await graph.ReadFriends())?.Where(static friend => friend.UserId is not null)
                .Select(static friend => (Id: friend.UserId!, Name: friend.Name ?? "", Face: friend.PictureUri ?? ""))
            : (await restService.Get(new FacebookFriendsRequest([]), showError: false))?.friends
                .Select(static friend => (Id: friend.fbId, Name: friend.name, Face: friend.avatarUrl));
        return friends is null ? null : await Task.WhenAll(friends.Select(Introduce));
    }

    private async Task<IUserProfile> Introduce((string Id, string Name, string Face) friend) =>
        new FacebookUserProfile(friend.Id, friend.Name, await spriteLoader.ConvertUriToSpriteAsync(friend.Face));
}
