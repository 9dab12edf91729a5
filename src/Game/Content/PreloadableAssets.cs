using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Loading;
using R3;

namespace HoardQuest.Game.Content;

/// <summary>Content that is fetched ahead of its use, and loaded when its use is near.</summary>
public interface IPreloadableAssets
{
    /// <summary>The share that has arrived, from 0 to 1.</summary>
    ReadOnlyReactiveProperty<float> DownloadProgress { get; }

    /// <summary>The last download; it tells whether everything is here.</summary>
    Task<bool> DownloadTask { get; }

    /// <summary>The last load; it tells whether the content can be drawn.</summary>
    Task<bool> LoadTask { get; }
}

/// <summary>Fetches one kind of content.</summary>
/// <typeparam name="T">Names the piece to fetch, such as the number of a level.</typeparam>
public abstract class PreloadableAssets<T> : IPreloadableAssets
{
    private readonly AlwaysNotifying<float> _downloadProgress = new(0);

    public ReadOnlyReactiveProperty<float> DownloadProgress => _downloadProgress;

    public Task<bool> DownloadTask { get; private set; } = Task.FromResult(true);

    public Task<bool> LoadTask { get; private set; } = Task.FromResult(true);

    public Task<bool> PreDownload(T what) => DownloadTask = StartPreloading(what);

    public Task<bool> LoadInMemory(T what) => LoadTask = StartLoadInMemory(what);

    protected abstract Task<bool> StartPreloading(T what);

    protected abstract Task<bool> StartLoadInMemory(T what);

    protected void SetProgress(float share) => _downloadProgress.Value = Math.Clamp(share, 0, 1);

    /// <summary>Follows several downloads at once, each of which counts the same.</summary>
    protected IDisposable IncreaseProgress(IReadOnlyList<IPreloadableAssets> preloaders)
    {
        CompositeDisposable subscriptions = [];
        foreach (var preloader in preloaders)
        {
            preloader.DownloadProgress.Skip(1)
                .Subscribe(_ => SetProgress(preloaders.Sum(other => other.DownloadProgress.CurrentValue / preloaders.Count)))
                .AddTo(subscriptions);
        }

        return subscriptions;
    }
}

/// <summary>A single piece of content.</summary>
public sealed class AssetPreloader(IContentSystem content, AddressablesExt addressables) : PreloadableAssets<AssetReference>
{
    protected override Task<bool> StartPreloading(AssetReference what) => content.Download(what, SetProgress);

    protected override async Task<bool> StartLoadInMemory(AssetReference what) => await addressables.LoadAssetAsyncExt(what) is not null;
}
