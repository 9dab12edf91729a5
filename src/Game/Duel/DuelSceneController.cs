using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Duel;
using R3;

namespace HoardQuest.Game.Duel;

/// <summary>The scene of a duel. If the duel can't be played, it leads home again.</summary>
public sealed class DuelSceneController(Container container) : SceneControllerBase(SceneName, container), IDisposable
{
    public const string SceneName = "Duel";

    private const string Atlas = "duel";

    private readonly AlwaysNotifying<bool> _ready = new(false);
    [Inject] private readonly LoaderScreenManager _loaderScreen = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly TutorialBlocker _tutorialBlocker = null!;
    [Inject] private readonly Stage _stage = null!;
    [Inject] private readonly DuelData _data = null!;
    [Inject] private readonly Random _random = null!;
    [Inject] private readonly Turns _turns = null!;
    private DuelController? _controller;
    private IDisposable? _hold;

    public override ReadOnlyReactiveProperty<bool> Ready => _ready;

    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<DuelSettings>().FromInstance(_data.Settings);
    }

    public void Dispose()
    {
        _controller?.Dispose();
        _hold?.Dispose();
        _ready.Value = false;
    }

    protected override void InitScene() => Start().Forget();

    private async Task Start()
    {
        // A greeting that the player has left behind goes on at home. The lesson on duels must not wait for that.
        _tutorialBlocker.Deactivate();

        // A chest would cover the dice, and its album's celebration would end with the duel.
        _hold = _turns.Hold();
        var screen = Interface.Add(new DuelScreen(_random));
        _controller = Container.Create<DuelController>(screen);
        Container.Bind<IDuelController>().FromInstance(_controller);
        try
        {
            await LoadPictures(Atlas);
            _stage.Rehearse(screen);
            if (await _controller.Initialize())
            {
                _windows.CloseAll();
                _loaderScreen.Unlock(() =>
                {
                    _controller.StartDuel();
                    _ready.Value = true;
                });
                return;
            }
        }
        catch (Exception problem)
        {
            GameLoop.Current.Report(problem);
        }

        _controller.Miss();
    }
}
