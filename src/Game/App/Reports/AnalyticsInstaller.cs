/*
 * Binds the analytics classes in the container and then registers a local log for each of three
 * service names, so that events for those services end up in the game's log.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.App.Reports;

/// <summary>Binds what takes note of the events in the game.</summary>
public static class AnalyticsInstaller
{
    public static void Install(Container container)
    {
        container.Bind<IFunnelController>().To<FunnelController>();
        container.Bind<ZAnalyticsModel>().ToSelf();
        container.Bind<AnalyticsEventFactoryUtils>().ToSelf();
        container.Bind<ZAnalyticsController>().WithInterfaces();
        // Resolved at once, so ZAnalytics and Log must be bound before this is called.
        var analytics = container.Resolve<ZAnalytics>();
        foreach (string service in (string[])[ZAnalytics.AppsFlyer, ZAnalytics.Orbis, LocalEventLog.Onboarding])
        {
            analytics.Register(new LocalEventLog(service, container.Resolve<Log>()));
        }
    }
}
