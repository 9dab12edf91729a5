using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;

namespace HoardQuest.Game.Accounts;

/// <summary>Signs in with an account that the player has elsewhere. An instance serves one sign-in, and asks only once.</summary>
public abstract class ProviderLoginController(
    SignInProvider provider, BrowserSignIn browser, CloudAuth auth, IRESTService restService, IGameChoice choice, Log log)
    : BaseLoginController(auth, restService, choice, log)
{
    private ProviderAnswer? _answer;

    /// <summary>Succeeds without asking if the player is signed in with this provider already, unless the server refuses that.</summary>
    protected override async Task<LoginResult> PreProcessLogin()
    {
        if (!Auth.CurrentUser.IsLinkedWith(provider.Id))
        {
            return new LoginResult(false, LoginErrorCode.SkipPreProcess);
        }

        try
        {
            await Auth.GetToken();
            return new LoginResult(true);
        }
        catch (CloudAuthException refusal)
        {
            Log.Warning($"[{GetType().Name}]: {refusal.Message}");
            return new LoginResult(false, LoginErrorCode.SkipPreProcess);
        }
    }

    protected override async Task<ILoginData> GetCredentials()
    {
        _answer ??= await browser.Ask(provider);
        if (_answer is not null)
        {
            Heard(_answer);
        }

        return DataOf(_answer);
    }

    /// <summary>What the game's server needs to know of the provider's answer.</summary>
    protected abstract ILoginData DataOf(ProviderAnswer? answer);

    /// <summary>Called when the provider has told who the player is.</summary>
    protected virtual void Heard(ProviderAnswer answer)
    {
    }
}
