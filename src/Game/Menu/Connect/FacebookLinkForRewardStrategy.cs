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
/// Lets a guest sign in while he plays. His game moves along and a present is paid; or he goes on with the game that he has there already.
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
    /// <summary>How the link has ended, before anything has come of it.</summary>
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

    // It is his at once. The balances learn of it when the window is there, whose counters wait until he collects it.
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
