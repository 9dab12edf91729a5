using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.App;
using HoardQuest.Game.App.Hud;
using HoardQuest.Game.App.Screens;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Village;

/// <summary>A visit to somebody else's village, which a server on paper knows all about.</summary>
public abstract class EnemyVillageScene(VillageType type) : Exhibit
{
    protected static VictimResponse Victim { get; } = new() { name = "Mirabel", reward = 860_000, avatar = "5" };

    protected GameSystems Systems { get; private set; } = null!;

    protected VillageView Village => Systems.Stage.Find<VillageContainer>()!.Village!;

    protected VillageUIView Controls => Systems.Stage.Find<VillageUIView>()!;

    protected abstract PaperServer Server { get; }

    public override void Build(GameSystems systems)
    {
        Systems = systems;
        var container = systems.Container;
        GameInstaller.InstallLook(systems, Path.Combine(AppContext.BaseDirectory, "content"));
        container.Resolve<ILocaleService>().SetLanguage(systems.Preferences.GetString("language") == "ru-ru" ? Language.Russian : Language.English);
        GameInstaller.InstallServices(container, ServerSettings.At("http://127.0.0.1:9"));
        container.Rebind<IRESTService>(Server);
        container.Rebind<ISettingsRepository>(Server);
        container.Rebind<ICameraMovementController>(new ScreenSwitcher(new Camera()));
        container.Rebind(new VillageParametersToVillageModelAdapter(container, PaperServer.Levels).Convert(VillageAt(0)));
        container.Resolve<PlayerController>().SetCoinsValue(2_940_000);
        systems.Stage.Permanent.Children = [new VillageContainer(), new VillageUIView(), new PlayerPanel()];
        var village = container.Create<VillageController>();
        container.Rebind(village);
        Open(village).Forget();
    }

    /// <summary>What the player does there.</summary>
    protected abstract void Play();

    protected void After(float seconds, Action act) => Systems.Loop.Motions.Wait(seconds, act);

    protected static VillageParameters VillageAt(int level)
    {
        var skin = Enum.Parse<HouseSkin>(PaperServer.Levels[level].skin);
        VillageBuildingParameters House(int stage) => new() { level = stage, stage = stage, skin = skin, nextSkin = skin, status = HouseStatus.Ok };
        return new VillageParameters { level = level, townHall = House(5), home = House(3), marketPlace = House(4), statue = House(2), wall = House(4) };
    }

    private async Task Open(VillageController village)
    {
        await village.Init(type);
        Play();
    }
}
