/*
 * Checks the splashes and hints that are seen while the game starts. SeenAfter launches a splash
 * and looks at it just before and after the moment it should announce itself, then once more when
 * it should be gone. The hint test feeds a LoaderHintScreen from Hints and a seeded Random, then
 * collects the keys it shows over 60 rounds.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Tests.Foundation.Overlay;

public sealed class SplashTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Name_is_seen_then_announced_then_gone()
    {
        SeenAfter(new LogoController { AnimDuration = 1.5f }, 1.5);
        // This splash announces itself after 2 seconds although AnimDuration is 0.5, so that value
        // is not its whole length.
        SeenAfter(new PlumoraLogoController(new Node(), new Node()) { AnimDuration = 0.5f }, 2);
    }

    [Theory]
    [InlineData(0, 7)]
    [InlineData(2, 2)]
    [InlineData(1, 1)]
    public void Hints_change_as_long_as_there_is_another(int remote, int different)
    {
        _game.Container.Bind<ISettingsRepository>().FromInstance(new Hints([.. Enumerable.Range(1, remote).Select(i => $"hint {i}")]));
        _game.Container.Bind<Random>().FromInstance(new Random(1));
        LoaderHintScreen screen = _game.Stage.Permanent.Add(new LoaderHintScreen());
        // Awaited before hints are enabled: it must end by itself and leave the screen invisible.
        _game.Await(screen.PlayHint());
        Assert.Equal(0, screen.Alpha);

        screen.HintsIsEnabled();
        _game.Await(screen.PlayHint());
        List<string> seen = [];
        for (int i = 0; i < 60; i++)
        {
            // Looks 2 seconds into each round of 4, when a hint has to be fully visible.
            _game.Run(2);
            Assert.Equal(1, screen.Alpha);
            seen.Add(screen.Find<Label>()!.Key!.Value.Key);
            _game.Run(2);
        }

        Assert.Equal(different, seen.Distinct().Count());
        Assert.True(different == 1 || seen.Zip(seen.Skip(1)).All(pair => pair.First != pair.Second));
    }

    private void SeenAfter(LogoSplash splash, double seconds)
    {
        int announced = 0;
        _game.Stage.Permanent.Add(splash);
        // Subscribed before Launch, so no announcement can be missed.
        splash.OnLogoLoadedEvent += () => announced++;
        splash.Launch();
        // Narrows the announcement to 0.1 seconds either side of the expected time. The splash is
        // still enabled then, and must be disabled 0.6 seconds after that time.
        _game.Run(seconds - 0.1);
        Assert.Equal((0, 1), (announced, splash.Alpha));
        _game.Run(0.2);
        Assert.Equal((1, true), (announced, splash.Enabled));
        _game.Run(0.5);
        Assert.Equal((1, false), (announced, splash.Enabled));
    }

    private sealed class Hints(List<string> keys) : ISettingsRepository
    {
        public T GetSettings<T>()
            where T : class => throw new InvalidOperationException("It was not read yet.");

        /// <summary>
        /// Any other settings type gives null here instead of throwing, as the nullable result
        /// allows.
        /// </summary>
        public Task<T?> GetSettingsAsync<T>()
            where T : class => Task.FromResult(new InitialSettings { hintsList = keys } as T);
    }
}
