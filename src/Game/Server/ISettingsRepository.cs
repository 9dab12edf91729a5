using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Game.Server;

/// <summary>The settings that the server gives the game, such as the amounts that it plays with.</summary>
public interface ISettingsRepository
{
    /// <summary>Settings that were read before; asking too early is an error, since nothing here waits.</summary>
    T GetSettings<T>()
        where T : class, ISettings;

    Task<T> GetSettingsAsync<T>()
        where T : class, ISettings;

    /// <summary>
    /// Hands on the settings as they are now, and again whenever they change while the game runs, until the result is disposed. This
    /// default is for settings that never change.
    /// </summary>
    async Task<IDisposable> Follow<T>(Action<T> changed)
        where T : class, ISettings
    {
        changed(await GetSettingsAsync<T>());
        return Disposable.Empty;
    }
}
