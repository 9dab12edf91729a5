/*
 * Adds Facebook's part to the shared sign-in stages. Heard keeps the access token and permissions
 * in FacebookModel, where the profile and friends loaders look for them, and the loaded results go
 * into the same model. Without a token from this run, friends come from the game's server instead.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>Signs in with Facebook, who also knows the player's name, face and friends.</summary>
public sealed class FacebookLoginController(
    SignInProviders providers,
    BrowserSignIn browser,
    FacebookModel facebook,
    CloudAuth auth,
    IRESTService restService,
    IGameChoice choice,
    Container container,
    Log log)
    : ProviderLoginController(providers.Facebook, browser, auth, restService, choice, log)
{
    /// <summary>
    /// Link in the base class refuses other kinds, and a kind added here also needs a case in
    /// OnLink's switch.
    /// </summary>
    protected override IReadOnlyList<LoginType> SupportedLinkAccountTypes => [LoginType.Guest, LoginType.Apple];

    public override async Task<IProfileModel> GetProfile(PlayerModelParameters? player) =>
        facebook.Profile = await container.Create<FacebookProfileLoader>().Load(player);

    public override async Task<IReadOnlyList<IUserProfile>?> LoadFriends()
    {
        if (!providers.FacebookPermissions.Contains(SignInProviders.FriendsPermission))
        {
            return null;
        }

        // If somebody else has signed in meanwhile, the friends aren't theirs.
        string? player = Auth.CurrentUser?.Uid;
        if (await container.Create<FacebookFriendsLoader>().Load() is not { } friends || Auth.CurrentUser?.Uid != player)
        {
            return facebook.Friends;
        }

        string[] ids = [.. friends.Select(static friend => friend.Id)];
        // Compared as sets, so known friends a, b and loaded friends b, a are no change. This has
        // to precede UpdateFriends, which replaces the known list.
        bool isKnown = ids.ToHashSet().SetEquals(facebook.Friends.Select(static friend => friend.Id));
        facebook.UpdateFriends(friends);
        // Without a token the list came from the server itself, so there is nothing to report.
        if (!isKnown && facebook.AccessToken is not null)
        {
            RestService.Post(new UpdateFriendsRequest(ids)).Forget();
        }

        return facebook.Friends;
    }

    protected override ILoginData DataOf(ProviderAnswer? answer) => new FacebookLoginData(answer);

    protected override void Heard(ProviderAnswer answer) =>
        (facebook.Permissions, facebook.AccessToken) = (providers.FacebookPermissions, answer.AccessToken);
}
