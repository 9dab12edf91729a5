/*
 * Puts a slot machine into a headless game so that tests can drive it by hand. The constructor
 * installs the game's services, puts its own pieces in their place, and only then creates the view
 * and the controller that use them. A test presses the spin button, lets the scripted server
 * answer, runs game time, and reads the results from the model, the player and the view. The
 * machine is also the game's synchronisation manager, so a test decides which energy a
 * synchronisation brings.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Slot.Reels;
using HoardQuest.Game.Tests.Monetisation;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.TutorialPages;

namespace HoardQuest.Game.Tests.Slot;

/// <summary>A slot machine alone on the stage, with a player before it and a server that does what the test says.</summary>
internal sealed class Machine : IDisposable, ISyncDataManager
{
    /// <summary>Long enough for any spin that has been answered.</summary>
    public const double SpinTime = 4;

    public Machine(long energy = 50, long spins = 20)
    {
        GameInstaller.InstallLook(Game.Systems);
        GameInstaller.InstallServices(Game.Container, Network.NoServer);
        // The rebinds follow the installers because they replace what those have bound, and they
        // precede the controller so that it is built with the replacements.
        Game.Container.Rebind<IRESTService>(Server);
        Game.Container.Rebind<ISyncDataManager>(this);
        Game.Container.Bind<EmptyStore>().WithInterfaces();
        Game.Container.Rebind<ISettingsRepository>(new Settings());
        Game.Container.Rebind<IVillageModel>(new VillageModel());
        Game.Container.Bind<PlayerModel>().WithInterfaces();
        Game.Container.Bind<PlayerController>().WithInterfaces();
        Game.Container.Bind<SlotGameModel>().WithInterfaces();
        Game.Container.Resolve<ITutorialManager>().Initialize(
            (IEnumerable<CompletedTutorialPagesDataRecord>)[new("raid", 1, IsFinished: true), new("spin_until_duel", 1, IsFinished: true)]);
        (Player.EnergyAmount.Value, Player.MaxEnergy.Value, ServerEnergy) = (energy, 50, energy);
        Game.Container.Resolve<PlayerController>().SetNumSpins(spins);
        View = Game.Stage.Permanent.Add(new SlotGameView());
        Controller = Game.Container.Create<SlotGameController>();
        Controller.Init(View);
        Game.Step();
    }

    public HeadlessGame Game { get; } = new();

    public ScriptedServer Server { get; } = new();

    public SlotGameView View { get; }

    public SlotGameController Controller { get; }

    public SlotGameModel Model => Game.Container.Resolve<SlotGameModel>();

    public PlayerModel Player => Game.Container.Resolve<PlayerModel>();

    /// <summary>The energy that a synchronisation brings.</summary>
    public long ServerEnergy { get; set; }

    /// <summary>How often the balances were taken over from the server.</summary>
    public int Syncs { get; private set; }

    /// <summary>What the reels show on the pay line.</summary>
    public SlotType[] Symbols => [.. View.ContainerController.ListContainerControllers.Select(SymbolOf)];

    /// <summary>
    /// Null while no window with this id is there, which is how tests tell that one has not come
    /// yet.
    /// </summary>
    public IWindow? Window(string id) => Game.Container.Resolve<IWindowManager>().GetWindow(id);

    /// <summary>A tap on the spin button.</summary>
    public void Press() => Game.Click(View.SpinButtonViewController);

    public void Bet(BetButtonState bet) => Model.CurrentRate.Value = bet;

    public void Dispose()
    {
        // The controller goes first, while the game that it was created in still stands. One test
        // has disposed of it already by then, so it has to bear a second call.
        Controller.Dispose();
        Game.Dispose();
    }

    void ISyncDataManager.Initialize(IGameModel gameModel, IPlayerController playerController)
    {
    }

    void ISyncDataManager.Sync(bool coins, bool energy, bool energyRestoringTime, bool duelTokens)
    {
        Syncs++;
        // The flags are ignored and only energy is taken over. ServerEnergy begins as the starting
        // energy, so a test that leaves it alone gets its spent energy back: 50 falls to 49 with
        // the spin, and a synchronisation makes it 50 again.
        Player.EnergyAmount.Value = ServerEnergy;
    }

    /// <summary>
    /// The server's clock stands still, however long the game runs.
    /// </summary>
    DateTime ISyncDataManager.GetServerTime() => DateTime.UnixEpoch;

    void ISyncDataManager.PauseForSync()
    {
    }

    void ISyncDataManager.PauseForShow() => Server.HoldBalancesBack();

    void ISyncDataManager.RestoreSyncing()
    {
    }

    /// <summary>
    /// The icon nearest to height 0 is the one on the pay line, whether it lies a little above or
    /// below. With icons at -90, 5 and 100 it is the one at 5. A reel without icons would fail
    /// here.
    /// </summary>
    private static SlotType SymbolOf(SlotListContainerController reel) => reel.View.List.Images.MinBy(icon => MathF.Abs(icon.Y))!.Type;

    private sealed class Settings : ISettingsRepository
    {
        /// <summary>
        /// Other settings are made with their default values, so their class needs a public
        /// constructor without parameters. Each call makes a new object, and a change to one is not
        /// seen by the next caller.
        /// </summary>
        public T GetSettings<T>()
            where T : class, ISettings =>
            typeof(T) == typeof(SlotMachineSettings)
                ? (T)(object)new SlotMachineSettings { numSpinsForAutospinEnabled = 12 }
                : Activator.CreateInstance<T>();

        public Task<T> GetSettingsAsync<T>()
            where T : class, ISettings => Task.FromResult(GetSettings<T>());
    }
}
