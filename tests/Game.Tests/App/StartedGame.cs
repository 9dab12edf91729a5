using HoardQuest.Backend;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tests.Foundation;
using HoardQuest.Game.Tests.Server;
using Microsoft.Extensions.Time.Testing;

namespace HoardQuest.Game.Tests.App;

/// <summary>A game that was just started, with a server of its own; both remember the player when it is started again.</summary>
internal sealed class StartedGame : IDisposable
{
    private readonly TemporaryFolder _serverFolder = new();
    private readonly TemporaryFolder _gameFolder = new();
    private readonly GameServer _server;

    public StartedGame()
    {
        _server = GameServer.Start(new ServerOptions { DataFolder = _serverFolder.Path, TimeProvider = ServerTime, Random = new Random(1) }).GetAwaiter().GetResult();
        Game = Start();
    }

    public HeadlessGame Game { get; private set; }

    public FakeTimeProvider ServerTime { get; } = new(DateTimeOffset.UtcNow);

    public Network Network { get; } = new();

    public ImaginaryWindow Window { get; private set; } = new();

    public void StartAgain()
    {
        Game.Dispose();
        Game = Start();
    }

    /// <summary>Lets time pass everywhere, in frames of so many seconds.</summary>
    public void Pass(TimeSpan time, int secondsPerFrame)
    {
        for (int passed = 0; passed < time.TotalSeconds; passed += secondsPerFrame)
        {
            ServerTime.Advance(TimeSpan.FromSeconds(secondsPerFrame));
            Game.Loop.Step(secondsPerFrame);
            Game.Step();
        }
    }

    public void Dispose()
    {
        Game.Dispose();
        Task.Run(async () => await _server.DisposeAsync()).Wait();
        _gameFolder.Dispose();
        _serverFolder.Dispose();
    }

    private HeadlessGame Start()
    {
        Window = new ImaginaryWindow();
        HeadlessGame game = new(new Surroundings { Now = ServerTime.GetUtcNow(), DataFolder = _gameFolder.Path, WindowEvents = Window });
        var server = ServerSettings.At(_server.Address.ToString()) with { CreateHandler = Network.CreateHandler };
        GameStart.Show(game.Systems, () => Task.FromResult(server));
        return game;
    }
}
