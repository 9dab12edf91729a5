/*
 * Runs the test scene from loading to leaving. InitScene creates the event manager, registers this
 * controller for the quit button and adds the sandbox, which is given the same manager for its own
 * listeners. Ready turns true only in the callback of the loader screen's Unlock.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using R3;

namespace HoardQuest.Game.Village.Sandbox;

/// <summary>A scene in which artists can try all villages.</summary>
public sealed class VillagesTestSceneController(Container container)
    : SceneControllerBase(SceneName, container), IEventListener<QuitTestSceneEvent>
{
    public const string SceneName = "VillagesTestScene";

    private readonly AlwaysNotifying<bool> _ready = new(false);
    [Inject] private readonly LoaderScreenManager _loaderScreen = null!;
    [Inject] private readonly SceneLoader _sceneLoader = null!;
    [Inject] private readonly Log _log = null!;

    public override ReadOnlyReactiveProperty<bool> Ready => _ready;

    /// <summary>
    /// The main scene is loaded from the callback of Lock, which puts the loader screen first.
    /// </summary>
    public void ReceiveEvent(QuitTestSceneEvent eventData) =>
        _loaderScreen.Lock(ScreenType.SceneLoader, () => _sceneLoader.Load(SceneLoader.MainSceneName));

    protected override void InitScene()
    {
        // Created anew here, so listeners of an earlier visit to the scene aren't in it.
        EventManager events = new();
        events.Register(this);
        Interface.Add(new VillageSandbox(events));
        _loaderScreen.Unlock(() =>
        {
            _ready.Value = true;
            _log.Info("Villages Test Scene inited");
        });
    }
}
