/*
 * Stands in for the game's content, settings and village, so that a test decides what is missing
 * and when a download ends. A test fills Missing and Slow before the code under test asks for an
 * asset. Download, Load and ClearCache note the keys they are given, in order, for the test to
 * compare. A slow download stays pending until the test ends it by its key.
 */
using HoardQuest.Game.Content;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Tests.Content;

/// <summary>Content that is fetched when the test says so.</summary>
internal sealed class TestContent : IContentSystem
{
    /// <summary>
    /// Holds slow downloads only, by runtime key. Downloading the same key again replaces the
    /// entry, so the earlier task can't be finished from here any more.
    /// </summary>
    private readonly Dictionary<string, (TaskCompletionSource<bool> Done, Action<float> Progress)> _downloads = [];

    public HashSet<string> Missing { get; } = [];

    /// <summary>These wait for <see cref="Finish"/>.</summary>
    public HashSet<string> Slow { get; } = [];

    public List<string> Downloaded { get; } = [];

    public List<string> Loaded { get; } = [];

    public List<string> Cleared { get; } = [];

    public Task<bool> Download(AssetReference asset, Action<float> progress)
    {
        Downloaded.Add(asset.RuntimeKey);
        if (!Slow.Contains(asset.RuntimeKey))
        {
            return Task.FromResult(!Missing.Contains(asset.RuntimeKey));
        }

        _downloads[asset.RuntimeKey] = (new TaskCompletionSource<bool>(), progress);
        return _downloads[asset.RuntimeKey].Done.Task;
    }

    /// <summary>
    /// Throws KeyNotFoundException unless a slow download of this asset has begun.
    /// </summary>
    public void Progress(string asset, float share) => _downloads[asset].Progress(share);

    /// <summary>
    /// The entry stays afterwards, so finishing the same download twice throws
    /// InvalidOperationException.
    /// </summary>
    public void Finish(string asset, bool isThere = true) => _downloads[asset].Done.SetResult(isThere);

    public Task<SpriteAtlas?> Load(AssetReference asset)
    {
        Loaded.Add(asset.RuntimeKey);
        return Task.FromResult(Missing.Contains(asset.RuntimeKey) ? null : new SpriteAtlas(asset.RuntimeKey));
    }

    public bool IsLoaded(AssetReference asset) => !Missing.Contains(asset.RuntimeKey);

    public void ClearCache(IReadOnlyCollection<AssetReference> assets) => Cleared.AddRange(assets.Select(asset => asset.RuntimeKey));
}

internal sealed class TestSettings(params string[] skins) : ISettingsRepository
{
    /// <summary>
    /// The place of a skin is its level, counted from zero: the second skin given belongs to level
    /// 1.
    /// </summary>
    private readonly VillageSettings _villages = new()
    {
        levelSettings = [.. skins.Select((skin, level) => new VillageLevelSettings { level = level, skin = skin })],
    };

    /// <summary>
    /// The cast goes through object because T needn't be VillageSettings; asking for another type
    /// throws InvalidCastException.
    /// </summary>
    public T GetSettings<T>()
        where T : class, ISettings => (T)(object)_villages;

    public Task<T> GetSettingsAsync<T>()
        where T : class, ISettings => Task.FromResult(GetSettings<T>());
}

internal sealed class TestVillage : IVillageModel
{
    public event Action<int>? OnLevelUpdateEvent
    {
        add { }
        remove { }
    }

    public ReadOnlyReactiveProperty<bool> ShowedCongrats { get; } = new ReactiveProperty<bool>();

    public int Level { get; set; }

    public string Skin => "Default";

    public void SetShowedCongrats(bool value) => throw new NotSupportedException();
}
