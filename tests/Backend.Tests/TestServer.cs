using System.Net;
using System.Net.Http.Json;
using System.Text.Json.Nodes;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Accounts;
using HoardQuest.Protocol.App;
using Microsoft.Extensions.Time.Testing;

namespace HoardQuest.Backend.Tests;

/// <summary>A game server with a folder and a clock of its own, and a few simple rules to call.</summary>
internal sealed class TestServer : IAsyncDisposable
{
    private GameServer? _server;
    private Action<Player>? _change;

    private readonly TimeSpan _tokenLifetime;

    private TestServer(TimeSpan tokenLifetime) => _tokenLifetime = tokenLifetime;

    public FakeTimeProvider Time { get; } = new(new DateTimeOffset(2026, 5, 4, 12, 0, 0, TimeSpan.Zero));

    public string Folder { get; } = Directory.CreateTempSubdirectory("hoardquest-").FullName;

    public HttpClient Client { get; private set; } = null!;

    public GameServer Server => _server!;

    /// <summary>Holds from the next start.</summary>
    public bool IsForDevelopers { get; set; }

    /// <summary>Holds from the next start.</summary>
    public string Language { get; set; } = "en-us";

    /// <summary>Holds from the next start.</summary>
    public string TuningFolder { get; set; } = new ServerOptions { DataFolder = "" }.TuningFolder;

    public static CancellationToken Cancellation => TestContext.Current.CancellationToken;

    /// <summary>Starts a server on which a player stays signed in for an hour, or longer for tests of longer times.</summary>
    public static async Task<TestServer> Start(TimeSpan? tokenLifetime = null)
    {
        TestServer server = new(tokenLifetime ?? TimeSpan.FromHours(1));
        await server.Open();
        return server;
    }

    public async Task Restart()
    {
        await Close();
        await Open();
    }

    public async Task Open()
    {
        _server = await GameServer.Start(
            new ServerOptions
            {
                DataFolder = Folder,
                TuningFolder = TuningFolder,
                Language = Language,
                TimeProvider = Time,
                Random = new Random(1),
                Build = new BuildFile { ClientVersion = 7 },
                TokenLifetime = _tokenLifetime,
                IsForDevelopers = IsForDevelopers,
            },
            calls =>
            {
                Features.Add(calls);
                PurseRules.Add(calls);
                calls.Play("guest/change", Change);
            });
        Client = new HttpClient { BaseAddress = Server.Address };
    }

    public async Task Close()
    {
        if (_server is null)
        {
            return;
        }

        Client.Dispose();
        await _server.DisposeAsync();
        _server = null;
    }

    /// <summary>Starts a server on which test people can sign in.</summary>
    public static async Task<TestServer> StartForDevelopers(TimeSpan? tokenLifetime = null)
    {
        TestServer server = new(tokenLifetime ?? TimeSpan.FromHours(1)) { IsForDevelopers = true };
        await server.Open();
        return server;
    }

    /// <summary>Signs in somebody who has an account elsewhere.</summary>
    public async Task<TestPlayer> Join(string provider, string person) =>
        Welcome(await Post("accounts/signIn", (await ProviderVisit.Pay(this, provider, person)).Body));

    /// <summary>Signs a new player in, by the device alone.</summary>
    public async Task<TestPlayer> Join()
    {
        string device = Guid.NewGuid().ToString();
        return Welcome(await Post("accounts/create", new { Email = $"{device}@guest.test", Password = device }));
    }

    /// <summary>Signs a new player in, who lives in this village already.</summary>
    public async Task<TestPlayer> Join(int village)
    {
        var player = await Join();
        await Change(player, state => state.State.Village = VillageState.Empty(village));
        return player;
    }

    public async Task<string> ReadLog()
    {
        // Without FileShare.ReadWrite, Windows refuses to open a file that is still being written.
        using StreamReader log = new(
            new FileStream(Path.Combine(Folder, "server.log"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return await log.ReadToEndAsync(Cancellation);
    }

    /// <summary>Changes a player on the server, within a call that this player sends.</summary>
    public async Task Change(TestPlayer player, Action<Player> change)
    {
        _change = change;
        Assert.Equal(HttpStatusCode.OK, (await player.Get("guest/change")).Status);
    }

    /// <summary>What the server knows of a player.</summary>
    public async Task<T> Booked<T>(TestPlayer player, Func<Player, T> look)
    {
        T? found = default;
        await Change(player, state => found = look(state));
        return found!;
    }

    public async Task<JsonNode> Post(string address, object body)
    {
        using var response = await Client.PostAsJsonAsync(address, body, Cancellation);
        response.EnsureSuccessStatusCode();
        return (await response.Content.ReadFromJsonAsync<JsonNode>(Cancellation))!;
    }

    private TestPlayer Welcome(JsonNode user) => new(this, (string)user["uid"]!, (string)user["idToken"]!);

    private object Change(Player player)
    {
        _change!(player);
        return new object();
    }

    public async ValueTask DisposeAsync()
    {
        await Close();
        Directory.Delete(Folder, recursive: true);
    }
}
