/*
 * Puts the wheel's model, view and controller on a headless stage and stands in for the services
 * around them. The constructor installs the game's services, rebinds some of them to itself and to
 * a scripted server, then builds model, view and controller in that order. A test sets
 * Server.Answers, calls Press, then Collect once a prize is due, then AwaitRest, and reads the
 * state from the properties. The object is itself the sync manager, so the pauses and syncs that
 * the wheel asks for end up in IsSyncPaused and Syncs.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Game.Tests.Monetisation;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Slot.Wheel;

/// <summary>The wheel alone on the stage, with a server that does what the test says. Sector k pays (k + 1) thousand.</summary>
internal sealed class Fairground : IDisposable, ISyncDataManager, IInternetController, ISettingsRepository
{
    /// <summary>
    /// One hour in milliseconds, the unit of timeLeftUntilFreeSpin: after 15 seconds of play at
    /// most Pause - 15_000 is left.
    /// </summary>
    public const long Pause = 3_600_000;

    /// <summary>
    /// With a negative timeLeft the first turn is free; with Pause it costs 20 energy, so the
    /// default 50 is enough for two.
    /// </summary>
    public Fairground(long timeLeft = -1, long energy = 50, bool isForDevelopers = false)
    {
        GameInstaller.InstallLook(Game.Systems);
        GameInstaller.InstallServices(Game.Container, Network.NoServer);
        // The rebinds must follow InstallServices, since they replace what it has bound.
        Game.Container.Rebind<IRESTService>(Server);
        Game.Container.Rebind<ISyncDataManager>(this);
        Game.Container.Bind<EmptyStore>().WithInterfaces();
        Game.Container.Rebind<IVillageModel>(new VillageModel());
        Game.Container.Rebind<IInternetController>(this);
        Game.Container.Rebind<ISettingsRepository>(this);
        Game.Container.Bind<PlayerModel>().WithInterfaces();
        Game.Container.Bind<PlayerController>().WithInterfaces();
        Player.EnergyAmount.Value = energy;
        Model = Game.Container.Create<WheelModel>();
        Model.Init(new WheelResponse { energyPrice = 20, eliteWheelWinFactor = 2, timeLeftUntilFreeSpin = timeLeft }, 0);
        // Binds this very instance, so that whoever resolves the model shares its state with the
        // test.
        Game.Container.Rebind(Model);
        View = Game.Stage.Permanent.Add(new WheelView());
        Controller = isForDevelopers ? Game.Container.Create<WheelDebugController>() : Game.Container.Create<WheelController>();
        Controller.Init(View);
        // Connection still has its default here, because an object initializer runs after the
        // constructor.
        Game.Run(0.5);
    }

    public HeadlessGame Game { get; } = new();

    public ScriptedServer Server { get; } = new();

    public WheelModel Model { get; }

    public WheelView View { get; }

    public WheelController Controller { get; }

    public PlayerModel Player => Game.Container.Resolve<PlayerModel>();

    public bool IsSpinning => Model.WheelIsSpinning.Value;

    public bool IsTouchLocked => Game.Container.Resolve<TouchHelper>().IsLocked;

    /// <summary>
    /// A flag and not a count: one RestoreSyncing ends the pause, however often it was asked for.
    /// </summary>
    public bool IsSyncPaused { get; private set; }

    public int Syncs { get; private set; }

    /// <summary>The offer of a second try, if there is one.</summary>
    public IRetryWindow? Complaint => Game.Container.Resolve<IWindowManager>().GetWindows().OfType<IRetryWindow>().SingleOrDefault();

    /// <summary>Done when the server has been found.</summary>
    public Task Connection { get; set; } = Task.CompletedTask;

    public bool InternetIsAvailable => true;

    public IWindow? Window(string id) => Game.Container.Resolve<IWindowManager>().GetWindow(id);

    /// <summary>
    /// Reads the text on the wheel, not the model. Sector 3 shows "4k" before a free turn and "8k"
    /// before a paid one, as eliteWheelWinFactor is 2.
    /// </summary>
    public string PrizeOn(int sector) => View.WheelTransform.WheelSectorViews[sector].WinAmount.Text;

    public void Press() => Game.Click(View.WheelButtonView.FindAll<Button>().First(static button => button.IsOn));

    /// <summary>
    /// The half second is needed because a press is ignored as long as the sum can't be read.
    /// </summary>
    public void Collect()
    {
        Game.Until(() => View.Reward.Enabled, 10, "the prize is offered");
        Game.Run(0.5);
        Game.Click(View.Reward.GetRewardButton);
    }

    public void AwaitRest() => Game.Until(() => !IsSpinning, 20, "the wheel is free again");

    public void Dispose()
    {
        // A test may have disposed of the controller already, so its Dispose has to bear a second
        // call.
        Controller.Dispose();
        Game.Dispose();
    }

    /// <summary>
    /// The cast goes by way of object because the compiler can't know that T is WheelSettings in
    /// that branch. Other settings need a parameterless constructor.
    /// </summary>
    public T GetSettings<T>()
        where T : class, ISettings =>
        typeof(T) != typeof(WheelSettings) ? Activator.CreateInstance<T>() : (T)(object)new WheelSettings
        {
            levelSectorsSettings =
            [
                new()
                {
                    // Eight sectors: k = 0 pays 1000 and k = 7 pays 8000.
                    sectorsSettings =
                        [.. Enumerable.Range(0, 8).Select(static k => new SectorSettings { item = k, reward = 1000 * (k + 1) })],
                },
            ],
        };

    public Task<T> GetSettingsAsync<T>()
        where T : class, ISettings => Task.FromResult(GetSettings<T>());

    /// <summary>
    /// A test that leaves Connection unfinished holds the wheel at the point where it waits for the
    /// server.
    /// </summary>
    public Task RequireInternetAvailable(bool useNewestStatusOfInternetIsAvailable) => Connection;

    public Task Watch(Task awaited) => awaited;

    public void Initialize(IGameModel gameModel, IPlayerController playerController)
    {
    }

    public void Sync(bool coins, bool energy, bool energyRestoringTime, bool duelTokens) => Syncs++;

    public DateTime GetServerTime() => DateTime.UnixEpoch;

    public void PauseForSync() => IsSyncPaused = true;

    public void PauseForShow() => PauseForSync();

    public void RestoreSyncing() => IsSyncPaused = false;
}
