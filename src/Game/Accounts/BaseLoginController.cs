using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>The stages that every sign-in goes through.</summary>
public abstract class BaseLoginController(CloudAuth auth, Log log) : ILoginController
{
    protected CloudAuth Auth => auth;

    protected Log Log => log;

    public async Task<LoginResult> Login()
    {
        if (await PreProcessLogin() is { Successful: true } done)
        {
            return done;
        }

        var data = await GetCredentials();
        if (data.Successful)
        {
            return await LoginViaFirebase(data);
        }

        log.Info($"{data.GetType().Name}.successful == false;");
        return new LoginResult(false, LoginErrorCode.FailedGetCredentials);
    }

    public abstract Task<IProfileModel> GetProfile(PlayerModelParameters? player);

    /// <summary>May find that the player is signed in already.</summary>
    protected virtual Task<LoginResult> PreProcessLogin() => Task.FromResult(new LoginResult(false, LoginErrorCode.SkipPreProcess));

    protected abstract Task<ILoginData> GetCredentials();

    protected virtual async Task<LoginResult> LoginViaFirebase(ILoginData data)
    {
        await data.SignIn(auth);
        return new LoginResult(true);
    }
}
