/*
 * Copies the flag showGreatVillageReward from the main response into the service while the game
 * loads. A false flag also clears an earlier one, and the task returned is already complete.
 */
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.LiveEvents.GreatVillage;

/// <summary>Notes whether the reward for a great village waits.</summary>
internal sealed class GreatVillageDataLoader(GreatVillageGameEventService greatVillageService)
    : BaseDataLoader("start_award_init", "start_award_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        greatVillageService.TurnOnReward(requiredData.Get<GameModelMainResponse>().showGreatVillageReward);
        return Task.CompletedTask;
    }
}
