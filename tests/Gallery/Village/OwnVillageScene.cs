using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.App;
using HoardQuest.Game.App.Screens;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Gallery.Village;

/// <summary>The village screen as the game shows it, with a village that the exhibit describes.</summary>
public abstract class OwnVillageScene : Exhibit
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected virtual int Level => 0;

    protected virtual long Coins => 1_000_000;

    protected Container Container { get; private set; } = null!;

    protected VillageModel Village => Container.Resolve<VillageModel>();

    public override void Build(GameSystems systems)
    {
        Container = systems.Container;
        GameInstaller.InstallLook(systems, Path.Combine(AppContext.BaseDirectory, "content"));
        GameInstaller.InstallServices(Container, ServerSettings.At("http://127.0.0.1:9/"));
        Container.Resolve<ILocaleService>().SetLanguage(systems.Preferences.GetString("language") == "ru-ru" ? Language.Russian : Language.English);
        VillageScreen screen = systems.Stage.Permanent.Add(new VillageScreen());
        screen.Add(new Node { Place = (36, 1690, 168, 168), Children = [new Picture(Pictures.ButtonRound) { Anchor = Anchor.Stretch }] });
        systems.Stage.Permanent.Add(new Picture(Pictures.HudPlate) { Place = (0, 0, 1080, 150) });
        VillageSettings settings = new() { levelSettings = [.. new ScriptableVillageSettings(systems.Log).Villages.Select((village, level) => new VillageLevelSettings { level = level, skin = village.LocationId })] };
        Container.Rebind<ISettingsRepository>(new SampleSettings(settings));
        Container.Bind<VillageModel>().FromInstance(new VillageParametersToVillageModelAdapter(Container, settings.levelSettings).Convert(Describe() with { level = Level }));
        Container.Bind<IVillageModel>().FromInstance(Village);
        Container.Resolve<PlayerModel>().MoneyAmount.Value = Coins;
        Container.Rebind<ICameraMovementController>(new StillCamera());
        Show().Forget();
    }

    protected virtual VillageParameters Describe() => new()
    {
        townHall = House(4, 2_400_000),
        home = House(3, 640_000),
        marketPlace = House(3, 980_000),
        statue = House(5, 0),
        wall = House(0, 120_000),
    };

    /// <summary>The village stands and can be used.</summary>
    protected virtual void Opened()
    {
    }

    protected VillageBuildingParameters House(int stage, long price) => new()
    {
        stage = stage,
        level = stage,
        nextStage = Math.Min(stage + 1, VillageSettingsRecord.Stages),
        upgradeCost = price,
        status = stage == 0 ? HouseStatus.None : HouseStatus.Ok,
        nextSkin = stage == VillageSettingsRecord.Stages ? HouseSkin.Farmer : HouseSkin.Default,
    };

    protected VillageBuildingParameters Ruin(int stage, long price) => House(stage, 5 * price) with { status = HouseStatus.Broken, fixCost = price };

    protected OverlayBuildingViewController Overlay(HouseBonus building) =>
        Container.Resolve<Stage>().Find<VillageBuildingUIView>()!.OverlayOf(building);

    private async Task Show()
    {
        await Container.Create<VillageController>().Init(VillageType.Building);
        Opened();
    }

    private sealed class SampleSettings(object settings) : ISettingsRepository
    {
        public T GetSettings<T>()
            where T : class => (T)settings;

        public Task<T?> GetSettingsAsync<T>()
            where T : class => Task.FromResult((T?)settings);
    }

    private sealed class StillCamera : ICameraMovementController
    {
        public Point CurrentSector => default;

        public string CurrentSectorName => "";

        public bool IsInTransition => false;

        public bool LockTransaction => false;

        public void SetLockTransaction(bool value)
        {
        }

        public void MoveToSectorByName(string name)
        {
        }

        public void MoveToSectorByIndex(Point indexSector)
        {
        }

        public void MoveToSectorByDirection(Point direction)
        {
        }

        public void Initialization(IReadOnlyList<ScreenPositionParameters> allScreens, ScreenPositionParameters currentScreen)
        {
        }
    }
}
