using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.Accounts;

/// <summary>Somebody who knows the player and can tell the game's server who he is.</summary>
/// <param name="Id">How the sign-in service calls him.</param>
/// <param name="ClientId">How he calls the game.</param>
/// <param name="Authorize">The page on which he asks the player.</param>
/// <param name="Scope">What the game wants to know.</param>
/// <param name="Pages">Where the game's server helps with the way back.</param>
public sealed record SignInProvider(string Id, string ClientId, string Authorize, string Scope, string Pages)
{
    public string ReturnPage => $"{Pages}return";

    public string TokenPage => $"{Pages}token/{Id}";
}

/// <summary>Knows the providers of this build. Developers ask the test people of their own server.</summary>
public sealed class SignInProviders(ProjectBuildSettings build, ServerSettings server)
{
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

    /// <summary>What the player is asked for besides who he is.</summary>
    public IReadOnlyList<string> FacebookPermissions =>
        build.EnabledFacebookFriends ? ["public_profile", "email", "user_friends"] : ["public_profile", "email"];

    /// <summary>Where Facebook tells names, faces and friends.</summary>
    public Uri Graph =>
        build.IsForDevelopers ? new Uri(new Uri(server.CloudUrl), "people/graph/") : new Uri($"https://graph.facebook.com/{GraphVersion}/");

    private SignInProvider Test(string id)
    {
        Uri home = new(server.CloudUrl);
        return new(id, $"people.{id}", new Uri(home, $"people/{id}/authorize").AbsoluteUri, "openid", new Uri(home, "signIn/").AbsoluteUri);
    }
}
