/*
 * Reads settings documents from Firestore and keeps one task for each settings type.
 * GetSettingsAsync starts a read or joins the one that is stored, while GetSettings never waits
 * and so needs a read that has already succeeded. Follow goes straight to Firestore: what it
 * reports doesn't change what the other two return.
 */
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Server;

/// <summary>Keeps the settings documents that it has read. Callers that ask while one is being read wait for the same result.</summary>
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
            // Stored before it is awaited, so that a caller who comes during the read finds it.
            // Failures inside FetchSettings end up in the task and surface at the await below.
            _cachedSettings[typeof(T)] = reading = FetchSettings<T>();
        }

        try
        {
            return (T)await reading;
        }
        catch
        {
            // The next caller reads the document again. If one already does, that reading stays, so that all others share it.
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
        // A missing document counts as a failure and not as an empty result, so GetSettingsAsync
        // drops it and a later call can look again.
        if (await firestoreProvider.DefaultInstance.Get<T>(path) is { } settings)
        {
            return settings;
        }

        string message = $"Failed to get {path}. Seems like it doesn't exist.";
        log.Error(message);
        throw new SettingsRepositoryException(message);
    }

    /// <summary>
    /// The name is a static member of the settings type, so no instance is needed. Version 7 and
    /// the name "shop" give "servers/7/settings/shop".
    /// </summary>
    private string PathOf<T>()
        where T : ISettings => $"servers/{projectBuildSettings.ServerVersion}/settings/{T.Name}";
}

public sealed class SettingsRepositoryException(string message) : Exception(message);
