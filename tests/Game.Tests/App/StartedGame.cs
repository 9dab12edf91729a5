/*
 * Runs a real server and a headless game side by side, for tests that need both. The server and
 * its folder last as long as this object, while StartAgain replaces the game and its window over
 * the same game folder. The game's requests pass through Network, where Alter can rewrite the
 * answers. Time moves only as far as the test moves it, and Pass keeps the server's clock and the
 * game's loop together.
 */
using System.Text.Json.Nodes;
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

    /// <summary>
    /// The server has to run before the game starts, because Start reads its address. The fixed
    /// seed gives the server the same random numbers in each run.
    /// </summary>
    public StartedGame()
    {
        ServerOptions options = new() { DataFolder = _serverFolder.Path, TimeProvider = ServerTime, Random = new Random(1) };
        _server = GameServer.Start(options).GetAwaiter().GetResult();
        Game = Start();
    }

    public HeadlessGame Game { get; private set; }

    public FakeTimeProvider ServerTime { get; } = new(DateTimeOffset.UtcNow);

    public Network Network { get; } = new();

    public ImaginaryWindow Window { get; private set; } = new();

    /// <summary>
    /// The old game goes before the new one opens the same folder. Network stays, with the
    /// alterations made so far, but a Game or Window that a caller has kept is the old one.
    /// </summary>
    public void StartAgain()
    {
        Game.Dispose();
        Game = Start();
    }

    /// <summary>Lets time pass everywhere, in frames of so many seconds.</summary>
    public void Pass(TimeSpan time, int secondsPerFrame)
    {
        // Whole frames only, so the time is rounded up: 10 seconds in frames of 4 make three
        // frames and 12 seconds. The frame length must be above zero, or the loop doesn't end.
        for (int passed = 0; passed < time.TotalSeconds; passed += secondsPerFrame)
        {
            ServerTime.Advance(TimeSpan.FromSeconds(secondsPerFrame));
            Game.Loop.Step(secondsPerFrame);
            Game.Step();
        }
    }

    /// <summary>Lets an answer of the server say something else in these of its fields.</summary>
    public void Alter(string address, string changes)
    {
        // Alterations pile up: each one works on the answer the earlier ones left, so the last has
        // the final say. Assigning Network.Trouble afterwards drops them all.
        var earlier = Network.Trouble;
        Network.Trouble = async (request, pass, cancellation) =>
        {
            var answer = await (earlier is null ? pass(request, cancellation) : earlier(request, pass, cancellation));
            if (request.RequestUri!.AbsolutePath.EndsWith(address, StringComparison.Ordinal))
            {
                var json = JsonNode.Parse(await answer.Content.ReadAsStringAsync(cancellation))!.AsObject();
                Merge(json, JsonNode.Parse(changes)!.AsObject());
                answer.Content = new StringContent(json.ToJsonString());
            }

            return answer;
        };
    }

    public void Dispose()
    {
        Game.Dispose();
        Task.Run(async () => await _server.DisposeAsync()).Wait();
        _gameFolder.Dispose();
        _serverFolder.Dispose();
    }

    private static void Merge(JsonObject into, JsonObject changes)
    {
        foreach (var (name, value) in changes)
        {
            // Objects are merged field by field, everything else is replaced whole, arrays too.
            // Changing {"a":{"x":1,"y":2}} by {"a":{"x":5}} gives {"a":{"x":5,"y":2}}.
            if (value is JsonObject inner && into[name] is JsonObject old)
            {
                Merge(old, inner);
            }
            else
            {
                // A JsonNode can have only one parent, so the value has to be copied before it
                // joins another tree.
                into[name] = value?.DeepClone();
            }
        }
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
