/*
 * Plays the same number of spins twice, without trouble and then with it, and prints for each run
 * how long it took and how often each outcome came up, the most frequent first.
 */
using System.Diagnostics;
using System.Globalization;
using HoardQuest.Game.Tests.Slot;

namespace HoardQuest.Benchmarks.Slot;

/// <summary>A player who spins thousands of times, first on a good connection and then on a bad one.</summary>
internal static class BotPlayer
{
    public static void Measure(int spins)
    {
        foreach (bool hasTrouble in (bool[])[false, true])
        {
            long start = Stopwatch.GetTimestamp();
            var outcomes = SpinBot.Play(spins, hasTrouble);
            var time = Stopwatch.GetElapsedTime(start);
            Write($"{spins} spins{(hasTrouble ? ", every tenth answer lost or late" : "")}: {time.TotalSeconds:F0} s, always the balances of the server");
            foreach ((string outcome, int count) in outcomes.OrderByDescending(static outcome => outcome.Value))
            {
                // The share is per thousand spins: 40 of 5000 print as 8.0.
                Write($"  {outcome,-12} {1000.0 * count / spins,6:F1} of 1000");
            }
        }
    }

    private static void Write(FormattableString line) => Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));
}
