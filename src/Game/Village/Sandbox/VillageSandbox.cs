/*
 * Puts the village container and the buttons on the screen and connects them through the event
 * manager. Created registers the listeners, which share one container, so what VillagesController
 * shows there is what the catapult, pits and pets act on.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Village.Sandbox;

/// <summary>Any village to play with, without a server: its buildings, their effects, and what comes with visits.</summary>
public sealed class VillageSandbox(IEventManager events) : Node
{
    private readonly VillageContainer _villageContainer = new();
    [Inject] private readonly ScriptableVillageSettings _villageSettings = null!;

    protected override void Created()
    {
        Anchor = Anchor.Stretch;
        // Reads the injected settings, which must therefore be filled in before Created runs.
        UiController ui = new(events, _villageSettings.Villages);
        Children = [_villageContainer, ui];
        events.Register(ui);
        events.Register(Container!.Create<VillagesController>(_villageContainer, events));
        events.Register(new CatapultController(_villageContainer));
        events.Register(new PitsController(_villageContainer));
        events.Register(Container.Create<PetsController>(_villageContainer));
        // Its place in the list doesn't matter, as Fire serves debug listeners in a second round.
        events.Register(Container.Create<EventsDebugLogger>());
    }
}
