using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.TutorialPages.Slot;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>
/// Lets a guest sign in while playing. Their game moves into the account, or they go on with the game that is there already. The present
/// for signing in is paid once.
/// </summary>
public sealed class FacebookLinkForRewardStrategy(
    Live<IPlayerController> player,
    IAccountManager accounts,
    IAccountSwitch accountSwitch,
    ITutorialManager tutorials,
    IRESTService restService,
    ISyncDataManager balances,
    IWindowManager windows,
    FailureWindows failures,
    ITextTable texts)
{
    /// <summary>Raised when the game is linked to the account or can't be, before the present is paid or another game is loaded.</summary>
    public event Action<LoginResult>? OnLinkFinished;

    public async Task<LoginResult> Link()
    {
        LoginResult? link = null;
        var wait = windows.ForceShow(new WaitBlockerWindow());
        wait.SetPrimaryText(texts.Get(Texts.AccountLinkText.Key));
        accounts.OnLinkFinished += Hear;
        try
        {
            var login = await accounts.Login(LoginType.Facebook);
            while (login.ErrorCode == LoginErrorCode.Unexpected && await failures.OfferRetry(ServerErrorWindow.ID))
            {
                login = await accounts.Login(LoginType.Facebook);
            }

            if (link is { Successful: true })
            {
                await Welcome();
            }
            else if (link is { ErrorCode: LoginErrorCode.UserExists } && login.Successful)
            {
                await accountSwitch.Run(wait);

                // In a game that has only begun, a lesson hands the present over.
                if (tutorials.IsPageFinished(FacebookConnectRewardsTutorialPage.TutorialPageKey))
                {
                    await Welcome();
                }
            }

            return login;
        }
        finally
        {
            accounts.OnLinkFinished -= Hear;
            wait.Close();
        }

        void Hear(LoginResult result)
        {
            link = result;
            OnLinkFinished?.Invoke(result);
        }
    }

    private async Task Welcome()
    {
        if (await GetReward() is { } reward)
        {
            player.Value.SetCoinsValue(reward.coins);
            player.Value.SetEnergyValue(reward.energy);
        }

        player.Value.SetProfile(await accounts.GetProfile());
        await accounts.GetFriends();
    }

    // The server pays the present at once. The new balances wait until the present's window is open, since that window keeps the counters
    // as they are until the player collects.
    private async Task<ReceiveRewardForMigratingToFacebookResponse?> GetReward()
    {
        balances.PauseForSync();
        try
        {
            if (await restService.Get(new ReceiveRewardForMigratingToFacebookRequest()) is not { successful: true } reward)
            {
                return null;
            }

            windows.Show(new FacebookReceiveFreeRewardsWindow());
            return reward;
        }
        finally
        {
            balances.RestoreSyncing();
        }
    }
}
