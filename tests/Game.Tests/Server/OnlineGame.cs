/*
 * Sets up a signed-in guest in a headless game that talks to a real server in the same process.
 * The constructor starts the server, installs the game's services with its address and the test
 * network, then logs in and loads the player. Afterwards tests send calls through Rest, read
 * documents, press windows, or stop and restart the server. The server's data stays in one
 * temporary folder, so it survives a restart.
 */
using HoardQuest.Backend;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.App;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Tests.Foundation;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using Microsoft.Extensions.Time.Testing;

namespace HoardQuest.Game.Tests.Server;

/// <summary>A signed-in player, a server of his own, and the network between them.</summary>
internal sealed class OnlineGame : IDisposable
{
    /// <summary>News that no call waits for comes from other threads, while the game's seconds pass in no time.</summary>
    public const double AnyTime = 36_000;

    private readonly TemporaryFolder _folder = new();
    private readonly HeadlessGame _game;
    private readonly string? _tuning;
    private GameServer _server;

    /// <param name="tuning">The folder of the amounts that the server plays with, if not the usual ones.</param>
    public OnlineGame(string? tuning = null)
    {
        _tuning = tuning;
        // The server comes first because the services need its address. Port 0 leaves the choice
        // of a free port to the system.
        _server = StartServer(0);
        _game = new HeadlessGame(new Surroundings { Now = ServerTime.GetUtcNow(), WindowEvents = Window, Quit = Quit });
        GameInstaller.InstallLook(_game.Systems, Path.Combine(AppContext.BaseDirectory, "content"));
        GameInstaller.InstallServices(_game.Container, ServerSettings.At(_server.Address.ToString()) with { CreateHandler = Network.CreateHandler });
        // The order matters: the service is initialised for the player who has logged in, and only
        // then is his model asked for. Each step is asserted, so a failed setup shows here and not
        // later in a test.
        Assert.True(_game.Await(_game.Container.Resolve<IAccountManager>().Login(LoginType.Guest)).Successful);
        Assert.True(_game.Await(Rest.Initialize()));
        Assert.NotNull(_game.Await(Rest.Get(new GameModelMainRequest())));
        // The user's id is read once, after the login; the path doesn't follow a later change of
        // players.
        PlayerDocument = $"users/{Rest.UserId.CurrentValue}";
    }

    /// <summary>
    /// Set before the constructor's body runs, so server and game begin at the same time. The
    /// server's clock then moves only when a test advances it.
    /// </summary>
    public FakeTimeProvider ServerTime { get; } = new(DateTimeOffset.UtcNow);

    public Network Network { get; } = new();

    public ImaginaryWindow Window { get; } = new();

    public QuitWish Quit { get; } = new();

    public HeadlessGame Game => _game;

    public IRESTService Rest => _game.Container.Resolve<IRESTService>();

    public CloudDatabase Documents => _game.Container.Resolve<IFirestoreProvider>().DefaultInstance;

    public string PlayerDocument { get; }

    /// <summary>A call that changes something: it costs one energy and brings coins.</summary>
    public Task<SlotMachineTurnResponse?> Spin() =>
        Rest.Post(new SlotMachineTurnDebugRequest { slotType = SlotType.Coins, multiplier = 1 });

    public Task<ServerDataResponse?> Ask(bool showError = true) =>
        Rest.Get(new ServerDataRequest(1), showError: showError);

    public SyncPlayerModel ReadPlayer() => _game.Await(Documents.Get<SyncPlayerModel>(PlayerDocument))!;

    public T? Find<T>()
        where T : Node => _game.Stage.Foreground.Find<T>();

    /// <summary>Waits for a window and presses its only button.</summary>
    public void Press<T>()
        where T : Node
    {
        _game.Until(() => Find<T>() is not null, 120, $"{typeof(T).Name} is there");
        _game.Run(1);
        _game.Click(Find<T>()!.Find<Button>()!);
    }

    /// <summary>
    /// The work is moved to the thread pool, so that blocking here can't hold up a continuation
    /// that wants the caller's context.
    /// </summary>
    public void StopServer() => Task.Run(async () => await _server.DisposeAsync()).Wait();

    /// <summary>
    /// Takes the old port again, because the game keeps the address it was given at the start. Call
    /// StopServer first, or port and folder are still taken.
    /// </summary>
    public void RestartServer() => _server = StartServer(_server.Address.Port);

    public void Dispose()
    {
        // The game goes first, while its server still answers, and the folder last, when nobody
        // uses its files any more.
        _game.Dispose();
        StopServer();
        _folder.Dispose();
    }

    private GameServer StartServer(int port)
    {
        // The fixed seed gives the server the same sequence of random numbers at each start, a
        // restart included.
        ServerOptions options = new() { DataFolder = _folder.Path, Port = port, TimeProvider = ServerTime, Random = new Random(1) };
        return GameServer.Start(_tuning is null ? options : options with { TuningFolder = _tuning }).GetAwaiter().GetResult();
    }
}
