/*
 * Copies startAwardIsAvailable out of the main response, which the required data already holds,
 * into StartAwardModel, so the load sends no request and returns a completed task.
 */
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Rewards;

/// <summary>Notes whether a gift waits for the player.</summary>
internal sealed class StartAwardDataLoader(StartAwardModel startAwardModel) : BaseDataLoader("start_award_init", "start_award_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        startAwardModel.IsAvailable = requiredData.Get<GameModelMainResponse>().startAwardIsAvailable;
        return Task.CompletedTask;
    }
}
