namespace HoardQuest.Backend.Calls;

/// <summary>Ways to leave something to chance that several rules share.</summary>
internal static class Chance
{
    /// <summary>Draws one of the rows, each as likely as its weight.</summary>
    public static T Draw<T>(this Random random, IReadOnlyCollection<T> rows, Func<T, int> weight)
    {
        int drawn = random.Next(rows.Sum(weight));
        return rows.First(row => (drawn -= weight(row)) < 0);
    }

    /// <summary>Draws whether something with this chance happens.</summary>
    public static bool Succeeds(this Random random, int percent) => random.Next(100) < percent;
}
