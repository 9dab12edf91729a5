using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>What the player is promised for the ad that is shown now.</summary>
public sealed class PromisedReward
{
    public RewardItem? Item { get; set; }
}
