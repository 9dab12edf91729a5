using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Server;

namespace HoardQuest.Gallery.Foundation;

/// <summary>The game's name before everything else.</summary>
public sealed class OverlayLogo : Exhibit
{
    public override double At => 1.2;

    public override void Build(GameSystems systems) => systems.Stage.Permanent.Add(new LogoController()).Launch();
}

/// <summary>Dims the screen while a single answer is awaited.</summary>
public sealed class OverlayWait : WindowScene
{
    protected override void Open(GameSystems systems) => systems.Stage.Permanent.Add(new WaitLoaderController()).Activate();
}

/// <summary>Lies between two scenes.</summary>
public sealed class OverlayScene : WindowScene
{
    protected override void Open(GameSystems systems) => systems.Stage.Permanent.Add(new SceneLoaderController()).Activate();
}

/// <summary>Something useful to read while the game loads.</summary>
public sealed class OverlayHint : WindowScene
{
    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<ISettingsRepository>().FromInstance(new NoSettings());
        LoaderHintScreen hints = new() { Place = (60, 1800, 960, 100) };
        systems.Stage.Permanent.Add(hints);
        hints.HintsIsEnabled();
        _ = hints.PlayHint();
    }

    private sealed class NoSettings : ISettingsRepository
    {
        public T GetSettings<T>()
            where T : class => throw new InvalidOperationException();

        public Task<T?> GetSettingsAsync<T>()
            where T : class => Task.FromResult<T?>(null);
    }
}
