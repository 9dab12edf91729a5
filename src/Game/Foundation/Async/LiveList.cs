using System.Collections;
using HoardQuest.Engine.Loop;
using R3;

namespace HoardQuest.Game.Foundation.Async;

/// <summary>A list that reports each item that is added or removed.</summary>
public interface ILiveList<T> : IReadOnlyList<T>
{
    Observable<T> Added { get; }

    Observable<T> Removed { get; }
}

public sealed class LiveList<T> : ILiveList<T>, IDisposable
{
    private readonly Subject<T> _added = new();
    private readonly Subject<T> _removed = new();
    private readonly List<T> _items = [];

    public Observable<T> Added => _added;

    public Observable<T> Removed => _removed;

    public int Count => _items.Count;

    public T this[int index] => _items[index];

    public void Add(T item)
    {
        _items.Add(item);
        _added.OnNext(item);
    }

    public void Remove(T item)
    {
        if (_items.Remove(item))
        {
            _removed.OnNext(item);
        }
    }

    /// <summary>Takes out all that the condition holds for, one by one.</summary>
    public void RemoveAll(Predicate<T> condition)
    {
        foreach (var item in _items.FindAll(condition))
        {
            Remove(item);
        }
    }

    public IEnumerator<T> GetEnumerator() => _items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void Dispose()
    {
        _added.Dispose();
        _removed.Dispose();
    }
}

public static class LiveListExtensions
{
    /// <summary>Calls <c>added</c> for each item that is in the list now or added later, and <c>removed</c> for each removed one.</summary>
    public static IDisposable Follow<T>(this ILiveList<T> list, Action<T> added, Action<T>? removed = null)
    {
        var subscription = Disposable.Combine(
            list.Added.Subscribe(added), removed is null ? Disposable.Empty : list.Removed.Subscribe(removed));
        foreach (var item in list.ToArray())
        {
            added(item);
        }

        return subscription;
    }

    /// <summary>The first item that fits, now or later; null if none comes in time.</summary>
    public static async Task<T?> Await<T>(this ILiveList<T> list, Func<T, bool> fits, TimeSpan longestWait)
        where T : class
    {
        await Task.WhenAny(list.Added.Prepend(list).Until(fits), Task.Delay(longestWait, GameLoop.Current.RealTime));
        return list.FirstOrDefault(fits);
    }
}
