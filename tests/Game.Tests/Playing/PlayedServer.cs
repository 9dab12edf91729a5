using HoardQuest.Backend;
using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Game.Server;
using Microsoft.Extensions.Time.Testing;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.Playing;

/// <summary>A real game server with a folder and a clock of its own, for all games of one test.</summary>
internal sealed class PlayedServer : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("hoardquest-").FullName;
    private readonly ServerOptions _options;
    private GameServer _server;
    private Action<ServerPlayer>? _change;
    private int _games;

    public PlayedServer(Func<ServerOptions, ServerOptions>? adjust)
    {
        ServerOptions options = new()
        {
            DataFolder = Path.Combine(_folder, "server"), TimeProvider = Time, Random = new Random(1), IsForDevelopers = true,
        };
        _options = adjust?.Invoke(options) ?? options;
        _server = Start(port: 0);
    }

    /// <summary>
    /// The server's clock. It stands still unless a test moves it, and begins on the same day each time: events run by the calendar.
    /// </summary>
    public FakeTimeProvider Time { get; } = new(new DateTimeOffset(2026, 12, 23, 12, 0, 0, TimeSpan.Zero));

    /// <summary>Changes the next new player before the game begins.</summary>
    public Action<ServerPlayer>? Newcomer { get; set; }

    public ServerSettings Settings => ServerSettings.At(_server.Address.ToString());

    /// <summary>A folder for one more game.</summary>
    public string CreateGameFolder() => Directory.CreateDirectory(Path.Combine(_folder, $"game-{++_games}")).FullName;

    /// <summary>Does this at the next <see cref="ChangeRequest"/>, to the player who sends it.</summary>
    public void Prepare(Action<ServerPlayer> change) => _change = change;

    public void Stop() => Task.Run(async () => await _server.DisposeAsync()).Wait();

    /// <summary>Starts the server again at the same address, with all that it knew.</summary>
    public void Restart() => _server = Start(_server.Address.Port);

    public void Dispose()
    {
        Stop();
        Directory.Delete(_folder, recursive: true);
    }

    private GameServer Start(int port) => GameServer.Start(_options with { Port = port }, AddCalls).GetAwaiter().GetResult();

    private void AddCalls(CallMap calls)
    {
        Features.Add(calls);
        calls.BeforeEachCall(Welcome);
        calls.Play(ChangeRequest.Path, player =>
        {
            _change!(player);
            player.Call.SynchroniseBalances();
            return new object();
        });
    }

    private void Welcome(Call call)
    {
        if (ServerPlayer.Find(call) is not null || !IsGuest(call))
        {
            return;
        }

        // Most tests are played by somebody who knows the game.
        var player = ServerPlayer.Of(call);
        player.State.TutorialPages = KnownPages.All;
        Newcomer?.Invoke(player);
        Newcomer = null;
        player.Save();
    }

    // Players who sign in with a provider's account may still bring a guest's game along, so no new one is prepared for them.
    private static bool IsGuest(Call call) =>
        call.Documents.Find<Account>(Account.PathOf(call.PlayerId))?.Providers is [{ ProviderId: AccountService.PasswordProvider }];
}
