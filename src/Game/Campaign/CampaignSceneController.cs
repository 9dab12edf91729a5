/*
 * Puts the campaign scene together behind the loader screen. InstallBindings registers the
 * services, then InitScene starts Start without waiting for it: Start loads the pictures and PutUp
 * builds the map, camera and HUD, creates the CampaignController and runs its steps. Ready turns
 * true only after ShowMap. A failure on the way is reported and replaced by a CampaignSoon screen
 * whose callback leads home.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Tutorials;
using R3;

namespace HoardQuest.Game.Campaign;

/// <summary>The scene of the campaign map. If it can't be shown, the player is told so and can go home.</summary>
public sealed class CampaignSceneController(Container container) : SceneControllerBase(SceneName, container), IDisposable
{
    public const string SceneName = "Campaign";

    private static readonly string[] Atlases = ["campaign", "siege"];

    private readonly AlwaysNotifying<bool> _ready = new(false);
    [Inject] private readonly LoaderScreenManager _loaderScreen = null!;
    [Inject] private readonly TutorialBlocker _tutorialBlocker = null!;
    [Inject] private readonly Log _log = null!;

    public override ReadOnlyReactiveProperty<bool> Ready => _ready;

    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<NextSteps>().ToSelf();
        Container.Bind<CampaignRequests>().ToSelf();
        Container.Bind<Lookout>().ToSelf();
        Container.Bind<Sieges>().ToSelf();
        Container.Bind<NewVillage>().ToSelf();
        Container.Bind<Riots>().ToSelf();
        Container.Bind<EnemyUnitsController>().ToSelf();
        Container.Bind<Taxes>().ToSelf();
        Container.Bind<CampaignChestsController>().ToSelf();
        Container.Bind<WayHome>().ToSelf();
    }

    public void Dispose() => _ready.Value = false;

    protected override void InitScene() => Start().Forget();

    private async Task Start()
    {
        // A greeting that the player has left behind goes on at home. The lessons on the map must not wait for that.
        _tutorialBlocker.Deactivate();
        try
        {
            // Both atlases load side by side, and nothing is built until the two are there.
            await Task.WhenAll(Atlases.Select(LoadPictures));
            await PutUp();
        }
        catch (Exception problem)
        {
            GameLoop.Current.Report(problem);
            Interface.Add(new CampaignSoon(() => Container.Resolve<CampaignEntrance>().GoHome()));
            // CampaignEntrance.Open has locked the overlay, so it must be unlocked here too, or
            // the way home would stay covered.
            _loaderScreen.Unlock();
        }
    }

    private async Task PutUp()
    {
        var drawn = CampaignMap.Load();
        var map = World.Add(new MapItemsController(drawn, Camera));
        Container.Rebind(map);
        Container.Rebind(Interface.Add(new CampaignScrollCameraController(Camera, drawn.Camera)));
        Container.Rebind(Interface.Add(new CampaignHud()));
        // Comes after the rebinds, because the controller takes the map and the HUD in its
        // constructor, and so does CampaignRequests with the HUD.
        var controller = Container.Create<CampaignController>();
        Container.Bind<ICampaignController>().FromInstance(controller);
        await controller.Initialization();
        controller.BuildMap();
        // Awaited while the loader screen is still locked, so the zoom and chests of ShowMap don't
        // begin before the cities are loaded.
        await map.LoadCities();
        _loaderScreen.Unlock(() =>
        {
            controller.ShowMap();
            _ready.Value = true;
            _log.Info("Campaign scene init");
        });
    }
}
