/*
 * Lists the loaders for a start of the game, from the server URL to the addressables. Compared
 * with AccountSwitchLoaders, it also has steps that concern the running game and not a player,
 * such as the hints, the events service and the debug logger.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.App.Reports;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Content;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.LiveEvents;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Game.Monetisation;
using HoardQuest.Game.PetsCollections;
using HoardQuest.Game.Player;
using HoardQuest.Game.RateUs;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;

namespace HoardQuest.Game.App.Loading;

/// <summary>The loaders of a start, in their order: each finds what it needs from those before it.</summary>
internal static class BootLoaders
{
    /// <summary>
    /// Position is the only statement of what depends on what, so moving a line can make a loader
    /// run before its data is there. GameDataLoader, for instance, adds the server's response to
    /// the required data, and whatever reads that response has to stand below it. Each call creates
    /// a fresh set, and creates it completely before the first loader runs; constructors therefore
    /// can't use loaded data.
    /// </summary>
    public static IReadOnlyList<IDataLoader> Create(Container container) =>
    [
        container.Create<ServerUrlDataLoader>(),
        container.Create<SettingsDataLoader>(),
        container.Create<HintsDataLoader>(),
        container.Create<EventsServiceDataLoader>(),
        container.Create<GameDataLoader>(),
        container.Create<GameSessionIdLoader>(),
        container.Create<PushServiceDataLoader>(),
        container.Create<PushServiceUidDataLoader>(),
        container.Create<PlayerModelDataLoader>(),
        container.Create<SlotModelDataLoader>(),
        container.Create<CollectionsDataLoader>(),
        container.Create<AdsDataLoader>(),
        container.Create<TutorialDataLoader>(),
        container.Create<VillageDataLoader>(),
        container.Create<PlayerControllerDataLoader>(),
        container.Create<SyncManagerDataLoader>(),
        container.Create<PetsDataLoader>(),
        container.Create<EnemiesDataLoader>(),
        container.Create<CampaignDataLoader>(),
        container.Create<WheelDataLoader>(),
        container.Create<AnalyticsDataLoader>(),
        container.Create<AnalyticsGameplayDataLoader>(),
        container.Create<IapDataLoader>(),
        container.Create<RemoteFeaturesDataLoader>(),
        container.Create<DebugLoggerDataLoader>(),
        container.Create<RateUsFeatureDataLoader>(),
        container.Create<TournamentDataLoader>(),
        container.Create<NoCitiesSaleDataLoader>(),
        container.Create<StartAwardDataLoader>(),
        container.Create<GreatVillageDataLoader>(),
        container.Create<PetCameraRenderTextureDataLoader>(),
        container.Create<AddressablesDataLoader>(),
    ];
}
