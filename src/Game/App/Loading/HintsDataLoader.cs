using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Loading;

namespace HoardQuest.Game.App.Loading;

/// <summary>Gives the player something to read while the game loads.</summary>
internal sealed class HintsDataLoader(LoaderHintScreen? hints = null) : BaseDataLoader("started_play_hints", "finished_play_hints")
{
    protected override Task Load(RequiredData requiredData)
    {
        hints?.PlayHint().Forget();
        return Task.CompletedTask;
    }
}
