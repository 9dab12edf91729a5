/*
 * Passes the completed pages from the main game model response to the manager's Initialize, all
 * synchronously, so the task it returns is already complete.
 */
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Tutorials;

/// <summary>Tells the tutorial how far the player has come.</summary>
internal sealed class TutorialDataLoader(ITutorialManager tutorialManager) : BaseDataLoader("tutorial_init", "tutorial_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        tutorialManager.Initialize(requiredData.Get<GameModelMainResponse>().tutorialData.completedPages);
        return Task.CompletedTask;
    }
}
