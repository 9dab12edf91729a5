/*
 * Flips the catapult of the village on show and restarts it either way; without a village or a
 * catapult, nothing happens.
 */
namespace HoardQuest.Game.Village.Sandbox;

/// <summary>Shows or hides the catapult.</summary>
public sealed class CatapultController(VillageContainer villageContainer) : IEventListener<ToggleCatapultEvent>
{
    public void ReceiveEvent(ToggleCatapultEvent eventData)
    {
        if (villageContainer.Village?.CatapultView is { } catapult)
        {
            catapult.Enabled = !catapult.Enabled;
            catapult.Restart();
        }
    }
}
