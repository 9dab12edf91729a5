using System.Net.Http.Json;
using System.Text.Json.Nodes;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Tests.Load;

/// <summary>
/// A player who only spins, and adds up what the server reports. A spin whose answer is lost is sent again, as the game does.
/// </summary>
internal sealed class Spinner
{
    private readonly string _uid;
    private readonly string _token;
    private HttpClient _client;
    private long _coins;

    private Spinner(HttpClient client, string uid, string token) => (_client, _uid, _token) = (client, uid, token);

    /// <summary>The spins that were answered.</summary>
    public long Spins { get; private set; }

    /// <summary>How often each outcome came.</summary>
    public Dictionary<string, int> Outcomes { get; } = [];

    public static async Task<Spinner> Join(HttpClient client)
    {
        string device = Guid.NewGuid().ToString();
        object login = new { email = $"{device}@guest.test", password = device };
        using var answer = await client.PostAsJsonAsync("accounts/create", login);
        var user = (await answer.Content.ReadFromJsonAsync<JsonNode>())!;
        Spinner player = new(client, (string)user["uid"]!, (string)user["idToken"]!);
        await player.Send(HttpMethod.Get, new GameModelMainRequest().Address);
        player._coins = await player.ReadCoins();
        return player;
    }

    /// <summary>Spins once.</summary>
    /// <returns>Whether there was energy for it.</returns>
    public async Task<bool> Spin()
    {
        SlotMachineTurnRequest request = new() { multiplier = 1 };
        string json = await Send(HttpMethod.Post, request.Address, ProtocolJson.Write(request), $"{Spins + 1}");
        var turn = ProtocolJson.Read<SlotMachineTurnResponse>(json)!.slotMachineTurn;
        if (turn.outOfEnergy)
        {
            return false;
        }

        Expect(++Spins, turn.numSpins, "spins");
        _coins += turn.coins;
        string outcome = Symbols.Read(turn)?.ToString() ?? "Nothing";
        Outcomes[outcome] = Outcomes.GetValueOrDefault(outcome) + 1;
        return true;
    }

    /// <summary>Looks into the hall of fame.</summary>
    public Task<string> AskForStanding() => Send(HttpMethod.Get, new TournamentPlayersRequest().Address);

    /// <summary>Goes on with a server that has started again: nothing may be missing, and nothing booked twice.</summary>
    public async Task Return(HttpClient client)
    {
        _client = client;
        await Spin();
        await CheckCoins();
    }

    public async Task CheckCoins() => Expect(_coins, await ReadCoins(), "coins");

    private void Expect(long expected, long actual, string what)
    {
        if (expected != actual)
        {
            throw new InvalidOperationException($"{_uid} has {actual} {what} instead of {expected}.");
        }
    }

    private async Task<long> ReadCoins() =>
        (long)JsonNode.Parse(await Send(HttpMethod.Get, $"documents/users/{_uid}"))!["data"]!["coins"]!;

    private async Task<string> Send(HttpMethod method, string address, string? body = null, string? id = null)
    {
        using HttpRequestMessage request = new(method, address);
        request.Headers.TryAddWithoutValidation("Authorization", _token);
        if (id is not null)
        {
            request.Headers.Add("Request-Id", id);
        }

        request.Content = body is null ? null : new StringContent(body);
        using var response = await _client.SendAsync(request);
        response.EnsureSuccessStatusCode();
        return await response.Content.ReadAsStringAsync();
    }
}
