using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Windows;

namespace HoardQuest.Game.Player.Settings;

/// <summary>Signs the player out, so that somebody else can play on this computer. The game stays in the player's account.</summary>
public sealed class AccountExit(
    CloudAuth auth,
    IAccountManager accounts,
    IAccountSwitch accountSwitch,
    IWindowManager windows,
    ServerErrorWindowTaskController retry)
{
    /// <summary>Whether there is an account to leave. A guest has none.</summary>
    public bool IsThere => auth.CurrentUser is { } user && !user.IsLinkedWith(AuthProviders.Password);

    /// <summary>Asks the player to confirm, then signs out.</summary>
    public void Ask() =>
        new TemplateWindowBuilder().SetText(Texts.SettingsLeaveText).EnableCloseButton()
            .AddButton(Texts.SettingsSignOut, TemplateWindowBuilder.Style.Green, (_, question) =>
            {
                question.Close();
                Leave().Forget();
            })
            .ShowWindow(windows);

    private Task Leave() => accountSwitch.Change(windows, Texts.AccountLeaveText, async wait =>
    {
        await retry.Load(async () => (await accounts.Login(LoginType.Guest)).Successful);
        await accountSwitch.Run(wait);
    });
}
