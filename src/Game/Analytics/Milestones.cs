namespace HoardQuest.Game.Analytics;

/// <summary>The counts that are worth an event of their own.</summary>
public static class Milestones
{
    public static bool Contains(long count) => count is 5 or 10 or 20 or 50;
}
