using System.Diagnostics;
using System.Globalization;
using HoardQuest.Game.Tests.Village;

namespace HoardQuest.Benchmarks.Village;

/// <summary>
/// A player who spins, builds, attacks, raids and repairs thousands of times, first on a good connection and then on a bad one.
/// </summary>
internal static class LongLife
{
    public static void Measure(int rounds, int seed)
    {
        foreach (bool hasTrouble in (bool[])[false, true])
        {
            long start = Stopwatch.GetTimestamp();
            var villager = Villager.Play(rounds, hasTrouble, seed);
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"{rounds} rounds{(hasTrouble ? ", every tenth answer lost or late" : "")}: "
                + $"{Stopwatch.GetElapsedTime(start).TotalSeconds:F0} s, {villager.Built} steps built, "
                + $"{villager.Repaired} buildings repaired, game and server always agree"));
        }
    }
}
