/*
 * Times a server start, a restart on the same folder, the first password sign-in and 5000 writing
 * calls sent one after another, and prints the figures to the test output. The median of the
 * writing calls is the only figure that can fail the test; the others are just reported.
 */
using System.Diagnostics;

namespace HoardQuest.Backend.Tests;

/// <summary>
/// Measures the server:
/// <c>dotnet run -c Release --project tests/Backend.Tests -- -class "*ServerFigures" -explicit only -showLiveOutput</c>
/// </summary>
public sealed class ServerFigures(ITestOutputHelper output)
{
    private const int Calls = 5000;

    [Fact(Explicit = true)]
    public async Task Start_and_writing_calls_are_fast()
    {
        long start = Stopwatch.GetTimestamp();
        await using var server = await TestServer.Start();
        output.WriteLine($"first start in this process: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:F0} ms");
        start = Stopwatch.GetTimestamp();
        await server.Restart();
        output.WriteLine($"second start: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:F0} ms");

        start = Stopwatch.GetTimestamp();
        await server.Post("accounts/create", new { Email = "a@guest.test", Password = "secret" });
        output.WriteLine($"first sign-in by password: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:F0} ms");

        var player = await server.Join();
        double[] milliseconds = new double[Calls];
        // The 1000 turns with a negative i warm the server up and are not stored. Each i makes its
        // own request id, so no call repeats an earlier one.
        for (int i = -1000; i < Calls; i++)
        {
            start = Stopwatch.GetTimestamp();
            await player.Get("guest/earn/1", $"id-{i}");
            if (i >= 0)
            {
                milliseconds[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
        }

        Array.Sort(milliseconds);
        // After the sort, index 2500 is the median and index 4950 the 99th percentile.
        output.WriteLine($"writing call: median {milliseconds[Calls / 2]:F2} ms, 99th percentile {milliseconds[Calls * 99 / 100]:F2} ms");
        Assert.True(milliseconds[Calls / 2] < 5, "A writing call must not be felt.");
    }
}
