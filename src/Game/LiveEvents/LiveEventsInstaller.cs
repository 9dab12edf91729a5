/*
 * Registers the managers and services of the live events in the container. The ranking of all
 * players isn't among them: TournamentDataLoader binds that when it loads.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.GreatVillage;
using HoardQuest.Game.LiveEvents.Tournaments;

namespace HoardQuest.Game.LiveEvents;

/// <summary>Binds what runs events, tournaments and the calendar.</summary>
public static class LiveEventsInstaller
{
    public static void Install(Container container)
    {
        container.Bind<IGameEventsManager>().To<GameEventsManager>();
        container.Bind<ITournamentsManager>().To<TournamentsManager>();
        container.Bind<IMarathonService>().To<MarathonService>();
        // Bound as itself because its users ask for the class, not for an interface.
        container.Bind<GreatVillageGameEventService>().ToSelf();
    }
}
