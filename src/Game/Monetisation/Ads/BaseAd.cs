using HoardQuest.Game.Analytics;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>An ad, at the place in the game where it is offered.</summary>
/// <param name="PlacementId">What the ads' provider calls the place.</param>
/// <param name="Start">Reported when the player wants to see the ad.</param>
/// <param name="Finish">Reported when the player has been paid.</param>
/// <param name="Promise">What the player gets for the ad, if that can be counted.</param>
internal abstract record BaseAd(
    string PlacementId, AnalyticsAppEvent? Start = null, AnalyticsAppEvent? Finish = null, RewardItem? Promise = null);

internal sealed record SlotEnergyAd(long Energy) : BaseAd(
    "slot_energy",
    AnalyticsAppEvent.OBSStartWatchAdsSlotMachine,
    AnalyticsAppEvent.OBSFinishWatchAdsSlotMachine,
    new(ResourceType.Energy, Energy));

internal sealed record VillageCoinsAd(long Coins) : BaseAd(
    "village_coins",
    AnalyticsAppEvent.OBSStartPlayerDontHaveMoneyToBuilding,
    AnalyticsAppEvent.OBSFinishPlayerDontHaveMoneyToBuilding,
    new(ResourceType.Coins, Coins));

internal sealed record BuildingUpgradeAd() : BaseAd(
    "village_upgrade", AnalyticsAppEvent.OBSStartWatchAdsVillageBuilding, AnalyticsAppEvent.OBSFinishWatchAdsVillageBuilding);

internal sealed record BuildingFixAd() : BaseAd(
    "village_fix", AnalyticsAppEvent.OBSStartWatchAdsVillageBuilding, AnalyticsAppEvent.OBSFinishWatchAdsVillageBuilding);

internal sealed record DuelAd(long Energy) : BaseAd("duel", Promise: new(ResourceType.Energy, Energy));

internal sealed record EmptyEnergyAd(long Energy) : BaseAd(
    "slot_energy",
    AnalyticsAppEvent.OBSStartPlayerTake30Energy,
    AnalyticsAppEvent.OBSFinishPlayerTake30Energy,
    new(ResourceType.Energy, Energy));
