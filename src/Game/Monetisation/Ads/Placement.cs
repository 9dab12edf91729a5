using HoardQuest.Game.Analytics;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>A place in the game where an ad is offered.</summary>
/// <param name="Id">What the ads' provider calls it.</param>
/// <param name="Start">Reported when the player wants to see the ad.</param>
/// <param name="Finish">Reported when the player has been paid.</param>
/// <param name="Promise">What the player gets for the ad, if that can be counted.</param>
internal sealed record Placement(string Id, AnalyticsAppEvent? Start = null, AnalyticsAppEvent? Finish = null, RewardItem? Promise = null);
