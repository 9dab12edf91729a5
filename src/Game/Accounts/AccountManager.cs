using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>The one door into the game. Whoever came in stays signed in until somebody else does.</summary>
public sealed class AccountManager(ILoginControllersRepository loginControllers, CloudAuth auth, IRESTService restService, Log log)
    : IAccountManager
{
    public event Action<LoginResult>? OnLinkFinished;

    public event Action<LoginResult>? OnLoginFinished;

    public async Task<LoginResult> Login(LoginType type)
    {
        var result = KeepsAccount(type) ? await LinkOrLogin(type) : await ControllerFor(type).Login();
        Report("Login", result);
        if (result.Successful)
        {
            restService.RefreshUserId();
        }

        OnLoginFinished?.Invoke(result);
        return result;
    }

    public Task<LoginResult> Link(LoginType type) => Link(type, loginBackOnError: true);

    public Task<IProfileModel> GetProfile(PlayerModelParameters? player = null)
    {
        var user = auth.CurrentUser;
        LoginType type = user.IsLinkedWith(AuthProviders.Facebook) ? LoginType.Facebook
            : user.IsLinkedWith(AuthProviders.Apple) ? LoginType.Apple
            : LoginType.Guest;
        return ControllerFor(type).GetProfile(player);
    }

    // A guest who signs in elsewhere wants to go on with his game, and so does an Apple user who adds Facebook.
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
        var link = await Link(type, loginBackOnError: false);
        if (link.Successful || link.ErrorCode == LoginErrorCode.LinkingThisAccountIsNotAllowed)
        {
            return link;
        }

        // Somebody plays with the other account already, most likely the player himself: he goes on there.
        var login = await ControllerFor(type).Login();
        if (!login.Successful)
        {
            await ControllerFor(LoginType.Guest).Login();
        }

        return login;
    }

    private async Task<LoginResult> Link(LoginType type, bool loginBackOnError)
    {
        var user = auth.CurrentUser;
        var result = type switch
        {
            LoginType.Facebook when user.IsLinkedWith(AuthProviders.Apple) => await ControllerFor(type).Link(LoginType.Apple),
            LoginType.Facebook or LoginType.Apple when user.IsLinkedWith(AuthProviders.Password) => await LinkGuest(type, loginBackOnError),
            _ => throw new NotSupportedException($"This account can't be opened to {type}."),
        };
        Report("Link", result);
        OnLinkFinished?.Invoke(result);
        return result;
    }

    private async Task<LoginResult> LinkGuest(LoginType type, bool loginBackOnError)
    {
        LoginResult result;
        try
        {
            result = await ControllerFor(type).Link(LoginType.Guest);
            loginBackOnError &= !result.Successful && !auth.CurrentUser.IsLinkedWith(AuthProviders.Password);
        }
        catch (Exception problem)
        {
            log.Error(problem, $"[AccountManager]: The guest can't go on with {type}.");
            (result, loginBackOnError) = (new LoginResult(false, LoginErrorCode.Unexpected), true);
        }

        if (loginBackOnError)
        {
            await ControllerFor(LoginType.Guest).Login();
        }

        return result;
    }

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
