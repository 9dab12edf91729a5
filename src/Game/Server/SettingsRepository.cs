using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Server;

/// <summary>Reads each settings document once. Who asks while it is on its way waits for the same reading.</summary>
public sealed class SettingsRepository(IFirestoreProvider firestoreProvider, ProjectBuildSettings projectBuildSettings, Log log)
    : ISettingsRepository
{
    private readonly Dictionary<Type, Task<object>> _cachedSettings = [];

    public T GetSettings<T>()
        where T : class, ISettings =>
        _cachedSettings.TryGetValue(typeof(T), out var reading) && reading.IsCompletedSuccessfully
            ? (T)reading.GetAwaiter().GetResult()
            : throw new SettingsRepositoryException($"{typeof(T)} is asked for before it has been read.");

    public async Task<T> GetSettingsAsync<T>()
        where T : class, ISettings
    {
        if (!_cachedSettings.TryGetValue(typeof(T), out var reading))
        {
            _cachedSettings[typeof(T)] = reading = FetchSettings<T>();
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

    public Task<IDisposable> Follow<T>(Action<T> changed)
        where T : class, ISettings => firestoreProvider.DefaultInstance.Follow(PathOf<T>(), changed);

    private async Task<object> FetchSettings<T>()
        where T : class, ISettings
    {
        string path = PathOf<T>();
        if (await firestoreProvider.DefaultInstance.Get<T>(path) is { } settings)
        {
            return settings;
        }

        string message = $"Failed to get {path}. Seems like it doesn't exist.";
        log.Error(message);
        throw new SettingsRepositoryException(message);
    }

    private string PathOf<T>()
        where T : ISettings => $"servers/{projectBuildSettings.ServerVersion}/settings/{T.Name}";
}

public sealed class SettingsRepositoryException(string message) : Exception(message);
