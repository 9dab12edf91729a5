using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Accounts;

/// <summary>
/// Finds the player's friends: Facebook tells right after he has signed in there, and later the game's server, which was told.
/// </summary>
public sealed class FacebookFriendsLoader(
    FacebookGraph graph, FacebookModel facebook, IRESTService restService, ISpriteLoader spriteLoader, GuestProfileSettings faces)
{
    /// <summary>Null if nobody tells.</summary>
    public async Task<IReadOnlyList<IUserProfile>?> Load()
    {
        var friends = facebook.AccessToken is not null
            ? (await graph.ReadFriends())?.Where(static friend => friend.Id is not null)
                .Select(static friend => (Id: friend.Id!, Name: friend.FirstName ?? "", Face: friend.PictureUrl ?? ""))
            : (await restService.Get(new FacebookFriendsRequest([]), showError: false))?.friends
                .Select(static friend => (Id: friend.fbId, Name: friend.name, Face: friend.avatarUrl));
        return friends is null ? null : await Task.WhenAll(friends.Select(Introduce));
    }

    private async Task<IUserProfile> Introduce((string Id, string Name, string Face) friend) =>
        new FacebookUserProfile(friend.Id, friend.Name, await spriteLoader.ConvertUriToSpriteAsync(friend.Face, faces));
}
