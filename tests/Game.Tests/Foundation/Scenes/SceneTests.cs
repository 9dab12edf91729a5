/*
 * Checks how scenes follow one another, how long their containers stay registered, and how screen
 * states are announced. The constructor binds one Steps list and one registry into the game's
 * container, then registers controller types under scene names. Scenes made by the loader write
 * into that same list when they start or end, so a test reads the order of events from it. The
 * last test stands apart and needs neither loader nor stage.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using R3;

namespace HoardQuest.Game.Tests.Foundation.Scenes;

public sealed class SceneTests : IDisposable
{
    private const string Main = "MainScene";

    private readonly HeadlessGame _game = new();
    private readonly Steps _steps = new();
    private readonly SceneContainersRegistry _containers = new();
    private readonly SceneLoader _scenes;

    public SceneTests()
    {
        // Bound as instances, so the scenes and the loader get the very objects whose contents the
        // tests read. The bindings come before Resolve, which builds the loader from them.
        _game.Container.Bind<Steps>().FromInstance(_steps);
        _game.Container.Bind<SceneContainersRegistry>().FromInstance(_containers);
        _game.Container.Bind<Turns>();
        _game.Container.Bind<SceneLoader>();
        _scenes = _game.Container.Resolve<SceneLoader>();
        _scenes.Register<BootScene>(SceneLoader.StartSceneName);
        _scenes.Register<MainScene>(Main);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Main_scene_is_reached_through_the_first_one()
    {
        // Nothing has been loaded yet, so this goes to the boot scene first, which asks for the
        // main scene itself. The second Load below finds a scene present and starts the main scene
        // without another boot.
        _scenes.Load(Main);
        Assert.Equal(["boot starts", "main starts"], _steps);
        Assert.Equal(Main, _game.Stage.Scene!.Name);

        _scenes.Load(Main);
        // "main ends" stands before the second "main starts": the old scene is disposed before the
        // new one is initialized, even when both have the same name.
        Assert.Equal(["boot starts", "main starts", "main ends", "main starts"], _steps);
    }

    [Fact]
    public void Game_can_begin_with_any_other_scene()
    {
        // Registered only here. Loading it first brings no "boot starts", and once it is there the
        // main scene is reached directly as well.
        _scenes.Register<OtherScene>("Campaign");
        _scenes.Load("Campaign");
        _scenes.Load(Main);
        Assert.Equal(["other starts", "main starts"], _steps);
    }

    [Fact]
    public void Container_is_known_as_long_as_its_scene_is_there()
    {
        _scenes.Load(SceneLoader.StartSceneName);
        _scenes.Load(Main);
        // The boot scene's container leaves the registry as soon as the main scene has taken its
        // place.
        Assert.False(_containers.TryGet(SceneLoader.StartSceneName, out _));
        Assert.True(_containers.TryGet(Main, out var container));
        // The controller is resolved under its scene's name, and it is the same object that the
        // stage shows, not a second instance.
        Assert.Same(_game.Stage.Scene, container.Resolve<SceneControllerBase>(Main));

        _game.Stage.Close();
        Assert.False(_containers.TryGet(Main, out _));
    }

    [Fact]
    public void Unknown_scene_leaves_the_present_one()
    {
        _scenes.Load(Main);
        // The name is refused with an exception before the present scene is given up, so a failed
        // Load leaves the stage as it was.
        Assert.Throws<ArgumentException>(() => _scenes.Load("Nowhere"));
        Assert.Equal(Main, _game.Stage.Scene!.Name);
    }

    [Fact]
    public void Every_screen_is_announced_even_if_it_is_the_same()
    {
        var holder = new ScreensStateHolder();
        var heard = new List<ScreenState>();
        using var listener = holder.CurrentScreen.Subscribe(heard.Add);
        holder.SetCurrentState(ScreenState.Campaign);
        holder.SetCurrentState(ScreenState.Campaign);
        // The first entry is the value held at the time of subscribing, which is delivered at
        // once. The two equal ones after it show that repeats get through, whereas a plain
        // ReactiveProperty drops a value equal to its current one.
        Assert.Equal([ScreenState.SlotOrDefault, ScreenState.Campaign, ScreenState.Campaign], heard);
    }

    private sealed class Steps : List<string>;

    private sealed class BootScene(Container container, SceneLoader scenes, Steps steps)
        : SceneControllerBase(SceneLoader.StartSceneName, container)
    {
        public override ReadOnlyReactiveProperty<bool> Ready { get; } = new ReactiveProperty<bool>(true);

        // Everything is ready at once, so the next scene is asked for while this one is still opening.
        protected override void InitScene()
        {
            steps.Add("boot starts");
            scenes.Load(Main);
        }
    }

    private sealed class OtherScene(Container container, Steps steps) : SceneControllerBase("Campaign", container)
    {
        public override ReadOnlyReactiveProperty<bool> Ready { get; } = new ReactiveProperty<bool>(true);

        protected override void InitScene() => steps.Add("other starts");
    }

    private sealed class MainScene(Container container, Steps steps) : SceneControllerBase(Main, container), IDisposable
    {
        /// <summary>
        /// Set by InitScene and read by Dispose, so "main ends" is noted only for a scene that did
        /// start; an instance disposed before that leaves no trace in the steps.
        /// </summary>
        private bool _hasStarted;

        public override ReadOnlyReactiveProperty<bool> Ready { get; } = new ReactiveProperty<bool>(true);

        protected override bool StartsGame => false;

        public void Dispose()
        {
            if (_hasStarted)
            {
                steps.Add("main ends");
            }
        }

        protected override void InitScene()
        {
            _hasStarted = true;
            steps.Add("main starts");
        }
    }
}
