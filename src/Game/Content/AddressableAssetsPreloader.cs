using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Content;

/// <summary>
/// Loads the content of the player's village level, and fetches that of the next levels in the background. Each use needs a new instance.
/// </summary>
public sealed class AddressableAssetsPreloader(
    Container container,
    IVillageModel villageModel,
    ILevelSkins skins,
    ISettingsRepository settingsRepository,
    IContentSystem content,
    Log log)
    : PreloadableAssets<int>
{
    private const int PreDownloadLevelsAmount = 3;
    private const int RemoveLevelOffset = 2;

    private readonly PreloadableSlotAsset _slotPreloader = container.Create<PreloadableSlotAsset>();
    private readonly PreloadableVillageAsset _villagePreloader = container.Create<PreloadableVillageAsset>();
    private readonly PreloadableAdditionalBundle _additionalAssetsPreloader = container.Create<PreloadableAdditionalBundle>();

    /// <summary>Fetches what the present level needs. Later levels follow in the background, and nobody waits for them.</summary>
    public Task<bool> PreDownload() => PreDownload(villageModel.Level);

    /// <summary>Makes the present level ready to be drawn.</summary>
    public Task<bool> LoadInMemory() => LoadInMemory(villageModel.Level);

    protected override async Task<bool> StartPreloading(int what)
    {
        var settings = await settingsRepository.GetSettingsAsync<VillageSettings>();
        ClearPreviousLevels(settings, what);

        // Of earlier levels only what they need beside their villages and slot machines.
        var lowerLevels = container.Create<PreloadableAdditionalBundle>();
        var required = Enumerable.Range(0, what).Select(async level => await lowerLevels.PreDownload(await LookOf(level))).ToList();
        required.Add(DownloadLevel(await LookOf(what)));
        bool[] done = await Task.WhenAll(required);
        DownloadAhead(settings, what);
        await container.Create<PreloadableTutorialAsset>().PreDownload();
        return done.All(static isDone => isDone);
    }

    protected override async Task<bool> StartLoadInMemory(int what)
    {
        long look = await LookOf(what);
        var slot = container.Create<PreloadableSlotAsset>().LoadInMemory(look);
        var village = container.Create<PreloadableVillageAsset>().LoadInMemory(look);
        await Task.WhenAll(slot, village);
        return await village;
    }

    // A village whose skin has no pictures looks like the first village whose skin has some.
    private async Task<long> LookOf(long level)
    {
        if (IsDrawn(await settingsRepository.SkinOf(level)))
        {
            return level;
        }

        var settings = await settingsRepository.GetSettingsAsync<VillageSettings>();
        return settings.levelSettings.First(village => IsDrawn(village.skin)).level;
    }

    private bool IsDrawn(string skin) => skins.GetVillage(Enum.Parse<HouseSkin>(skin)) is not null;

    // If the level's skin can't be fetched, the first level's is fetched in its place.
    private async Task<bool> DownloadLevel(long level)
    {
        using var progress = IncreaseProgress([_slotPreloader, _villagePreloader, _additionalAssetsPreloader]);
        var additional = _additionalAssetsPreloader.PreDownload(level);
        bool hasSkin = await DownloadSkin(level) || await DownloadSkin(0);
        return await additional && hasSkin;
    }

    private async Task<bool> DownloadSkin(long level)
    {
        bool[] done = await Task.WhenAll(_slotPreloader.PreDownload(level), _villagePreloader.PreDownload(level));
        return done.All(static isDone => isDone);
    }

    private void DownloadAhead(VillageSettings settings, int level)
    {
        foreach (var next in settings.levelSettings.Where(next => next.level > level && next.level < level + PreDownloadLevelsAmount))
        {
            _slotPreloader.PreDownload(next.level).Forget();
            _villagePreloader.PreDownload(next.level).Forget();
            _additionalAssetsPreloader.PreDownload(next.level).Forget();
        }
    }

    // Villages may share a skin, so one that a newer village uses stays.
    private void ClearPreviousLevels(VillageSettings settings, int level)
    {
        var isOld = settings.levelSettings.ToLookup(other => other.level < level - RemoveLevelOffset, static other => other.skin);
        List<AssetReference> assets = [];
        foreach (string skin in isOld[true].Except(isOld[false]))
        {
            if (skins.GetVillage(Enum.Parse<HouseSkin>(skin)) is { } record)
            {
                assets.Add(record.SkinAsset);
                log.Info($"[AddressableAssetsPreloader]: {skin} added to be cleared out from cache.");
            }
        }

        if (assets.Count > 0)
        {
            content.ClearCache(assets);
        }
    }
}

/// <summary>Loads what every screen needs as soon as the game starts.</summary>
public sealed class StartupBundlesLoader(Container container, AddressablesBundlesRepository bundlesRepository) : IInitializable
{
    public void Initialize()
    {
        foreach (string name in bundlesRepository.StartupBundleMap.Keys)
        {
            container.Create<PreloadableAdditionalStartupBundle>().LoadInMemory(name).Forget();
        }
    }
}
