using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using R3;

namespace HoardQuest.Game.Campaign;

/// <summary>The scene of the campaign map. If it can't be shown, the player is told so and can go home.</summary>
public sealed class CampaignSceneController(Container container) : SceneControllerBase(SceneName, container), IDisposable
{
    public const string SceneName = "Campaign";

    private static readonly string[] Atlases = ["campaign", "siege"];

    private readonly ReactiveProperty<bool> _ready = new(false, null);
    [Inject] private readonly LoaderScreenManager _loaderScreen = null!;
    [Inject] private readonly Log _log = null!;
    private CampaignController? _controller;

    public override ReadOnlyReactiveProperty<bool> Ready => _ready;

    public void Dispose()
    {
        _controller?.Dispose();
        _ready.Value = false;
    }

    protected override void InitScene() => Start().Forget();

    private async Task Start()
    {
        try
        {
            await Task.WhenAll(Atlases.Select(LoadPictures));
            await PutUp();
        }
        catch (Exception problem)
        {
            GameLoop.Current.Report(problem);
            Interface.Add(new CampaignSoon(() => Container.Resolve<CampaignEntrance>().GoHome()));
            _loaderScreen.Unlock();
        }
    }

    private async Task PutUp()
    {
        var drawn = CampaignMap.Load();
        var map = World.Add(new MapItemsController(drawn, Camera));
        var camera = Interface.Add(new CampaignScrollCameraController(Camera, drawn.Camera));
        var hud = Interface.Add(new CampaignHud());
        _controller = Container.Create<CampaignController>(
            map, hud, camera, Container.Create<NewVillage>(), Container.Create<CampaignChestsController>(map, hud));
        Container.Bind<ICampaignController>().FromInstance(_controller);
        await _controller.Initialization();
        _controller.BuildMap();
        await map.LoadCities();
        _loaderScreen.Unlock(() =>
        {
            _controller.ShowMap();
            _ready.Value = true;
            _log.Info("Campaign scene init");
        });
    }
}
