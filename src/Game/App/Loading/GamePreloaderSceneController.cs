using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Scenes;
using R3;

namespace HoardQuest.Game.App.Loading;

/// <summary>Lies behind the login screen until somebody has signed in.</summary>
public sealed class GamePreloaderSceneController(
    Container container, Stage stage, GameLoop loop, ServicesStarter services, SceneLoader scenes)
    : SceneControllerBase(SceneLoader.StartSceneName, container)
{
    private readonly AlwaysNotifying<bool> _ready = new(false);

    public override ReadOnlyReactiveProperty<bool> Ready => _ready;

    protected override void InitScene() => Prepare().Forget();

    private async Task Prepare()
    {
        // The server can wait for the first picture, but not the other way round.
        await loop.Frames.Pass(2);
        await services.Start();
        if (stage.Find<GameLoaderController>() is { } login)
        {
            login.OnPlayEvent += Play;
        }
        else
        {
            Play();
        }

        Container.Resolve<IAudioManager>().PlayMusic(Sounds.SlotgameMusic, fadeDuration: 0);
        _ready.Value = true;
    }

    private void Play() => scenes.Load(MainScene.SceneName);
}
