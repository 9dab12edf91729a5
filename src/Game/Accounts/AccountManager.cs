using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>The one door into the game. Whoever came in stays signed in until somebody else does.</summary>
public sealed class AccountManager(ILoginControllersRepository loginControllers, IRESTService restService, Log log) : IAccountManager
{
    public event Action<LoginResult>? OnLoginFinished;

    public async Task<LoginResult> Login(LoginType type)
    {
        var result = await ControllerFor(type).Login();
        string report = $"[AccountManager]: Login finished with results: Successful - {result.Successful}; ErrorCode - {result.ErrorCode};";
        if (result.Successful)
        {
            log.Info(report);
            restService.RefreshUserId();
        }
        else
        {
            log.Error(report);
        }

        OnLoginFinished?.Invoke(result);
        return result;
    }

    public Task<IProfileModel> GetProfile(PlayerModelParameters? player = null) => ControllerFor(LoginType.Guest).GetProfile(player);

    private ILoginController ControllerFor(LoginType type) =>
        loginControllers.Get(type) ?? throw new NotSupportedException($"Nobody can sign in with {type} here.");
}
