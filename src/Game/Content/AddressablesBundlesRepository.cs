using System.Diagnostics.CodeAnalysis;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Content;

/// <summary>Content that is fetched together.</summary>
public sealed class AddressablesBundleData(
    string name, IReadOnlyList<AssetReference> assets, IReadOnlyList<StringAssetReferencePair> atlases)
{
    public string Name => name;

    public IReadOnlyList<StringAssetReferencePair> Atlases => atlases;

    /// <summary>All assets of the bundle, including its atlases, without duplicates.</summary>
    public IReadOnlyList<AssetReference> Assets { get; } = [.. assets.Concat(atlases.Select(atlas => atlas.Reference)).Distinct()];
}

/// <summary>What a level's skin needs beside its village and its slot machine.</summary>
public sealed record LevelBundleData(HouseSkin LocationSkin, IReadOnlyList<AddressablesBundleData> Assets, Log Log)
{
    public bool TryGetBundlesByName(string name, [NotNullWhen(true)] out AddressablesBundleData? record)
    {
        record = Assets.FirstOrDefault(bundle => bundle.Name == name);
        if (record is null)
        {
            Log.Error($"[LevelBundleData]: Data {name} NOT found!");
        }

        return record is not null;
    }
}

/// <summary>Lists which content goes with each skin, and what is loaded when the game starts.</summary>
public sealed class AddressablesBundlesRepository(
    Log log, IReadOnlyList<LevelBundleData> bundles, IReadOnlyList<AddressablesBundleData> assetsToLoadOnStart)
{
    /// <summary>The content that comes with the game. What all screens share is loaded at the start.</summary>
    public AddressablesBundlesRepository(Log log)
        : this(
            log,
            [.. LevelSkins.All.Select(skin => new LevelBundleData(skin, [], log))],
            [new("screens", [], [new("common")]), new("effects", [], [new("fx"), new("overlay")])])
    {
    }

    public IReadOnlyDictionary<string, AddressablesBundleData> StartupBundleMap { get; } =
        assetsToLoadOnStart.ToDictionary(static bundle => bundle.Name);

    public IReadOnlyList<LevelBundleData> Bundles => bundles;

    public bool TryGetBundlesBySkin(HouseSkin skin, [NotNullWhen(true)] out LevelBundleData? record)
    {
        record = bundles.FirstOrDefault(bundle => bundle.LocationSkin == skin);
        return IsFound(record, skin.ToString());
    }

    public bool TryGetStartupBundlesById(string id, [NotNullWhen(true)] out AddressablesBundleData? record) =>
        IsFound(record = StartupBundleMap.GetValueOrDefault(id), id);

    private bool IsFound([NotNullWhen(true)] object? record, string name)
    {
        if (record is null)
        {
            log.Error($"[AddressablesBundlesRepository]: Assets {name} NOT found!");
        }

        return record is not null;
    }
}
