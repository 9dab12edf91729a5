/*
 * Plays a BreakScreen as the rewarded ad and turns its outcome into Completed or Skipped for the
 * caller's callback.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>Shows the pets at tea where others show advertisements.</summary>
public sealed class TeaBreak(PromisedReward promisedReward, Stage stage) : IAdProvider
{
    private const string Name = "tea_break";

    public bool CanShow(string placementId) => true;

    public void ShowRewarded(string placementId, Action<AdManagerCallback> resultCallback)
    {
        // The promise is read here, once, so PromisedReward has to be set before ShowRewarded is
        // called.
        BreakScreen screen = new(promisedReward.Item);
        screen.Ended += isSeen => resultCallback(new AdManagerCallback(Name, placementId, isSeen ? AdResult.Completed : AdResult.Skipped));
        stage.Permanent.Add(screen);
    }
}
