using System.Diagnostics;
using System.Runtime.InteropServices;

namespace HoardQuest.Benchmarks.Engine;

/// <summary>Measures two ways to make a frame in turns, so that a busy machine slows both.</summary>
internal static class Rounds
{
    private const int Count = 15;
    private const int Frames = 200;
    private const int ThreadClock = 3;

    /// <summary>
    /// Plays both in turns. Returns the median of the milliseconds that a frame of each takes, of their ratio, and of their difference.
    /// </summary>
    public static (double First, double Second, double Ratio, double Difference) Compare(Action first, Action second)
    {
        // Meanwhile the runtime recompiles hot methods in the background.
        for (int i = 0; i < 3; i++)
        {
            Time(first);
            Time(second);
            Thread.Sleep(150);
        }

        var rounds = Enumerable.Range(0, Count).Select(_ => (First: Time(first), Second: Time(second))).ToArray();
        return (
            Median(rounds.Select(round => round.First)),
            Median(rounds.Select(round => round.Second)),
            Median(rounds.Select(round => round.First / round.Second)),
            Median(rounds.Select(round => round.First - round.Second)));
    }

    /// <summary>The bytes that many frames allocate together.</summary>
    public static long Allocated(Action frame)
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < Frames * Count; i++)
        {
            frame();
        }

        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>
    /// Milliseconds of the calling thread. Without a graphics card other threads paint the pixels, and would blur the comparison.
    /// </summary>
    public static double ProcessorTime() => OperatingSystem.IsLinux() && ReadClock(ThreadClock, out var time) == 0
        ? (time.Seconds * 1e3) + (time.Nanoseconds / 1e6)
        : Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int ReadClock(int clock, out ClockTime time);

    private static double Median(IEnumerable<double> values) => values.Order().ElementAt(Count / 2);

    private static double Time(Action frame)
    {
        double start = ProcessorTime();
        for (int i = 0; i < Frames; i++)
        {
            frame();
        }

        return (ProcessorTime() - start) / Frames;
    }

    private readonly struct ClockTime
    {
        public readonly nint Seconds;
        public readonly nint Nanoseconds;
    }
}
