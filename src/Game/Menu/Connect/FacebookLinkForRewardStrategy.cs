using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>
/// Lets a guest sign in while playing. Their game moves into the account, and they have the present for signing in at once. If they go on
/// with a game that is there already, <see cref="ConnectPresent"/> offers it later.
/// </summary>
public sealed class FacebookLinkForRewardStrategy(
    Live<IPlayerController> player,
    IAccountManager accounts,
    IAccountSwitch accountSwitch,
    IRESTService restService,
    IWindowManager windows,
    FailureWindows failures,
    Stage stage)
{
    /// <summary>Raised when the game is linked to the account or can't be, before the present is paid or another game is loaded.</summary>
    public event Action<LoginResult>? OnLinkFinished;

    public async Task<LoginResult> Link()
    {
        LoginResult? login = null;
        await accountSwitch.Change(windows, Texts.AccountLinkText, async wait => login = await Link(wait));
        return login!;
    }

    private async Task<LoginResult> Link(WaitBlockerWindow wait)
    {
        LoginResult? link = null;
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
                await Welcome((wait.Order ?? 0) + 1);
            }
            else if (link is { ErrorCode: LoginErrorCode.UserExists })
            {
                await accountSwitch.Run(wait);
            }

            return login;
        }
        finally
        {
            accounts.OnLinkFinished -= Hear;
        }

        void Hear(LoginResult result)
        {
            link = result;
            OnLinkFinished?.Invoke(result);
        }
    }

    // The present flies to its counters, above the window that still waits for the profile.
    private async Task Welcome(int order)
    {
        var counters = stage.Find<PlayerPanel>();
        using (counters?.AwaitGoods())
        {
            if (await restService.Get(new ReceiveRewardForMigratingToFacebookRequest()) is { successful: true } reward)
            {
                var model = player.Value.Model;
                RewardItem[] present =
                [
                    new(ResourceType.Coins, reward.coins - model.MoneyAmount.CurrentValue),
                    new(ResourceType.Energy, reward.energy - model.EnergyAmount.CurrentValue),
                ];
                player.Value.SetCoinsValue(reward.coins);
                player.Value.SetEnergyValue(reward.energy);
                counters?.Receive(present, new Vector2(Stage.Width, Stage.Height) / 2, order);
            }
        }

        player.Value.SetProfile(await accounts.GetProfile());
        await accounts.GetFriends();
    }
}
