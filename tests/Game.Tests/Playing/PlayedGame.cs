using System.Runtime.ExceptionServices;
using HoardQuest.Backend;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.App;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using Microsoft.Extensions.Time.Testing;
using Microsoft.Xna.Framework;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.Playing;

/// <summary>
/// The real game without a window, on a real server. What players do and what befalls them stands beside this class: <see cref="Hands"/>,
/// <see cref="Troubles"/>, <see cref="Visits"/>.
/// </summary>
internal sealed class PlayedGame : IDisposable
{
    /// <summary>
    /// The time-out for what the server sends by itself: it comes in real time from other threads, while the game's clock runs much faster.
    /// </summary>
    public const double AnyTime = 36_000;

    private readonly PlayedServer _server;
    private readonly string _folder;
    private readonly Func<Surroundings, Surroundings>? _around;
    private readonly Action<HeadlessGame, ServerSettings> _open;
    private readonly PlayedGame? _host;
    private readonly Browser? _browser;

    private PlayedGame(
        PlayedServer server, Action<HeadlessGame, ServerSettings> open, Func<Surroundings, Surroundings>? around = null,
        PlayedGame? host = null, Browser? browser = null)
    {
        (_server, _open, _around, _host, _browser) = (server, open, around, host, browser);
        _folder = server.CreateGameFolder();
        Game = Start();
    }

    public HeadlessGame Game { get; private set; }

    public Stage Stage => Game.Stage;

    /// <summary>
    /// The container of the present scene, or the game's where there is none. What is to outlive a scene is bound in
    /// <c>Game.Container</c>.
    /// </summary>
    public Container Container => Stage.Scene?.Container ?? Game.Container;

    /// <summary>The way between this game and the server.</summary>
    public Network Network { get; } = new();

    public ImaginaryWindow Window { get; private set; } = new();

    public QuitWish Quit { get; private set; } = new();

    /// <summary>The server's clock alone; to let time pass for the game as well, see <see cref="Pass"/>.</summary>
    public FakeTimeProvider ServerTime => _server.Time;

    /// <summary>Lets a new player sign in, take the gifts, and then play.</summary>
    /// <param name="play">What the player does.</param>
    /// <param name="newcomer">Changes the new player on the server before the game begins: coins, village, cards.</param>
    /// <param name="server">Changes how the server runs.</param>
    /// <param name="around">Changes what the game finds around it.</param>
    /// <param name="browser">Makes it a developer's game, in which the player can sign in as one of the test people.</param>
    public static void Play(
        Action<PlayedGame> play,
        Action<ServerPlayer>? newcomer = null,
        Func<ServerOptions, ServerOptions>? server = null,
        Func<Surroundings, Surroundings>? around = null,
        Browser? browser = null)
    {
        using PlayedGame game = new(new PlayedServer(server) { Newcomer = newcomer }, ShowTitle(browser), around, browser: browser);
        game.Enter();
        play(game);
    }

    /// <summary>A game that shows its title.</summary>
    /// <param name="newcomer">Changes the new player on the server before the game begins.</param>
    public static PlayedGame Open(Action<ServerPlayer>? newcomer = null) =>
        new(new PlayedServer(null) { Newcomer = newcomer }, ShowTitle(null));

    /// <summary>A game without screens, whose player has signed in: for what needs no more than the server.</summary>
    /// <param name="server">Changes how the server runs.</param>
    /// <param name="browser">Lets the player sign in as one of the test people.</param>
    public static PlayedGame OpenServices(Func<ServerOptions, ServerOptions>? server = null, Browser? browser = null) =>
        new(new PlayedServer(server), (game, settings) => Connect(game, settings, isForDevelopers: browser is not null), browser: browser);

    /// <summary>Changes the next new player, who may sign in here, before that game begins.</summary>
    public void Prepare(Action<ServerPlayer> newcomer) => _server.Newcomer = newcomer;

    /// <summary>Another player on the same server, in a game of their own.</summary>
    public PlayedGame Join(Action<ServerPlayer>? newcomer = null, Browser? browser = null)
    {
        _server.Newcomer = newcomer;
        var game = OpenAnother(browser);
        game.Enter();
        return game;
    }

    /// <summary>Another computer, whose game plays on the same server and shows its title.</summary>
    public PlayedGame OpenAnother(Browser? browser = null) => new(_server, ShowTitle(browser), host: this, browser: browser);

    /// <summary>Closes the game, whatever is going on in it, and opens it again with all that it had kept.</summary>
    public void StartAgain()
    {
        Game.Dispose();
        Game = Start();
    }

    /// <summary>
    /// Changes what the server knows of the player. Balances and other documents that the game follows reach it immediately, all else
    /// when it starts again.
    /// </summary>
    public void Change(Action<ServerPlayer> change)
    {
        // If a test plays several games, the thread belongs to the one that stepped last.
        Step();
        Exception? problem = null;
        _server.Prepare(player =>
        {
            try
            {
                change(player);
            }
            catch (Exception thrown)
            {
                problem = thrown;
            }
        });
        var trouble = Network.Trouble;
        Network.Trouble = null;
        Await(this.Rest.Get(new ChangeRequest()));
        Network.Trouble = trouble;
        if (problem is not null)
        {
            ExceptionDispatchInfo.Throw(problem);
        }
    }

    /// <summary>What the server knows of the player.</summary>
    public T Booked<T>(Func<ServerPlayer, T> look)
    {
        T? found = default;
        Change(player => found = look(player));
        return found!;
    }

    /// <summary>Lets time pass for server and game, in frames of so many seconds.</summary>
    public void Pass(TimeSpan time, int secondsPerFrame = 3600)
    {
        for (int passed = 0; passed < time.TotalSeconds; passed += secondsPerFrame)
        {
            ServerTime.Advance(TimeSpan.FromSeconds(secondsPerFrame));
            Game.Loop.Step(secondsPerFrame);
            Step();
        }
    }

    public void StopServer() => _server.Stop();

    public void RestartServer() => _server.Restart();

    public void Step() => Game.Step();

    public void Run(double seconds) => Game.Run(seconds);

    public void Until(Func<bool> condition, double seconds = 60, string? what = null) => Game.Until(condition, seconds, what);

    public T Await<T>(Task<T> task, double seconds = 60) => Game.Await(task, seconds);

    public void Await(Task task, double seconds = 60) => Game.Await(task, seconds);

    public void Click(Node node, double held = 0) => Game.Click(node, held);

    public void Click(Vector2 window, double held = 0) => Game.Click(window, held);

    public void Drag(Vector2 from, Vector2 to, double seconds = 0.2) => Game.Drag(from, to, seconds);

    /// <summary>Ends the game, and the server, too, if this was the first game on it.</summary>
    public void Dispose()
    {
        Network.Trouble = null;
        Game.Dispose();
        if (_host is null)
        {
            _server.Dispose();
        }
    }

    private static Action<HeadlessGame, ServerSettings> ShowTitle(Browser? browser) =>
        (game, server) => GameStart.Show(game.Systems, () => Task.FromResult(server), isForDevelopers: browser is not null);

    private static void Connect(HeadlessGame game, ServerSettings server, bool isForDevelopers)
    {
        GameInstaller.InstallLook(game.Systems, isForDevelopers);
        GameInstaller.InstallServices(game.Container, server);
        var rest = game.Container.Resolve<IRESTService>();
        if (!game.Await(game.Container.Resolve<IAccountManager>().Login(LoginType.Guest)).Successful
            || !game.Await(rest.Initialize())
            || game.Await(rest.Get(new GameModelMainRequest())) is null)
        {
            throw new InvalidOperationException("The player can't sign in.");
        }
    }

    private HeadlessGame Start()
    {
        (Window, Quit) = (new ImaginaryWindow(), new QuitWish());
        Surroundings around = new() { Now = ServerTime.GetUtcNow(), DataFolder = _folder, WindowEvents = Window, Quit = Quit };
        around = _browser is null ? around : around with { WebPages = _browser };
        HeadlessGame game = new(_around?.Invoke(around) ?? around);
        _open(game, _server.Settings with { Intercept = Network.Intercept });
        return game;
    }
}
