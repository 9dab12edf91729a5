using System.Diagnostics.CodeAnalysis;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Game.Content;

/// <summary>Knows where each atlas is.</summary>
public interface IAddressableAtlases
{
    /// <summary>Registers where an atlas is. Registering it again changes nothing.</summary>
    void AddSpriteAtlasAsset(string name, AssetReference atlasAsset);

    bool IsRegistered(string spriteAtlasName);

    /// <summary>Looks up an atlas that should be known, and reports it if it isn't.</summary>
    bool TryGetAssetReferenceForSpriteAtlas(string requiredSpriteAtlas, [NotNullWhen(true)] out AssetReference? reference);

    /// <summary>Loads an atlas as soon as somebody has said where it is, and hands it over; null if it can't be loaded.</summary>
    Task RequestAtlas(string atlasName, Action<SpriteAtlas?> callback);
}

public sealed class AddressableAtlases(
    TutorialSettings tutorialSettings, IRESTService restService, AddressablesExt addressables, GameLoop loop, Log log)
    : IAddressableAtlases, IDisposable
{
    private const int WaitsBeforeWarning = 31;

    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    private readonly Dictionary<string, AssetReference> _spriteAtlasesRefs = [];
    private readonly CancellationTokenSource _cancellationTokenSource = new();

    public void AddSpriteAtlasAsset(string name, AssetReference atlasAsset)
    {
        if (_spriteAtlasesRefs.TryAdd(name, atlasAsset))
        {
            log.Info($"[AddressableAtlases]: Added addressable atlas asset: {name}.");
        }
    }

    public bool IsRegistered(string spriteAtlasName) => _spriteAtlasesRefs.ContainsKey(spriteAtlasName);

    public bool TryGetAssetReferenceForSpriteAtlas(string requiredSpriteAtlas, [NotNullWhen(true)] out AssetReference? reference)
    {
        if (_spriteAtlasesRefs.TryGetValue(requiredSpriteAtlas, out reference))
        {
            return true;
        }

        var problem = new MissingAddressablesSpriteAtlasException(restService.UserId.CurrentValue, this, requiredSpriteAtlas);
        log.Error(problem, problem.Message);
        return false;
    }

    public async Task RequestAtlas(string atlasName, Action<SpriteAtlas?> callback)
    {
        if (await Find(atlasName, _cancellationTokenSource.Token) is { } reference)
        {
            callback(await addressables.LoadAssetAsyncExt(reference));
        }
    }

    /// <summary>Ends the wait for atlases that nobody has registered.</summary>
    public void Dispose() => _cancellationTokenSource.Cancel();

    private async Task<AssetReference?> Find(string atlasName, CancellationToken end)
    {
        for (int waits = 0; !end.IsCancellationRequested; waits++)
        {
            if (_spriteAtlasesRefs.TryGetValue(atlasName, out var reference))
            {
                return reference;
            }

            // The tutorial may begin before its atlases are registered.
            if (atlasName.Contains("Tutorial", StringComparison.Ordinal))
            {
                return tutorialSettings.AtlasAssets.First(atlas => atlas.Name.Contains(atlasName, StringComparison.Ordinal)).Reference;
            }

            if (waits > 0 && waits % WaitsBeforeWarning == 0)
            {
                log.Warning($"[AddressableAtlases]: Requested sprite atlas: {atlasName} has been NOT found!");
            }

            await Task.Delay(Pause, loop.RealTime, end)
                .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        }

        return null;
    }
}
