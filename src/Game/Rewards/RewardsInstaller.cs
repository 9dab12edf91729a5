using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Rewards;

/// <summary>Binds what keeps the rewards and what pays them.</summary>
public static class RewardsInstaller
{
    public static void Install(Container container)
    {
        container.Bind<IEventsService>().To<EventsService>();
        container.Bind<IEventRewardsListener>().To<EventsRewardsListener>();
        container.Bind<Purse>().ToSelf();
        container.Bind<StartAwardModel>().ToSelf();
    }
}
