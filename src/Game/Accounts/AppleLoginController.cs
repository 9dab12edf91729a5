using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>Signs in with Apple, who tells nothing more of the player: the name and face chosen in the game stay.</summary>
public sealed class AppleLoginController(
    SignInProviders providers,
    BrowserSignIn browser,
    CloudAuth auth,
    IRESTService restService,
    IGameChoice choice,
    Container container,
    Log log)
    : ProviderLoginController(providers.Apple, browser, auth, restService, choice, log)
{
    protected override IReadOnlyList<LoginType> SupportedLinkAccountTypes => [LoginType.Guest];

    public override Task<IProfileModel> GetProfile(PlayerModelParameters? player) =>
        container.Create<GuestProfileLoader>().Load(Auth.CurrentUser?.Uid ?? "", player);

    protected override ILoginData DataOf(ProviderAnswer? answer) => new AppleLoginData(answer);
}
