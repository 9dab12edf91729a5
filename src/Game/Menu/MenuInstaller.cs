using HoardQuest.Engine.Injection;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Menu.Help;
using HoardQuest.Game.Menu.Profile;

namespace HoardQuest.Game.Menu;

/// <summary>Binds what the menu needs for the guest's name and face, for support, and for signing in.</summary>
public static class MenuInstaller
{
    public static void Install(Container container)
    {
        container.Bind<IGuestProfileController>().To<GuestProfileController>();
        container.Bind<SupportDesk>().ToSelf();
        container.Bind<IGameChoice>().To<GameChoice>();
        container.Bind<ConnectOffer>().ToSelf();
    }
}
