/*
 * Brings up the events service, the tournaments and the game events strictly in turn, each
 * initialised only when the one before is ready, and then the rewards listener.
 */
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.Tournaments;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Game.LiveEvents;

/// <summary>Starts the live events, one service after the other.</summary>
internal sealed class EventsServiceDataLoader(
    IEventsService eventsService,
    ITournamentsManager tournamentsManager,
    IGameEventsManager gameEventsManager,
    IEventRewardsListener eventRewardsListener)
    : BaseDataLoader("started_event_service_init", "finished_event_service_init")
{
    protected override async Task Load(RequiredData requiredData)
    {
        await Start(eventsService);
        await Start(tournamentsManager);
        await Start(gameEventsManager);
        eventRewardsListener.Initialize();
    }

    private static Task Start(IGameService service)
    {
        // Initialize has to come first, as it sets going the work that WhenReady waits for.
        service.Initialize();
        return service.WhenReady();
    }
}
