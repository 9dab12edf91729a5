/*
 * Measures spins over HTTP against a server in this process, and checks that their results add up.
 * Measure starts the server on a temporary folder with a HurryingClock, times the first sign-in,
 * then runs MeasureOne with the clock standing and MeasureMany with it hurrying. MeasureOne sets a
 * spin beside a bare write to a store of its own; MeasureMany lets 50 players spin at once and
 * then checks coins and shares. A failed check throws, which ends the benchmark.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using HoardQuest.Backend;
using HoardQuest.Backend.Storage;
using HoardQuest.Backend.Tests.Load;
using Microsoft.Extensions.Logging.Abstractions;

namespace HoardQuest.Benchmarks.Server;

/// <summary>
/// Players who do nothing but spin: the time that one waits, the spins in a second, and whether sums and shares are right.
/// </summary>
internal static class Spins
{
    private const int Players = 50;

    // Until then the runtime recompiles hot methods.
    private const int WarmUp = 20_000;
    private const int Sample = 10_000;

    /// <summary>The bonus outcome wins nothing in the first village, so it counts as "Nothing".</summary>
    private const string Useless = "bonusWeight";

    public static async Task Measure(int count)
    {
        string folder = Directory.CreateTempSubdirectory("hoardquest-spins-").FullName;
        try
        {
            HurryingClock clock = new();
            // The long lifetime keeps sign-ins valid although the clock races: at ten minutes a
            // reading, 36,500 days last for 5,256,000 readings.
            await using var server = await GameServer.Start(new ServerOptions
            {
                DataFolder = Path.Combine(folder, "server"),
                TimeProvider = clock,
                TokenLifetime = TimeSpan.FromDays(36_500),
            });
            using HttpClient client = new() { BaseAddress = server.Address };
            // An anonymous request first, so that the time below doesn't include the first contact
            // with the server.
            await client.GetStringAsync("anon/serverRoute/1");
            long start = Stopwatch.GetTimestamp();
            var player = await Spinner.Join(client);
            Write($"first sign-in and game model of a server: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:F0} ms");
            // One player alone is measured with time at rest, so energy can run out and MeasureOne
            // has to leap. Many players need the hurrying clock again, as their loop treats a
            // refused spin as an error.
            clock.IsStanding = true;
            await MeasureOne(player, clock, Path.Combine(folder, "bare"));
            clock.IsStanding = false;
            await MeasureMany(client, count);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Compares the time that a spin takes with the time for only writing what it stores: balances, player and answer.</summary>
    private static async Task MeasureOne(Spinner player, HurryingClock clock, string folder)
    {
        using DocumentStore bare = new(await new DatabaseFile(folder, TimeProvider.System, NullLogger.Instance).Open());
        double[] spins = new double[Sample];
        double[] writes = new double[Sample];
        // Negative numbers are the warm-up. Math.Max sends their times to index 0, where the first
        // real sample, i = 0, overwrites them.
        for (int i = -WarmUp; i < Sample; i++)
        {
            long start = Stopwatch.GetTimestamp();
            bool hasSpun = await player.Spin();
            spins[Math.Max(i, 0)] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (!hasSpun)
            {
                // The first spin after this leap also books what has come in since, so it isn't measured.
                clock.Leap(TimeSpan.FromDays(1));
                // Throws if a whole day has brought no energy, so the loop can't go on with
                // refused spins.
                await Spin(player, 1);
            }

            // The clock starts anew, so neither the spin nor the leap counts as part of the write.
            start = Stopwatch.GetTimestamp();
            bare.Run(documents => WriteLikeASpin(documents, i));
            writes[Math.Max(i, 0)] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        Array.Sort(spins);
        Array.Sort(writes);
        (double spin, double write) = (spins[Sample / 2], writes[Sample / 2]);
        // In the sorted 10,000 samples, the median is at index 5,000 and the 99th percentile at
        // 9,900.
        Write($"one player: median {spin:F3} ms, 99th percentile {spins[Sample * 99 / 100]:F2} ms; {spin / write:F1} times a bare write of {write:F3} ms");
    }

    /// <summary>
    /// Two documents are overwritten each time and the third gets a new path, so the store grows by
    /// one answer with every call.
    /// </summary>
    private static int WriteLikeASpin(DocumentSet documents, int number)
    {
        documents.Set("users/bare", new Bare(number, new string('.', 100)));
        documents.Set("players/bare", new Bare(number, new string('.', 1200)));
        documents.Set($"answers/bare/{number}", new Bare(number, new string('.', 400)));
        return number;
    }

    private static async Task MeasureMany(HttpClient client, int count)
    {
        var players = await Task.WhenAll(Enumerable.Range(0, Players).Select(_ => Spinner.Join(client)));
        long start = Stopwatch.GetTimestamp();
        // Integer division: 50,000 spins make 1,000 for each of the 50 players, who all play at
        // the same time.
        await Task.WhenAll(players.Select(player => Spin(player, count / Players)));
        Write($"{Players} players: {count / Stopwatch.GetElapsedTime(start).TotalSeconds:F0} spins a second");

        foreach (var player in players)
        {
            await player.CheckCoins();
        }

        long spins = players.Sum(player => player.Spins);
        Write($"the coins of {players.Length} players are the sum of what {spins} spins have paid");
        CheckShares(players, spins);
    }

    // Chance stays within five standard deviations; with a wrong weight, the share soon leaves them.
    private static void CheckShares(Spinner[] players, long spins)
    {
        // Gathers the counts of all players by outcome. A lookup gives an empty sequence for an
        // unknown key, so an outcome that never came up has a share of 0.
        var outcomes = players.SelectMany(player => player.Outcomes).ToLookup(pair => pair.Key, pair => pair.Value);
        foreach ((string outcome, int weight) in ReadWeights())
        {
            double expected = weight / 1000.0;
            double share = (double)outcomes[outcome].Sum() / spins;
            Write($"  {outcome,-12} {share * 1000,7:F2} of 1000, by its weight {weight}");
            // The deviation of a share is the root of p(1 - p) / n. With a weight of 100 and
            // 50,000 spins it is about 0.00134, so shares from 93.3 to 106.7 of 1000 pass.
            if (Math.Abs(share - expected) > 5 * Math.Sqrt(expected * (1 - expected) / spins))
            {
                throw new InvalidOperationException($"{outcome} is too far from its weight.");
            }
        }
    }

    private static Dictionary<string, int> ReadWeights()
    {
        using var slot = JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "tuning", "slot.json")));
        var weights = slot.RootElement.EnumerateObject()
            .Where(member => member.Name.EndsWith("Weight", StringComparison.Ordinal) && member.Name is not ("nothingWeight" or Useless))
            .ToDictionary(member => OutcomeOf(member.Name), member => member.Value.GetInt32());
        // Weights are parts of 1000, and "Nothing" gets what the listed ones leave, including the
        // bonus that was left out above: 300 and 200 would leave 500.
        weights["Nothing"] = 1000 - weights.Values.Sum();
        return weights;
    }

    /// <summary>
    /// Turns a member of the tuning file into the name that players count outcomes by: the ending
    /// goes and the first letter becomes a capital. Only "doubleCoin" needs a case of its own, for
    /// its plural.
    /// </summary>
    private static string OutcomeOf(string weight) => weight[..^"Weight".Length] switch
    {
        "doubleCoin" => "DoubleCoins",
        var name => char.ToUpperInvariant(name[0]) + name[1..],
    };

    private static async Task Spin(Spinner player, int count)
    {
        for (int i = 0; i < count; i++)
        {
            if (!await player.Spin())
            {
                throw new InvalidOperationException("Somebody ran out of energy.");
            }
        }
    }

    /// <summary>
    /// Takes the unformatted string, so that numbers are written the same way whatever the culture
    /// of the machine.
    /// </summary>
    private static void Write(FormattableString line) => Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));

    /// <summary>
    /// Goes on by ten minutes each time it is read, so that no player runs out of energy. While <see cref="IsStanding"/>, only
    /// <see cref="Leap"/> moves it.
    /// </summary>
    private sealed class HurryingClock : TimeProvider
    {
        private static readonly TimeSpan Step = TimeSpan.FromMinutes(10);

        /// <summary>
        /// Ticks since the start of this clock. The server may read the time on several threads at
        /// once, so it is changed only through Interlocked.
        /// </summary>
        private long _passed;

        public bool IsStanding { get; set; }

        public void Leap(TimeSpan time) => Interlocked.Add(ref _passed, time.Ticks);

        /// <summary>
        /// Add returns the new sum, so each hurrying reading gets a time of its own: the first is
        /// ten minutes past the start of 2020, the second twenty.
        /// </summary>
        public override DateTimeOffset GetUtcNow() =>
            DateTimeOffset.UnixEpoch.AddYears(50)
                .AddTicks(IsStanding ? Interlocked.Read(ref _passed) : Interlocked.Add(ref _passed, Step.Ticks));
    }

    private sealed record Bare(int Number, string Text);
}
