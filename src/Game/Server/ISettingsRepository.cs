namespace HoardQuest.Game.Server;

/// <summary>The amounts that the server plays with, as far as the game shows them. Each document is read once.</summary>
public interface ISettingsRepository
{
    /// <summary>Settings that were read before; asking too early is an error, since nothing here waits.</summary>
    T GetSettings<T>()
        where T : class;

    Task<T?> GetSettingsAsync<T>()
        where T : class;
}
