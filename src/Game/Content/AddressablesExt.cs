using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Loading;

namespace HoardQuest.Game.Content;

/// <summary>Loads content. All who ask for the same content share it, and the next call repeats a load that has failed.</summary>
public sealed class AddressablesExt(IContentSystem content, Log log)
{
    private readonly Dictionary<AssetReference, Task<SpriteAtlas?>> _cachedObjects = [];

    /// <summary>Gives null for content that can't be loaded.</summary>
    public async Task<SpriteAtlas?> LoadAssetAsyncExt(AssetReference assetReference)
    {
        if (_cachedObjects.TryGetValue(assetReference, out var known)
            && (!known.IsCompleted || content.IsLoaded(assetReference))
            && await known is { } atlas)
        {
            log.Info($"[AddressablesExt.LoadAssetAsync]: '{assetReference}' loading from cache.");
            return atlas;
        }

        return await (_cachedObjects[assetReference] = content.Load(assetReference));
    }
}
