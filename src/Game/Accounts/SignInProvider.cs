using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server;
using Microsoft.AspNetCore.WebUtilities;

namespace HoardQuest.Game.Accounts;

/// <summary>A service that can tell the game's server who the player is.</summary>
/// <param name="Id">What the game's server calls the provider.</param>
/// <param name="ClientId">The game's id at the provider.</param>
/// <param name="Authorize">The page on which the provider asks the player.</param>
/// <param name="Scope">What the game wants to know.</param>
/// <param name="Pages">The address below which the game's server has its pages for sign-ins.</param>
public sealed record SignInProvider(string Id, string ClientId, string Authorize, string Scope, string Pages)
{
    public string ReturnPage => $"{Pages}return";

    public string TokenPage => $"{Pages}token/{Id}";
}

/// <summary>Knows the providers of this build. A development build uses the test players of its server in their place.</summary>
public sealed class SignInProviders(ProjectBuildSettings build, ServerSettings server)
{
    /// <summary>Lets the game ask which friends of the player play, too.</summary>
    public const string FriendsPermission = "user_friends";

    private const string GraphVersion = "v24.0";

    public SignInProvider Facebook => build.IsForDevelopers
        ? Test(AuthProviders.Facebook)
        : new(
            AuthProviders.Facebook,
            build.FacebookAppId,
            $"https://www.facebook.com/{GraphVersion}/dialog/oauth",
            string.Join(' ', ["openid", .. FacebookPermissions]),
            build.SignInPages);

    public SignInProvider Apple => build.IsForDevelopers
        ? Test(AuthProviders.Apple)
        : new(AuthProviders.Apple, build.AppleServicesId, "https://appleid.apple.com/auth/authorize", "openid", build.SignInPages);

    /// <summary>What the player is asked for besides who they are.</summary>
    public IReadOnlyList<string> FacebookPermissions =>
        build.EnabledFacebookFriends ? ["public_profile", "email", FriendsPermission] : ["public_profile", "email"];

    /// <summary>Where Facebook tells names, faces and friends.</summary>
    public Uri Graph =>
        build.IsForDevelopers ? new Uri(new Uri(server.CloudUrl), "people/graph/") : new Uri($"https://graph.facebook.com/{GraphVersion}/");

    /// <summary>The page on which the player chooses friends to invite. It adds its answer to the address to which it leads back.</summary>
    public string ComposeInvitation(string message, string state)
    {
        var facebook = Facebook;
        return QueryHelpers.AddQueryString(
            build.IsForDevelopers ? new Uri(new Uri(server.CloudUrl), "people/requests").AbsoluteUri
                : $"https://www.facebook.com/{GraphVersion}/dialog/apprequests",
            new Dictionary<string, string?>
            {
                ["app_id"] = facebook.ClientId,
                ["message"] = message,
                ["redirect_uri"] = QueryHelpers.AddQueryString(facebook.ReturnPage, "state", state),
            });
    }

    private SignInProvider Test(string id)
    {
        Uri home = new(server.CloudUrl);
        return new(id, $"people.{id}", new Uri(home, $"people/{id}/authorize").AbsoluteUri, "openid", new Uri(home, "signIn/").AbsoluteUri);
    }
}
