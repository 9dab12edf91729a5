using HoardQuest.Engine.Drawing;
using HoardQuest.Game.Foundation.Loading;

namespace HoardQuest.Game.Content;

/// <summary>Where content comes from.</summary>
public interface IContentSystem
{
    /// <summary>Downloads content and reports the share that has arrived; false if that fails.</summary>
    Task<bool> Download(AssetReference asset, Action<float> progress);

    /// <summary>Makes content ready to be drawn; null if it can't be read.</summary>
    Task<SpriteAtlas?> Load(AssetReference asset);

    bool IsLoaded(AssetReference asset);

    /// <summary>Removes content that this computer no longer needs.</summary>
    void ClearCache(IReadOnlyCollection<AssetReference> assets);
}

/// <summary>The content that comes with the game: all of it is here, and stays.</summary>
public sealed class PackagedContent(PictureStore pictures) : IContentSystem
{
    public Task<bool> Download(AssetReference asset, Action<float> progress) => Task.FromResult(pictures.HasAtlas(asset.RuntimeKey));

    public async Task<SpriteAtlas?> Load(AssetReference asset) =>
        await pictures.Load(asset.RuntimeKey) ? new SpriteAtlas(asset.RuntimeKey) : null;

    public bool IsLoaded(AssetReference asset) => pictures.IsLoaded(asset.RuntimeKey);

    public void ClearCache(IReadOnlyCollection<AssetReference> assets)
    {
    }
}
