namespace HoardQuest.Game.Foundation.Loading;

/// <summary>What the loaders of one run hand on to each other, one object of each kind.</summary>
public sealed class RequiredData
{
    private readonly Dictionary<Type, object> _entries = [];

    /// <summary>Called at the end of a loader's work, so that one that failed can do it again.</summary>
    public void Add<T>(T entry)
        where T : notnull => _entries.Add(typeof(T), entry);

    public T Get<T>() =>
        _entries.TryGetValue(typeof(T), out object? entry)
            ? (T)entry
            : throw new InvalidOperationException($"{typeof(T).Name} is needed before it was loaded.");

    public void Clear() => _entries.Clear();
}
