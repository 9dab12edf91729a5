/*
 * Keeps one table of loaders with a place for the start and, where it applies, another for the
 * account switch. CreateForStart and CreateForAccountSwitch each pick their column and leave the
 * rest to Create, which filters, sorts and creates. GameLoaderScreenDataLoaderStrategy passes the
 * start list to its queue.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.App.Reports;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Content;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.LiveEvents;
using HoardQuest.Game.LiveEvents.GreatVillage;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Game.Monetisation;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.RateUs;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;

namespace HoardQuest.Game.App.Loading;

/// <summary>
/// All that is loaded, with its place in the two orders: each loader finds what it needs from those before it. At an account switch
/// everything that belongs to a player is loaded again; the rest stays as the start has left it.
/// </summary>
internal static class GameLoaders
{
    /// <summary>
    /// The numbers are only compared with others in the same column, so gaps leave room for new
    /// rows. AdsDataLoader runs between collections (110) and tutorial (130) at the start, but
    /// after the wheel (140) at a switch. The two orders may also oppose each other:
    /// StartAwardDataLoader precedes GreatVillageDataLoader at the start, 290 to 300, and follows
    /// it at a switch, 248 to 245.
    /// </summary>
    private static readonly LoaderRow[] All =
    [
        LoadOnlyAt<ServerUrlDataLoader>(start: 10),
        Load<SettingsDataLoader>(start: 20, accountSwitch: 10),
        LoadOnlyAt<HintsDataLoader>(start: 30),
        LoadOnlyAt<EventsServiceDataLoader>(start: 40),
        Load<GameDataLoader>(start: 50, accountSwitch: 20),
        Load<GameSessionIdLoader>(start: 60, accountSwitch: 30),
        LoadOnlyAt<PushServiceDataLoader>(start: 70),
        Load<PushServiceUidDataLoader>(start: 80, accountSwitch: 40),
        Load<PlayerModelDataLoader>(start: 90, accountSwitch: 50),
        Load<SlotModelDataLoader>(start: 100, accountSwitch: 60),
        Load<CollectionsDataLoader>(start: 110, accountSwitch: 70),
        Load<AdsDataLoader>(start: 120, accountSwitch: 150),
        Load<TutorialDataLoader>(start: 130, accountSwitch: 160),
        Load<VillageDataLoader>(start: 140, accountSwitch: 80),
        Load<PlayerControllerDataLoader>(start: 150, accountSwitch: 90),
        Load<SyncManagerDataLoader>(start: 160, accountSwitch: 100),
        Load<PetsDataLoader>(start: 170, accountSwitch: 110),
        Load<EnemiesDataLoader>(start: 180, accountSwitch: 120),
        Load<CampaignDataLoader>(start: 190, accountSwitch: 130),
        Load<WheelDataLoader>(start: 200, accountSwitch: 140),
        Load<AnalyticsDataLoader>(start: 210, accountSwitch: 170),
        Load<AnalyticsGameplayDataLoader>(start: 220, accountSwitch: 180),
        Load<IapDataLoader>(start: 230, accountSwitch: 190),
        Load<RemoteFeaturesDataLoader>(start: 240, accountSwitch: 200),
        LoadOnlyAt<DebugLoggerDataLoader>(start: 250),
        Load<RateUsFeatureDataLoader>(start: 260, accountSwitch: 210),
        Load<TournamentDataLoader>(start: 270, accountSwitch: 220),
        Load<NoCitiesSaleDataLoader>(start: 280, accountSwitch: 240),
        Load<StartAwardDataLoader>(start: 290, accountSwitch: 248),
        Load<GreatVillageDataLoader>(start: 300, accountSwitch: 245),
        Load<PetCameraRenderTextureDataLoader>(start: 310, accountSwitch: 230),
        Load<AddressablesDataLoader>(start: 320, accountSwitch: 250),
    ];

    /// <summary>
    /// Covers both orders, including loaders that run only at the start, and creates none of them.
    /// </summary>
    public static IEnumerable<Type> Types => All.Select(static row => row.Type);

    public static IReadOnlyList<IDataLoader> CreateForStart(Container container) => Create(container, static row => row.Start);

    public static IReadOnlyList<IDataLoader> CreateForAccountSwitch(Container container) =>
        Create(container, static row => row.AccountSwitch);

    /// <summary>
    /// Rows without a place must go before the sorting, because OrderBy would put null first: the
    /// hints would otherwise open an account switch. Equal numbers keep the order of the table. The
    /// spread creates the loaders here, in their final order.
    /// </summary>
    private static IDataLoader[] Create(Container container, Func<LoaderRow, int?> place) =>
        [.. All.Where(row => place(row) is not null).OrderBy(place).Select(row => row.Create(container))];

    /// <summary>
    /// The lambda puts off the creation until a container is at hand, so the static table holds
    /// types and numbers but no loaders.
    /// </summary>
    private static LoaderRow Load<T>(int start, int accountSwitch)
        where T : IDataLoader => new(typeof(T), start, accountSwitch, static container => container.Create<T>());

    /// <summary>
    /// The null leaves the loader out of account switches; what it did at the start remains.
    /// </summary>
    private static LoaderRow LoadOnlyAt<T>(int start)
        where T : IDataLoader => new(typeof(T), start, null, static container => container.Create<T>());

    private sealed record LoaderRow(Type Type, int Start, int? AccountSwitch, Func<Container, IDataLoader> Create);
}
