using HoardQuest.Backend.Tuning;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Gallery.Village;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Monetisation;

/// <summary>A player's village, over which the shop's windows open, with the real prices and no server.</summary>
public abstract class ShopScene : Exhibit
{
    private const int Level = 6;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected Container Container { get; private set; } = null!;

    protected IWindowManager Windows => Container.Resolve<IWindowManager>();

    protected static TuningFiles Tuning { get; } = TuningFiles.Load(Path.Combine(AppContext.BaseDirectory, "tuning"));

    protected virtual IResponse[] Answers => [];

    public override void Build(GameSystems systems)
    {
        Container = systems.Container;
        VillageParameters village = new()
        {
            level = Level, townHall = new() { stage = 3, level = 3, status = HouseStatus.Ok, upgradeCost = 9_400_000 },
        };
        var scenery = VillageStage.Set(
            systems,
            new PaperServer([new StorePricesResponse { cents = Tuning.Server.Store.PricesInCents }, .. Answers]),
            village,
            coins: 4_284_500);
        Container.Rebind<ISettingsRepository>(new Settings());
        Container.Resolve<VillageModel>().SetSkin(Level);
        var player = (PlayerModel)Container.Resolve<IPlayerModel>();
        (player.EnergyAmount.Value, player.DynamicEnergyAmount.Value, player.MaxEnergy.Value) = (42, 42, 50);
        var products = Container.Create<IAPModel>();
        products.FollowShop().Forget();
        Container.Rebind<IIAPModel>(products);
        Container.Rebind<IIAPController>(Container.Create<ZInAppController>(products));
        Container.Resolve<IIAPController>().Initialize();
        scenery.Init(VillageType.Building).Forget();
        Open();
    }

    protected abstract void Open();

    private sealed class Settings : ISettingsRepository
    {
        public T GetSettings<T>()
            where T : class, ISettings =>
            typeof(T) == typeof(DynamicIapSettings) || typeof(T) == typeof(MechanicsUnlockSettings)
                ? Tuning.Settings<T>()
                : Activator.CreateInstance<T>();

        public Task<T> GetSettingsAsync<T>()
            where T : class, ISettings => Task.FromResult(GetSettings<T>());
    }
}
