/*
 * Measures how long 50 simultaneous sign-ins and 50 simultaneous requests for the standing take,
 * once on an empty server and once on one with count players. For each size, Fill writes the
 * players straight into the storage, then a server starts on that folder and clients ask it over
 * HTTP. Filling must end before the server starts, since both open the same data.
 */
using System.Diagnostics;
using System.Globalization;
using HoardQuest.Backend;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Storage;
using HoardQuest.Backend.Tests.Load;
using Microsoft.Extensions.Logging.Abstractions;

namespace HoardQuest.Benchmarks.Server;

/// <summary>How long newcomers, and players who open the hall of fame, wait on a server that many have played on.</summary>
internal static class ManyPlayers
{
    private const int AtOnce = 50;
    /// <summary>
    /// Players written in one Run of the store: 100,000 players take 100 runs, and 2,500 take
    /// three, the last with 500.
    /// </summary>
    private const int Together = 1000;

    public static async Task Measure(int count)
    {
        string folder = Directory.CreateTempSubdirectory("hoardquest-many-").FullName;
        try
        {
            // The empty server comes first, as the base to compare the full one with.
            foreach (int players in (int[])[0, count])
            {
                string data = Path.Combine(folder, $"{players}");
                await Fill(data, players);
                await using var server = await GameServer.Start(new ServerOptions { DataFolder = data });
                using HttpClient client = new() { BaseAddress = server.Address };
                // One sign-in that isn't timed, so that the costs of a first request don't fall on
                // the newcomers.
                await Spinner.Join(client);
                (var joined, double join) = await Time(() => Task.WhenAll(Enumerable.Range(0, AtOnce).Select(_ => Spinner.Join(client))));
                (_, double standing) = await Time(() => Task.WhenAll(joined.Select(static player => player.AskForStanding())));
                Console.WriteLine(string.Create(
                    CultureInfo.InvariantCulture,
                    $"{players,7} players: {AtOnce} newcomers at once wait {join:F0} ms, {AtOnce} for the hall of fame {standing:F0} ms"));
            }
        }
        finally
        {
            // By now the server has been disposed of at the end of its loop pass, even after an
            // exception, so its files are no longer in use.
            Directory.Delete(folder, recursive: true);
        }
    }

    private static async Task Fill(string folder, int count)
    {
        using DocumentStore store = new(await new DatabaseFile(folder, TimeProvider.System, NullLogger.Instance).Open());
        foreach (int[] numbers in Enumerable.Range(0, count).Chunk(Together))
        {
            store.Run(documents =>
            {
                foreach (int number in numbers)
                {
                    // Ratings rise with the number, so no two players tie, and villages go round
                    // from 0 to 8.
                    PlayerState player = new() { Name = $"Guest{number}", Rating = number, Village = VillageState.Empty(number % 9) };
                    documents.Set(Player.StatePath($"player{number}"), player);
                }

                return numbers.Length;
            });
        }
    }

    /// <summary>
    /// Takes a function rather than a task, so that the clock starts before the requests do.
    /// </summary>
    private static async Task<(T Result, double Milliseconds)> Time<T>(Func<Task<T>> work)
    {
        long start = Stopwatch.GetTimestamp();
        var result = await work();
        return (result, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
    }
}
