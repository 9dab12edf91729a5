using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using R3;

namespace HoardQuest.Game.Foundation.Scenes;

public interface ISceneController
{
    /// <summary>Lets every scene that is opened from now on start directly.</summary>
    void MarkAsInitialized();
}

/// <summary>A scene of the game. One that is disposable is disposed when it ends.</summary>
public abstract class SceneControllerBase(string sceneName, Container container) : Scene(sceneName, container), ISceneController
{
    [Inject] private readonly SceneLoader _scenes = null!;
    [Inject] private readonly PictureStore _pictures = null!;
    [Inject] private readonly GameLoop _loop = null!;

    /// <summary>The scene has finished its own set-up.</summary>
    public abstract ReadOnlyReactiveProperty<bool> Ready { get; }

    /// <summary>Whether the game can begin with this scene. Otherwise it sends the player through the start of the game first.</summary>
    protected virtual bool StartsGame => true;

    /// <summary>Binds what only this scene needs.</summary>
    public virtual void InstallBindings() => Container.Bind<SceneControllerBase>().WithId(Name).FromInstance(this);

    public void MarkAsInitialized() => _scenes.MarkAsInitialized();

    protected override void Opened()
    {
        if (!StartsGame && !_scenes.IsInitialized)
        {
            _scenes.Load(SceneLoader.StartSceneName);
            return;
        }

        Container.Initialize();
        InitScene();
        if (StartsGame)
        {
            MarkAsInitialized();
        }
    }

    protected abstract void InitScene();

    /// <summary>Done when all that is in view can be drawn.</summary>
    protected Task PicturesInView() => _pictures.Arrival(_loop);

    /// <summary>Loads the pictures that the scene can't be shown without.</summary>
    protected async Task LoadPictures(string atlas)
    {
        using var errand = _loop.Errand();
        await _pictures.Load(atlas);
    }
}
