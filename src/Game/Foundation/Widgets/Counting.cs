using HoardQuest.Engine.Motion;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>Sums that run up or down before the player's eyes.</summary>
public static class Counting
{
    /// <summary>How long a counter runs.</summary>
    public const float Time = 0.6f;

    /// <summary>Counts from one sum to the other, and ends exactly on the last.</summary>
    public static Tween Count(this Motions motions, long from, long to, Action<long> show, float seconds = Time) =>
        motions.To(0, 1, seconds, share => show(from + (long)((to - from) * (double)share)));
}
