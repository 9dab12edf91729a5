/*
 * Fetches groups of content in the two steps of PreloadableAssets, a download and then a load into
 * memory. For bundles, Find turns a level number or a startup name into a list, each asset gets an
 * AssetPreloader of its own, and the results are joined into one bool. The tutorial's class has no
 * bundles and passes its first atlas straight on. Both ways also register atlases with
 * IAddressableAtlases, which lets a waiting RequestAtlas go on.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Content;

/// <summary>Several pieces of content that go together.</summary>
public abstract class PreloadableBundles<T>(Container container, IAddressableAtlases atlases) : PreloadableAssets<T>
{
    /// <summary>What belongs together; null, with a warning, if nothing is known of it.</summary>
    protected abstract Task<IReadOnlyList<AddressablesBundleData>?> Find(T what);

    protected override async Task<bool> StartPreloading(T what)
    {
        if (await Find(what) is not { } bundles)
        {
            return false;
        }

        // A bundle holds no asset twice, but one that two bundles list appears twice here and
        // counts twice in the progress.
        var assets = bundles.SelectMany(static bundle => bundle.Assets).ToArray();
        var preloaders = Array.ConvertAll(assets, _ => container.Create<AssetPreloader>());
        using var progress = IncreaseProgress(preloaders);
        bool[] done = await Task.WhenAll(assets.Zip(preloaders, static (asset, preloader) => preloader.PreDownload(asset)));
        // Runs even if a download gave false, so the atlases are known although the result is
        // false. With no assets at all the result is true, because All holds for an empty array.
        Register(bundles);
        return done.All(static isDone => isDone);
    }

    protected override async Task<bool> StartLoadInMemory(T what)
    {
        if (await Find(what) is not { } bundles)
        {
            return false;
        }

        var assets = bundles.SelectMany(static bundle => bundle.Assets);
        // ToArray starts the loads here. Left lazy, the query would start them only inside
        // WhenAll, after Register.
        var loads = assets.Select(asset => container.Create<AssetPreloader>().LoadInMemory(asset)).ToArray();
        // Registering before the wait lets RequestAtlas find an atlas that is still loading and
        // share that load through AddressablesExt.
        Register(bundles);
        return (await Task.WhenAll(loads)).All(static isLoaded => isLoaded);
    }

    private void Register(IEnumerable<AddressablesBundleData> bundles)
    {
        foreach (var atlas in bundles.SelectMany(bundle => bundle.Atlases))
        {
            atlases.AddSpriteAtlasAsset(atlas.Name, atlas.Reference);
        }
    }
}

/// <summary>What a level needs beside its village and its slot machine.</summary>
public sealed class PreloadableAdditionalBundle(
    Container container,
    IAddressableAtlases atlases,
    AddressablesBundlesRepository bundlesRepository,
    ISettingsRepository settingsRepository,
    Log log)
    : PreloadableBundles<long>(container, atlases)
{
    protected override async Task<IReadOnlyList<AddressablesBundleData>?> Find(long what)
    {
        // A level that the settings lack, or a skin name that can't be parsed, throws and fails
        // the task. A valid skin without an entry in the repository gives null instead.
        if (bundlesRepository.TryGetBundlesBySkin(Enum.Parse<HouseSkin>(await settingsRepository.SkinOf(what)), out var record))
        {
            return record.Assets;
        }

        log.Warning($"{what} not found in Addressables Bundles Repository.");
        return null;
    }
}

/// <summary>A bundle that is loaded when the game starts, by its name.</summary>
public sealed class PreloadableAdditionalStartupBundle(
    Container container, IAddressableAtlases atlases, AddressablesBundlesRepository bundlesRepository, Log log)
    : PreloadableBundles<string>(container, atlases)
{
    protected override Task<IReadOnlyList<AddressablesBundleData>?> Find(string what)
    {
        if (bundlesRepository.TryGetStartupBundlesById(what, out var record))
        {
            return Task.FromResult<IReadOnlyList<AddressablesBundleData>?>([record]);
        }

        log.Warning($"{what} not found in Addressables Bundles Repository.");
        return Task.FromResult<IReadOnlyList<AddressablesBundleData>?>(null);
    }
}

/// <summary>The tutorial's atlases. All are registered, but only the first one, which shows the guide, is fetched ahead.</summary>
public sealed class PreloadableTutorialAsset(
    IContentSystem content, AddressablesExt addressables, IAddressableAtlases atlases, TutorialSettings tutorialSettings)
    : PreloadableAssets<TutorialSettings>
{
    public Task<bool> PreDownload() => PreDownload(tutorialSettings);

    public Task<bool> LoadInMemory() => LoadInMemory(tutorialSettings);

    protected override Task<bool> StartPreloading(TutorialSettings what) => content.Download(Register(what), SetProgress);

    protected override async Task<bool> StartLoadInMemory(TutorialSettings what) =>
        await addressables.LoadAssetAsyncExt(Register(what)) is not null;

    /// <summary>
    /// Returns the first atlas, so AtlasAssets must not be empty, or the index throws. Both steps
    /// call this, and the second call changes nothing, since names already registered are kept.
    /// </summary>
    private AssetReference Register(TutorialSettings settings)
    {
        foreach (var atlas in settings.AtlasAssets)
        {
            atlases.AddSpriteAtlasAsset(atlas.Name, atlas.Reference);
        }

        return settings.AtlasAssets[0].Reference;
    }
}
