using System.Globalization;

namespace HoardQuest.Benchmarks.Engine;

/// <summary>What frames cost the processor once everything is warm, and how many of them allocate anything.</summary>
internal static class FrameTimes
{
    private const int Rows = 20;
    private const int Frames = 60;
    private const int WarmUp = 3000;

    /// <summary>Plays rows of frames and says what one takes.</summary>
    /// <param name="frame">Plays one frame.</param>
    /// <param name="prepare">Runs before each row, and isn't measured itself.</param>
    public static string Measure(Action frame, Action? prepare = null)
    {
        // Meanwhile pictures load, and the runtime recompiles hot methods.
        for (int i = 0; i < WarmUp; i++)
        {
            if (i % Frames == 0)
            {
                prepare?.Invoke();
            }

            frame();
        }

        List<double> times = [];
        int allocating = 0;
        for (int row = 0; row < Rows; row++)
        {
            prepare?.Invoke();
            double start = Rounds.ProcessorTime();
            for (int i = 0; i < Frames; i++)
            {
                long before = GC.GetAllocatedBytesForCurrentThread();
                frame();
                allocating += GC.GetAllocatedBytesForCurrentThread() > before ? 1 : 0;
            }

            times.Add((Rounds.ProcessorTime() - start) / Frames);
        }

        times.Sort();
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{times[Rows / 2]:F2} ms of the processor a frame, at most {times[^1]:F2} ms; {allocating} of {Rows * Frames} frames allocated anything");
    }
}
