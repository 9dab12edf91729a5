/*
 * Registers the sign-in services with the container, from device and browser up to the account
 * manager that uses them.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Server.Sprites;

namespace HoardQuest.Game.Accounts;

/// <summary>Binds what signs players in.</summary>
public static class AccountsInstaller
{
    public static void Install(Container container)
    {
        container.Bind<IDevice>().To<Installation>();
        container.Bind<GuestProfileSettings>().ToSelf();
        container.Bind<FacebookModel>().WithInterfaces();
        container.Bind<SignInProviders>().ToSelf();
        container.Bind<BrowserQuestions>().ToSelf();
        container.Bind<BrowserSignIn>().ToSelf();
        container.Bind<FacebookGraph>().ToSelf();
        container.Bind<IFacebookController>().To<FacebookController>();
        container.Bind<UnfinishedMove>().ToSelf();
        // A transient controller is made anew for each request, so AccountManager holds on to one
        // instance from Link to Login.
        container.Bind<GuestLoginController>().ToSelf().AsTransient();
        container.Bind<FacebookLoginController>().ToSelf().AsTransient();
        container.Bind<AppleLoginController>().ToSelf().AsTransient();
        // AccountManager looks up controllers here by LoginType and throws NotSupportedException
        // when it gets null.
        container.Bind<ILoginControllersRepository>().To<LoginControllersRepository>();
        container.Bind<IAccountManager>().To<AccountManager>();
    }
}
