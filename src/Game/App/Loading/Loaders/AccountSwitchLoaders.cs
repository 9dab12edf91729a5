/*
 * Builds the ordered list of loaders that bring in another player's data while the game is
 * running. Starting the push service, asking for the server's address and switching the log are
 * not among them.
 */
using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.App.Loading.Loaders;

/// <summary>The loaders for another player's game, in their order. What belongs to no player stays as the start has left it.</summary>
internal static class AccountSwitchLoaders
{
    /// <summary>
    /// Each call creates new loaders, so nothing carries over from an earlier switch. The order
    /// matters: PushServiceUidDataLoader and RemoteFeaturesDataLoader, for example, read the
    /// GameModelMainResponse from the shared data, so they must stay behind the loader that puts it
    /// there.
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
