namespace HoardQuest.Game.Foundation.Async;

/// <summary>Tells whether two collections hold the same; a missing one equals only another missing one.</summary>
public static class CompareHelper
{
    /// <param name="a">One list.</param>
    /// <param name="b">The other list.</param>
    /// <param name="comparePosition">Whether the order counts; without it, each element must occur equally often.</param>
    public static bool CompareList<T>(IReadOnlyList<T>? a, IReadOnlyList<T>? b, bool comparePosition)
        where T : IEquatable<T>
    {
        if (ReferenceEquals(a, b))
        {
            return true;
        }

        if (a is null || b is null || a.Count != b.Count)
        {
            return false;
        }

        return comparePosition ? a.SequenceEqual(b) : a.Distinct().All(element => Count(a, element) == Count(b, element));
    }

    public static bool CompareDictionary<TKey, TValue>(IReadOnlyDictionary<TKey, TValue>? a, IReadOnlyDictionary<TKey, TValue>? b)
        where TValue : IEquatable<TValue>
    {
        if (ReferenceEquals(a, b))
        {
            return true;
        }

        return a is not null && b is not null && a.Count == b.Count
            && a.All(pair => b.TryGetValue(pair.Key, out var value) && EqualityComparer<TValue>.Default.Equals(value, pair.Value));
    }

    private static int Count<T>(IReadOnlyList<T> list, T element)
        where T : IEquatable<T> => list.Count(other => EqualityComparer<T>.Default.Equals(other, element));
}
