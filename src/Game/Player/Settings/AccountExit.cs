using HoardQuest.Engine.Text;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Windows;

namespace HoardQuest.Game.Player.Settings;

/// <summary>Lets somebody else play on this computer: whoever has signed in leaves, and his game waits for him in his account.</summary>
public sealed class AccountExit(
    CloudAuth auth,
    IAccountManager accounts,
    IAccountSwitch accountSwitch,
    IWindowManager windows,
    ServerErrorWindowTaskController retry,
    ITextTable texts)
{
    /// <summary>A guest has nowhere to go.</summary>
    public bool IsThere => auth.CurrentUser is { } user && !user.IsLinkedWith(AuthProviders.Password);

    /// <summary>Makes sure that he wants to.</summary>
    public void Ask() =>
        new TemplateWindowBuilder().SetText(Texts.SettingsLeaveText.Key).EnableCloseButton()
            .AddButton(Texts.SettingsSignOut.Key, TemplateWindowBuilder.Style.Green, (_, question) =>
            {
                question.Close();
                Leave().Forget();
            })
            .ShowWindow(windows);

    private async Task Leave()
    {
        var wait = windows.ForceShow(new WaitBlockerWindow());
        wait.SetPrimaryText(texts.Get(Texts.AccountLeaveText.Key));
        try
        {
            await retry.Load(async () => (await accounts.Login(LoginType.Guest)).Successful);
            await accountSwitch.Run(wait);
        }
        finally
        {
            wait.Close();
        }
    }
}
