using HoardQuest.Engine.Injection;
using HoardQuest.Game.App.Reports;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.RateUs;
using HoardQuest.Game.Screens;

namespace HoardQuest.Game.App.Loading;

/// <summary>Binds what loads the player's game, and the events through which its parts reach each other.</summary>
public static class BootInstaller
{
    public static void Install(Container container)
    {
        container.Bind<GlobalEventsModel>().ToSelf();
        container.Bind<GameModelController>().ToSelf();
        container.Bind<IAccountSwitch>().To<AccountSwitch>();
        container.Bind<MemCache>().ToSelf();
        container.Bind<RateUsController>().WithInterfaces();
        container.Bind<ZAnalyticsScreenSwitcherListener>().ToSelf();
    }
}
