using HoardQuest.Game.Server;
using HoardQuest.Protocol.Accounts;
using Microsoft.AspNetCore.WebUtilities;

namespace HoardQuest.Game.Accounts;

/// <summary>What players with Facebook can do besides signing in.</summary>
public interface IFacebookController
{
    /// <summary>Asks the game's server which of the player's friends play.</summary>
    Task UpdateFriends();

    /// <summary>Tells the game's server the player's name and picture.</summary>
    Task UpdateProfile();

    /// <summary>Lets the player invite friends in the browser.</summary>
    /// <returns>Whether the game's server knows of the invitations.</returns>
    Task<bool> SendInvites();

    /// <summary>Whether the player's account is linked with Facebook.</summary>
    bool IsLoggedInFirebase();
}

/// <inheritdoc cref="IFacebookController"/>
public sealed class FacebookController(
    SignInProviders providers, BrowserQuestions browser, FacebookGraph graph, FacebookModel facebook, IRESTService restService)
    : IFacebookController
{
    private const string Invitation = "Check out this awesome game! :)";

    private static readonly BrowserQuestion WhoComesAlong =
        new(Texts.AccountInviteBrowserText, "to[0]", Texts.AccountInviteDoneText, Texts.AccountInviteRefusedText);

    public async Task UpdateFriends()
    {
        if (facebook.Permissions.Contains(SignInProviders.FriendsPermission) && await graph.ReadFriends() is { } friends)
        {
            await restService.Get(new FacebookFriendsRequest(friends.Select(static friend => friend.UserId ?? "")));
        }
    }

    public async Task UpdateProfile()
    {
        if (facebook is { IsLoggedIn: true, Profile: { Name.Length: > 0, AvatarUrl.Length: > 0 } profile })
        {
            await restService.Post(new FacebookChangeProfileDataRequest(profile.Name, profile.AvatarUrl));
        }
    }

    public Task<bool> SendInvites() =>
        browser.Ask(WhoComesAlong, state => providers.ComposeInvitation(Invitation, state), TellServer);

    public bool IsLoggedInFirebase() => facebook.IsLoggedIn;

    private async Task<bool> TellServer(string answer)
    {
        string[] friends =
        [
            .. QueryHelpers.ParseQuery(answer).Where(static field => field.Key.StartsWith("to[", StringComparison.Ordinal))
                .Select(static field => field.Value.ToString()),
        ];
        if (friends.Length == 0 || await restService.Get(new FacebookAppInviteRequest(friends)) is not { successful: true })
        {
            return false;
        }

        facebook.Profile?.AddInvitedFriends(friends);
        return true;
    }
}
