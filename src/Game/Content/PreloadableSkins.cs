/*
 * Downloads and loads the main asset of a level's skin, for its slot machine or its village. Both
 * steps take the same path: SkinOf reads the skin's name from the village settings, the subclass
 * turns the name into a record, and the base class registers the record's atlases before it passes
 * SkinAsset on. Without a record the step gives false, while a level that the settings lack makes
 * it throw.
 */
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Content;

/// <summary>What a level looks like, by the number of the level.</summary>
public abstract class PreloadableSkin(
    IContentSystem content, AddressablesExt addressables, IAddressableAtlases atlases, ISettingsRepository settingsRepository)
    : PreloadableAssets<long>
{
    protected override async Task<bool> StartPreloading(long what) =>
        await Find(what) is { } record && await content.Download(record.SkinAsset, SetProgress);

    protected override async Task<bool> StartLoadInMemory(long what) =>
        await Find(what) is { } record && await addressables.LoadAssetAsyncExt(record.SkinAsset) is not null;

    /// <summary>The content of a skin; null, with a warning, if there is none.</summary>
    protected abstract SkinAssetsRecord? Find(string skin, long level);

    /// <summary>
    /// For the skin "Farmer", LevelSkins gives the village the atlas "village-2", as Farmer is
    /// second in its list, and the slot machine the atlas "slot".
    /// </summary>
    private async Task<SkinAssetsRecord?> Find(long level)
    {
        var record = Find(await settingsRepository.SkinOf(level), level);
        // Without a record the loop is empty and null goes back, so the caller's pattern test
        // skips the download or load.
        foreach (var atlas in record?.AtlasAssets ?? [])
        {
            atlases.AddSpriteAtlasAsset(atlas.Name, atlas.Reference);
        }

        return record;
    }
}

/// <summary>The slot machine of a level.</summary>
public sealed class PreloadableSlotAsset(
    IContentSystem content,
    AddressablesExt addressables,
    IAddressableAtlases atlases,
    ISettingsRepository settingsRepository,
    ILevelSkins skins,
    Log log)
    : PreloadableSkin(content, addressables, atlases, settingsRepository)
{
    protected override SkinAssetsRecord? Find(string skin, long level)
    {
        var record = skins.GetSkinAssetsRecord(skin);
        if (record is null)
        {
            log.Warning($"{level} not found in Slot Machine Settings.");
        }

        return record;
    }
}

/// <summary>The village of a level.</summary>
public sealed class PreloadableVillageAsset(
    IContentSystem content,
    AddressablesExt addressables,
    IAddressableAtlases atlases,
    ISettingsRepository settingsRepository,
    ILevelSkins skins,
    Log log)
    : PreloadableSkin(content, addressables, atlases, settingsRepository)
{
    protected override SkinAssetsRecord? Find(string skin, long level)
    {
        // Parse throws on a name it can't read, whereas the slot machine's lookup uses TryParse
        // and gives null.
        var record = skins.GetVillage(Enum.Parse<HouseSkin>(skin));
        if (record is null)
        {
            log.Warning($"{skin} not found in Village Settings.");
        }

        return record;
    }
}

internal static class LevelSettings
{
    /// <summary>The name of a level's skin.</summary>
    /// <exception cref="InvalidOperationException">The settings don't know the level.</exception>
    public static async Task<string> SkinOf(this ISettingsRepository settings, long level)
    {
        var villages = await settings.GetSettingsAsync<VillageSettings>();
        // The first entry with this level wins. An entry whose skin is null ends in the same
        // exception as a missing one.
        return villages.levelSettings.FirstOrDefault(village => village.level == level)?.skin
            ?? throw new InvalidOperationException($"The village settings have no level {level}.");
    }
}
