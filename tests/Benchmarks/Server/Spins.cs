using System.Diagnostics;
using System.Globalization;
using System.Net.Http.Json;
using System.Text.Json.Nodes;
using HoardQuest.Backend;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Benchmarks.Server;

/// <summary>Players who do nothing but spin: the time that one waits, the spins in a second, and whether the sums are right.</summary>
internal static class Spins
{
    private const int Players = 50;
    private const int WarmUp = 2000;
    private const int Sample = 10_000;

    public static async Task Measure(int count)
    {
        string folder = Directory.CreateTempSubdirectory("hoardquest-spins-").FullName;
        try
        {
            await using GameServer server = await GameServer.Start(new ServerOptions
            {
                DataFolder = folder,
                TimeProvider = new HurryingClock(),
                TokenLifetime = TimeSpan.FromDays(36_500),
            });
            using HttpClient client = new() { BaseAddress = server.Address };
            await client.GetStringAsync("anon/serverRoute/1");
            long start = Stopwatch.GetTimestamp();
            Spinner player = await Spinner.Join(client);
            Write($"first sign-in and game model of a server: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:F0} ms");
            await MeasureOne(player);
            await MeasureMany(client, count);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static async Task MeasureOne(Spinner player)
    {
        await player.Spin(WarmUp);
        double[] waits = new double[Sample];
        for (int i = 0; i < Sample; i++)
        {
            long start = Stopwatch.GetTimestamp();
            await player.Spin(1);
            waits[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        Array.Sort(waits);
        Write($"one player: median {waits[Sample / 2]:F2} ms, 99th percentile {waits[Sample * 99 / 100]:F2} ms");
    }

    private static async Task MeasureMany(HttpClient client, int count)
    {
        Spinner[] players = await Task.WhenAll(Enumerable.Range(0, Players).Select(_ => Spinner.Join(client)));
        long start = Stopwatch.GetTimestamp();
        await Task.WhenAll(players.Select(player => player.Spin(count / Players)));
        Write($"{Players} players: {count / Stopwatch.GetElapsedTime(start).TotalSeconds:F0} spins a second");

        foreach (Spinner player in players)
        {
            await player.CheckCoins();
        }

        int spins = players.Sum(player => player.Outcomes.Values.Sum());
        Write($"coins of {players.Length} players are the sum of what {spins} spins have paid");
        foreach ((string outcome, int times) in players.SelectMany(player => player.Outcomes)
            .GroupBy(outcome => outcome.Key, outcome => outcome.Value)
            .Select(group => (group.Key, group.Sum()))
            .OrderByDescending(outcome => outcome.Item2))
        {
            Write($"  {outcome,-24} {1000.0 * times / count,7:F1} of 1000");
        }
    }

    private static void Write(FormattableString line) => Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));

    /// <summary>Goes on by ten minutes each time somebody looks, so that nobody runs out of energy.</summary>
    private sealed class HurryingClock : TimeProvider
    {
        private long _looks;

        public override DateTimeOffset GetUtcNow() =>
            DateTimeOffset.UnixEpoch.AddYears(50).AddMinutes(10 * Interlocked.Increment(ref _looks));
    }

    private sealed class Spinner(HttpClient client, string uid, string token)
    {
        private long _coins;
        private int _spins;

        /// <summary>How often each three symbols came, in alphabetic order.</summary>
        public Dictionary<string, int> Outcomes { get; } = [];

        public static async Task<Spinner> Join(HttpClient client)
        {
            using HttpResponseMessage answer = await client.PostAsJsonAsync(
                "accounts/signIn",
                new { providerId = "apple.com", credential = Guid.NewGuid().ToString() });
            JsonNode user = (await answer.Content.ReadFromJsonAsync<JsonNode>())!;
            Spinner player = new(client, (string)user["uid"]!, (string)user["idToken"]!);
            await player.Send(HttpMethod.Get, "guest/gameModel");
            player._coins = await player.ReadCoins();
            return player;
        }

        public async Task Spin(int count)
        {
            for (int i = 0; i < count; i++)
            {
                SlotMachineTurnRequest request = new() { multiplier = 1 };
                string json = await Send(HttpMethod.Post, request.Address, ProtocolJson.Write(request));
                SlotMachineTurnParameters turn = ProtocolJson.Read<SlotMachineTurnResponse>(json)!.slotMachineTurn;
                if (turn.outOfEnergy || turn.numSpins == 0)
                {
                    throw new InvalidOperationException($"This is no spin: {json}");
                }

                _coins += turn.coins;
                bool isThree = turn.leftTarget == turn.middleTarget && turn.middleTarget == turn.rightTarget;
                string outcome = isThree ? $"{turn.leftTarget}" : "no three";
                Outcomes[outcome] = Outcomes.GetValueOrDefault(outcome) + 1;
            }
        }

        public async Task CheckCoins()
        {
            if (await ReadCoins() is var coins && coins != _coins)
            {
                throw new InvalidOperationException($"{uid} has {coins} coins instead of {_coins}.");
            }
        }

        private async Task<long> ReadCoins() =>
            (long)JsonNode.Parse(await Send(HttpMethod.Get, $"documents/users/{uid}"))!["data"]!["coins"]!;

        private async Task<string> Send(HttpMethod method, string address, string? body = null)
        {
            using HttpRequestMessage request = new(method, address);
            request.Headers.TryAddWithoutValidation("Authorization", token);
            request.Headers.Add("Request-Id", $"{_spins++}");
            request.Content = body is null ? null : new StringContent(body);
            using HttpResponseMessage response = await client.SendAsync(request);
            response.EnsureSuccessStatusCode();
            return await response.Content.ReadAsStringAsync();
        }
    }
}
