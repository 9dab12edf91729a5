using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Server;

/// <summary>Reads each settings document once. Who asks while it is on its way waits for the same reading.</summary>
public sealed class SettingsRepository(IFirestoreProvider firestoreProvider, ProjectBuildSettings projectBuildSettings, Log log) : ISettingsRepository
{
    private static readonly Dictionary<Type, string> SettingsPath = new()
    {
        [typeof(InitialSettings)] = "init",
        [typeof(OneSignalSettings)] = "oneSignalSettings",
        [typeof(SlotMachineSettings)] = "slot",
        [typeof(CollectionsSettings)] = "collections",
        [typeof(VillageSettings)] = "village",
        [typeof(MechanicsUnlockSettings)] = "mechanicsUnlockSettings",
        [typeof(DynamicIapSettings)] = "dynamicIapSettings",
        [typeof(WheelSettings)] = "wheel",
        [typeof(CampaignSettings)] = "campaign",
        [typeof(AdsSettings)] = "adsSettings",
    };

    private readonly Dictionary<Type, Task<object>> _cachedSettings = [];

    public T GetSettings<T>()
        where T : class =>
        _cachedSettings.TryGetValue(typeof(T), out var reading) && reading.IsCompletedSuccessfully
            ? (T)reading.GetAwaiter().GetResult()
            : throw new SettingsRepositoryException($"{typeof(T)} is asked for before it has been read.");

    public async Task<T?> GetSettingsAsync<T>()
        where T : class
    {
        if (!SettingsPath.TryGetValue(typeof(T), out string? path))
        {
            log.Error($"SettingsPath doesn't contains key - {typeof(T)}");
            return null;
        }

        if (!_cachedSettings.TryGetValue(typeof(T), out var reading))
        {
            _cachedSettings[typeof(T)] = reading = FetchSettings<T>(path);
        }

        try
        {
            return (T)await reading;
        }
        catch
        {
            // Whoever asks next reads it again, and all who waited for this one share that reading too.
            if (_cachedSettings.GetValueOrDefault(typeof(T)) == reading)
            {
                _cachedSettings.Remove(typeof(T));
            }

            throw;
        }
    }

    private async Task<object> FetchSettings<T>(string settingsPath)
        where T : class
    {
        string path = $"servers/{projectBuildSettings.ServerVersion}/settings/{settingsPath}";
        if (await firestoreProvider.DefaultInstance.Get<T>(path) is { } settings)
        {
            return settings;
        }

        string message = $"Failed to get {path}. Seems like it doesn't exist.";
        log.Error(message);
        throw new SettingsRepositoryException(message);
    }
}

public sealed class SettingsRepositoryException(string message) : Exception(message);
