/*
 * Sets up the campaign map with made-up data and lets the game's own SceneLoader open it. Derived
 * scenes describe a situation by overriding properties such as Own, Hits and Riot, which Build
 * turns into the campaign model and the server's answers. What has to happen on the map itself
 * goes through Later or Attack, since the map is not ready when Build returns.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Gallery.Village;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.App;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.TutorialPages;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Campaign;

/// <summary>The campaign map as the game opens it, with a <see cref="PaperServer"/> behind it.</summary>
public abstract class CampaignMapScene : Exhibit
{
    protected const int Cities = 19;

    public override double At => 3.5;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected virtual EnterPoint EnterPoint => EnterPoint.UserEnter;

    /// <summary>How many cities are the player's; the next one is the enemy's.</summary>
    protected virtual int Own => 0;

    protected virtual int Hits => 0;

    /// <summary>
    /// The id of the city that riots, which counts before ownership in Describe. With null no id
    /// matches, and no city riots.
    /// </summary>
    protected virtual int? Riot => null;

    protected virtual long Taxes => 0;

    /// <summary>How the houses of the player's village stand. All of them are built.</summary>
    protected virtual HouseStatus Houses => HouseStatus.Ok;

    protected GameSystems Systems { get; private set; } = null!;

    /// <summary>
    /// Build hands these to the PaperServer. The first answer comes from the same Describe call as
    /// the campaign model, so the two agree; a scene that needs more answers adds them to the
    /// base's.
    /// </summary>
    protected virtual IResponse[] Answers => [new CheckForAttacksResponse { campaign = Describe(Own, Hits) }];

    public override void Build(GameSystems systems)
    {
        Systems = systems;
        var container = systems.Container;
        GameInstaller.InstallLook(systems);
        // The usual services go in first, and the Rebind calls below then put the paper server,
        // the player and the village in place of what was installed.
        GameInstaller.InstallServices(container, ServerSettings.At("http://127.0.0.1:9"));
        Cast.Introduce(container);
        PaperServer server = new(Answers);
        container.Rebind<IRESTService>(server);
        container.Rebind<ISettingsRepository>(server);
        PlayerModel player = new();
        player.MoneyAmount.Value = 1_284_500;
        player.Profile.Value = new ProfileModel("Marina", "1", Cast.PictureOf("Marina"), true);
        container.Rebind<IPlayerModel>(player);
        container.Rebind<IPlayerController>(container.Create<PlayerController>(player));
        var village = new VillageParametersToVillageModelAdapter(container, PaperServer.Levels).Convert(FinishedVillage());
        container.Rebind(village);
        container.Rebind<IVillageModel>(village);
        var model = PlayerCampaignResponseToCampaignModelAdapter.Convert(Describe(Own, Hits), systems.Loop.RealTime.GetUtcNow());
        model.SetZoomingData(30, 1.5f);
        container.Rebind(model);
        container.Resolve<CampaignStateHolder>().EnterPoint.Value = EnterPoint;
        // Each tutorial is recorded as finished, so that none counts as still to be done. OfType
        // also drops null keys.
        container.Resolve<ITutorialManager>().Initialize(
            TutorialManager.TutorialKeysDescending.OfType<string>()
                .Select(static id => new CompletedTutorialPagesDataRecord(id, 1, IsFinished: true)));
        // Loading comes last, when the models, the enter point and the tutorials are all in place.
        container.Resolve<SceneLoader>().Load(CampaignSceneController.SceneName);
    }

    /// <summary>Besieges a city a second after the map is there. How long the map takes to load varies.</summary>
    protected Task Attack(int city) => Later(1, () => Systems.Stage.Scene!.Container.Resolve<ICampaignController>().Attack(city));

    /// <summary>Does something so many seconds after the map is there.</summary>
    protected async Task Later(float seconds, Action action)
    {
        // The seconds count from the moment the map's controller is bound, not from Build, so a
        // slow load doesn't use them up.
        await AsyncHelper.WaitUntilAsync(() => Systems.Stage.Scene!.Container.IsBound<ICampaignController>(), 50);
        await Systems.Loop.Motions.Wait(seconds, action);
    }

    /// <summary>
    /// Tests the node's own origin in window coordinates, not its whole area, and the limits
    /// themselves are outside: X = 60 fails, X = 61 passes.
    /// </summary>
    protected static bool IsInView(Node thing) => thing.ToWindow(default) is { X: > 60 and < 1020, Y: > 300 and < 1700 };

    protected void Press(Node control)
    {
        // Touches work in window coordinates, so the middle of the control is converted first.
        // Press and release share that one point, which makes it a tap and not a drag.
        var place = control.ToWindow(control.Rectangle.Center);
        Systems.Stage.Touches.Press(place);
        Systems.Stage.Touches.Release(place);
    }

    /// <summary>
    /// The order of the status checks matters: riot, then own, then enemy, then closed. With own
    /// 12, hits 2 and Riot 5, cities 0 to 11 are the player's except 5, which resists with health
    /// 1; city 12 is the enemy's with 2 attacks, and 13 to 18 are closed. When own equals Cities,
    /// no enemy is left.
    /// </summary>
    protected CampaignParameters Describe(int own, int hits) => new()
    {
        attacks = EnterPoint == EnterPoint.SlotEnter ? 1 : 0,
        coins = Taxes,
        cities =
        [
            .. Enumerable.Range(0, Cities).Select(id => new CityModelParameters
            {
                id = id,
                status = id == Riot ? CityState.Resistance : id < own ? CityState.Player : id == own ? CityState.Enemy : CityState.Closed,
                health = id == Riot ? 1 : 3,
                numberOfAttacks = id == own ? hits : 0,
            }),
        ],
    };

    private VillageParameters FinishedVillage()
    {
        VillageBuildingParameters finished = new() { stage = 5, level = 5, nextStage = 5, status = Houses, nextSkin = HouseSkin.Farmer };
        // Own is a count and may reach 19, so the level is capped at 18, the id of the last city.
        return new()
        {
            level = Math.Min(Own, 18),
            townHall = finished, home = finished, marketPlace = finished, statue = finished, wall = finished,
        };
    }
}
