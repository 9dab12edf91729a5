/*
 * Lists the loaders that run again when another account takes over, in the order in which they are
 * to run. Steps such as the server URL, the hints and the push service itself are absent, while
 * the push service's UID is fetched anew.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.App.Reports;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Content;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Game.Monetisation;
using HoardQuest.Game.PetsCollections;
using HoardQuest.Game.Player;
using HoardQuest.Game.RateUs;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;

namespace HoardQuest.Game.App.Loading;

/// <summary>The loaders for another player's game, in their order. What belongs to no player stays as the start has left it.</summary>
internal static class AccountSwitchLoaders
{
    /// <summary>
    /// The whole list is created at once, before any loader runs, so a loader's constructor can't
    /// count on data that an earlier one loads. Place a new loader below those whose results it
    /// reads: GameDataLoader, for one, adds the server's response to the required data. Ads and
    /// tutorial follow the wheel here, whereas BootLoaders has them before the village.
    /// </summary>
    public static IReadOnlyList<IDataLoader> Create(Container container) =>
    [
        container.Create<SettingsDataLoader>(),
        container.Create<GameDataLoader>(),
        container.Create<GameSessionIdLoader>(),
        container.Create<PushServiceUidDataLoader>(),
        container.Create<PlayerModelDataLoader>(),
        container.Create<SlotModelDataLoader>(),
        container.Create<CollectionsDataLoader>(),
        container.Create<VillageDataLoader>(),
        container.Create<PlayerControllerDataLoader>(),
        container.Create<SyncManagerDataLoader>(),
        container.Create<PetsDataLoader>(),
        container.Create<EnemiesDataLoader>(),
        container.Create<CampaignDataLoader>(),
        container.Create<WheelDataLoader>(),
        container.Create<AdsDataLoader>(),
        container.Create<TutorialDataLoader>(),
        container.Create<AnalyticsDataLoader>(),
        container.Create<AnalyticsGameplayDataLoader>(),
        container.Create<IapDataLoader>(),
        container.Create<RemoteFeaturesDataLoader>(),
        container.Create<RateUsFeatureDataLoader>(),
        container.Create<TournamentDataLoader>(),
        container.Create<PetCameraRenderTextureDataLoader>(),
        container.Create<NoCitiesSaleDataLoader>(),
        container.Create<AddressablesDataLoader>(),
    ];
}
