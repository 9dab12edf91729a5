using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.LiveEvents;

/// <summary>Says who runs events, tournaments, offers and the calendar.</summary>
public static class LiveEventsInstaller
{
    public static void Install(Container container)
    {
        container.Bind<IGameEventsManager>().To<GameEventsManager>();
        container.Bind<ITournamentsManager>().To<TournamentsManager>();
        container.Bind<EventsOffersBlocker>().ToSelf();
        container.Bind<IEventsOffersManager>().To<EventsOffersManager>();
        container.Bind<IMarathonService>().To<MarathonService>();
        container.Bind<GreatVillageGameEventService>().ToSelf();
    }
}
