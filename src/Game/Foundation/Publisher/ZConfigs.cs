namespace HoardQuest.Game.Foundation.Publisher;

/// <summary>Settings of one of the publisher's services, such as its store.</summary>
public abstract class AbstractConfig
{
    public string ConfigId => GetType().Name;
}

/// <summary>Keeps the settings of the publisher's services, one of each kind.</summary>
public sealed class ZConfigs
{
    private readonly Dictionary<string, AbstractConfig> _configs = [];

    /// <summary>Takes the place of earlier settings of the same kind.</summary>
    public void Add(AbstractConfig config) => _configs[config.ConfigId] = config;

    /// <summary>The settings of this kind; null if there are none.</summary>
    public T? GetConfig<T>()
        where T : AbstractConfig => _configs.GetValueOrDefault(typeof(T).Name) as T;
}
