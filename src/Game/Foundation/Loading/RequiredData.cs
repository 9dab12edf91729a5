namespace HoardQuest.Game.Foundation.Loading;

/// <summary>What the loaders of one run hand on to each other, one object of each kind.</summary>
public sealed class RequiredData
{
    private readonly Dictionary<Type, object> _entries = [];

    /// <summary>To be called last in a loader: one that fails runs again, and a second object of the same kind throws.</summary>
    public void Add<T>(T entry)
        where T : notnull => _entries.Add(typeof(T), entry);

    public T Get<T>() =>
        _entries.TryGetValue(typeof(T), out object? entry)
            ? (T)entry
            : throw new InvalidOperationException($"{typeof(T).Name} is needed before it was loaded.");

    public void Clear() => _entries.Clear();
}
