using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>Signs players in, each way with its own controller. An account stays signed in until another one takes its place.</summary>
public sealed class AccountManager(
    ILoginControllersRepository loginControllers, CloudAuth auth, IRESTService restService, IInternetController internet, Log log)
    : IAccountManager
{
    public event Action<LoginResult>? OnLinkFinished;

    public event Action<LoginResult>? OnLoginFinished;

    public Task<LoginResult> Login(LoginType type)
    {
        var login = SignIn(type);
        internet.Watch(login).Forget();
        return login;
    }

    public Task<LoginResult> Link(LoginType type) => Link(type, ControllerFor(type));

    public Task<IProfileModel> GetProfile(PlayerModelParameters? player = null) =>
        ControllerFor(auth.CurrentUser.WayIn()).GetProfile(player);

    public Task<IReadOnlyList<IUserProfile>?> GetFriends() => ControllerFor(auth.CurrentUser.WayIn()).LoadFriends();

    private async Task<LoginResult> SignIn(LoginType type)
    {
        string? former = auth.CurrentUser?.Uid;
        var result = KeepsAccount(type) ? await LinkOrLogin(type) : await ControllerFor(type).Login();
        OnLoginFinishedHandler(result);
        if (result.Successful)
        {
            await TellServer(former);
        }

        OnLoginFinished?.Invoke(result);
        return result;
    }

    private async Task<LoginResult> Link(LoginType type, ILoginController controller)
    {
        var user = auth.CurrentUser;
        var result = type switch
        {
            LoginType.Facebook when user.IsLinkedWith(AuthProviders.Apple) => await controller.Link(LoginType.Apple),
            LoginType.Facebook or LoginType.Apple when user.IsLinkedWith(AuthProviders.Password) => await LinkGuest(type, controller),
            _ => throw new NotSupportedException($"This account can't be opened to {type}."),
        };
        OnLinkFinishedHandler(result);
        OnLinkFinished?.Invoke(result);
        return result;
    }

    // Requests with the previous account's token would still change that account's game.
    private async Task TellServer(string? former)
    {
        if (former is null || former == auth.CurrentUser?.Uid)
        {
            restService.RefreshUserId();
        }
        else
        {
            await restService.RefreshUserData();
        }
    }

    // A guest who signs in with Facebook or Apple wants to keep the game, and so does an Apple user who adds Facebook.
    private bool KeepsAccount(LoginType type)
    {
        var user = auth.CurrentUser;
        return type switch
        {
            LoginType.Facebook when user.IsLinkedWith(AuthProviders.Apple) => !user.IsLinkedWith(AuthProviders.Facebook),
            LoginType.Facebook or LoginType.Apple => user.IsLinkedWith(AuthProviders.Password),
            _ => false,
        };
    }

    private async Task<LoginResult> LinkOrLogin(LoginType type)
    {
        // The same controller does both: it remembers who the player is.
        var controller = ControllerFor(type);
        var link = await Link(type, controller);
        if (link.ErrorCode != LoginErrorCode.UserExists)
        {
            return link;
        }

        // Somebody plays with the other account already, most likely the same player, who goes on there. After any other
        // failure the player would find an empty game there and think that their own is lost.
        var login = await controller.Login();
        if (!login.Successful)
        {
            await ControllerFor(LoginType.Guest).Login();
        }

        return login;
    }

    private async Task<LoginResult> LinkGuest(LoginType type, ILoginController controller)
    {
        LoginResult result;
        try
        {
            result = await controller.Link(LoginType.Guest);
        }
        catch (Exception problem)
        {
            log.Error(problem, $"[AccountManager]: The guest can't go on with {type}.");
            result = new LoginResult(false, LoginErrorCode.Unexpected);
        }

        if (!result.Successful && !auth.CurrentUser.IsLinkedWith(AuthProviders.Password))
        {
            await ControllerFor(LoginType.Guest).Login();
        }

        return result;
    }

    private void OnLoginFinishedHandler(LoginResult result) => Report("Login", result);

    private void OnLinkFinishedHandler(LoginResult result) => Report("Link", result);

    private void Report(string what, LoginResult result)
    {
        string report =
            $"[AccountManager]: {what} finished with results: Successful - {result.Successful}; ErrorCode - {result.ErrorCode};";
        if (result.Successful)
        {
            log.Info(report);
        }
        else
        {
            log.Error(report);
        }
    }

    private ILoginController ControllerFor(LoginType type) =>
        loginControllers.Get(type) ?? throw new NotSupportedException($"Nobody can sign in with {type} here.");
}
