/*
 * Plays the hints of LoaderHintScreen for 60 rounds and counts how many different ones appear.
 * Hints stands in for the settings and supplies the remote list, and the bindings are made before
 * the screen joins the stage.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Text;
using HoardQuest.Game.App;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Tests.Foundation.Overlay;

public sealed class LoaderHintTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(0, 7)]
    [InlineData(2, 2)]
    [InlineData(1, 1)]
    public void Hints_change_as_long_as_there_is_another(int remote, int different)
    {
        // With remote at 0 the list is empty and seven hints still appear, so the screen then
        // falls back on hints of its own.
        _game.Container.Bind<ISettingsRepository>().FromInstance(new Hints([.. Enumerable.Range(1, remote).Select(i => $"hint {i}")]));
        // A fixed seed makes the choice of hints the same on each run.
        _game.Container.Bind<Random>().FromInstance(new Random(1));
        var screen = _game.Stage.Permanent.Add(new LoaderHintScreen());
        // Until HintsIsEnabled is called, PlayHint completes without showing anything.
        _game.Await(screen.PlayHint());
        Assert.Equal(0, screen.Alpha);

        screen.HintsIsEnabled();
        _game.Await(screen.PlayHint());
        List<string> seen = [];
        for (int i = 0; i < 60; i++)
        {
            _game.Run(3.25);
            Assert.Equal(1, screen.Alpha);
            seen.Add(screen.Find<Label>()!.Key!.Value.Key);
            _game.Run(3.25);
        }

        Assert.Equal(different, seen.Distinct().Count());
        // Neighbouring looks must differ, except where a single hint can only repeat.
        Assert.True(different == 1 || seen.Zip(seen.Skip(1)).All(pair => pair.First != pair.Second));
    }

    private sealed class Hints(List<string> keys) : ISettingsRepository
    {
        /// <summary>
        /// Throws, so the screen passes only if it waits for GetSettingsAsync.
        /// </summary>
        public T GetSettings<T>()
            where T : class, ISettings => throw new InvalidOperationException("It was not read yet.");

        public Task<T> GetSettingsAsync<T>()
            where T : class, ISettings => Task.FromResult((T)(object)new InitialSettings { hintsList = keys });
    }
}
