using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Windows;
using R3;

namespace HoardQuest.Game.Foundation.Scenes;

/// <summary>Opens scenes by name, one in place of the other, each with a container of its own.</summary>
public sealed class SceneLoader
{
    /// <summary>The scene that every start of the game goes through.</summary>
    public const string StartSceneName = "GamePreloaderScene";

    /// <summary>The scene with the game's screens, to which all others lead back.</summary>
    public const string MainSceneName = "MainScene";

    private readonly Dictionary<string, Func<Container, SceneControllerBase>> _scenes = [];
    private readonly Stage _stage;
    private readonly Container _container;
    private readonly SceneContainersRegistry _containers;
    private readonly Turns _turns;
    private readonly SerialDisposable _errand = new();
    private string? _next;
    private bool _isLoading;

    public SceneLoader(Stage stage, Container container, SceneContainersRegistry containers, Turns turns)
    {
        (_stage, _container, _containers, _turns) = (stage, container, containers, turns);
        _stage.SceneEnding += Forget;
    }

    /// <summary>The game has started as it should; from now on any scene may be opened directly.</summary>
    public bool IsInitialized { get; private set; }

    public void MarkAsInitialized() => IsInitialized = true;

    public void Register<T>(string name)
        where T : SceneControllerBase => _scenes[name] = static container => container.Create<T>();

    /// <summary>Opens a scene now, or, if another one is just opening, right after it.</summary>
    public void Load(string name)
    {
        if (!_scenes.ContainsKey(name))
        {
            throw new ArgumentException($"There is no scene {name}.", nameof(name));
        }

        _next = name;
        if (_isLoading)
        {
            return;
        }

        _isLoading = true;
        try
        {
            while (_next is { } next)
            {
                _next = null;
                Open(next);
            }
        }
        finally
        {
            _isLoading = false;
        }
    }

    private void Open(string name)
    {
        var container = _container.CreateChild(name);
        var scene = _scenes[name](container);
        scene.InstallBindings();
        _containers.Add(name, container);
        _stage.Show(scene);

        // The calendar, news and offers wait until the player is back in the main scene.
        _errand.Disposable = name == MainSceneName ? Disposable.Empty : _turns.Hold(Turn.Calendar);
    }

    // If the scene is opened again, its new container is registered already, and stays.
    private void Forget(Scene scene)
    {
        if (_containers.TryGet(scene.Name, out var container) && container == scene.Container)
        {
            _containers.Remove(scene.Name);
        }

        (scene as IDisposable)?.Dispose();
    }
}
