using HoardQuest.Backend;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Tests.Server;
using HoardQuest.Game.Tests.Slot;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Village;

/// <summary>A player on his way to other villages, in the real game with a server of its own.</summary>
internal sealed class VisitingGame(HeadlessGame game, Network network, GameServer server) : IDisposable
{
    public HeadlessGame Game => game;

    public Network Network => network;

    public Container Container => game.Stage.Scene!.Container;

    /// <summary>The coins that the game shows.</summary>
    public long Coins => Container.Resolve<IPlayerModel>().MoneyAmount.CurrentValue;

    /// <summary>The coins that the server has booked.</summary>
    public long BookedCoins => game.Await(Container.Resolve<IFirestoreProvider>().DefaultInstance.Get<SyncPlayerModel>($"users/{Rest.UserId.CurrentValue}"))!.coins;

    public VillageView Village => game.Stage.Find<VillageContainer>()!.Village!;

    public EnemyVillage Enemy => Container.Resolve<EnemyVillageContainer>().EnemyVillage!;

    /// <summary>The panel that ends the visit, once it is there.</summary>
    public VisitEndPanel? End => game.Stage.FindAll<VisitEndPanel>().FirstOrDefault(static panel => panel.IsOn);

    public IRESTService Rest => Container.Resolve<IRESTService>();

    public ICameraMovementController Screens => Container.Resolve<ICameraMovementController>();

    private IActivatable Clouds => (IActivatable)Container.Resolve<ICloudsOverlayController>();

    public static async Task Play(Action<VisitingGame> play)
    {
        string folder = Directory.CreateTempSubdirectory("hoardquest-").FullName;
        await using (GameServer server = await GameServer.Start(new ServerOptions { DataFolder = folder, Random = new Random(1), IsForDevelopers = true }))
        {
            using var player = Join(server);
            play(player);
        }

        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Another player in a window of his own.</summary>
    public VisitingGame Join() => Join(server);

    public void Dispose()
    {
        network.Trouble = null;
        game.Dispose();
    }

    /// <summary>Spins until others may visit him, too.</summary>
    public void LearnToPlay()
    {
        for (int lessons = Container.Resolve<ISettingsRepository>().GetSettings<SlotMachineSettings>().numSpinsForAutospinEnabled; lessons > 0; lessons--)
        {
            Spin(SlotType.Defence, bet: 1);
        }

        Container.Resolve<IPlayerController>().SetGuardValue(DefenceValueViewController.Most);
    }

    /// <summary>Lets the reels grant a visit, and goes there.</summary>
    public void SetOut(VillageType type, int bet = 1)
    {
        Spin(type == VillageType.Raid ? SlotType.Raid : SlotType.Attack, bet);
        game.Await(Container.Create<VisitJourney>().SetOut(type));
    }

    /// <summary>Lets the reels show what is wished, without the slot machine knowing.</summary>
    public void Spin(SlotType outcome, int bet)
    {
        // Where there are two games, the thread belongs to the one that moved last.
        game.Step();
        SlotMachineTurnDebugRequest spin = new() { slotType = outcome, multiplier = bet };
        game.Await(Rest.Post(spin));
    }

    /// <summary>Does the next thing that there is to do in this village.</summary>
    public void Play()
    {
        var mode = Container.Resolve<IVillageController>();
        if (mode is RaidVillageController { UndiggedPits: [{ IsOn: true } pit, ..] })
        {
            game.Click(pit);
        }
        else
        {
            game.Click(Village.HouseContainerViews[0].TargetTransform);
        }

        game.Run(2.5);
    }

    /// <summary>Presses the button of the window that offers a second try.</summary>
    public void TryAgain()
    {
        var windows = Container.Resolve<IWindowManager>();
        game.Until(() => windows.GetWindows().OfType<IRetryWindow>().Any(), what: "a second try is offered");
        foreach (var other in windows.GetWindows().Where(static window => window is not IRetryWindow))
        {
            other.Close(immediately: true);
        }

        game.Run(0.5);
        game.Click(windows.GetWindows().OfType<IRetryWindow>().Single().Canvas.Find<Button>()!);
    }

    public void GoHome()
    {
        game.Until(() => End is { CloseButton.Interactable: true }, what: "the visit is over");
        game.Run(0.5);
        game.Click(End!.CloseButton);
        game.Until(() => End is null && Clouds.IsInactive, what: "the player is back");
    }

    /// <summary>The slot machine can be used, the own village stands, and the game shows the coins that the server has booked.</summary>
    public void AssertHome()
    {
        Assert.Equal((ChunksSettings.SlotGame, false), (Screens.CurrentSectorName, Screens.LockTransaction));
        Assert.True(Clouds.IsInactive);
        Assert.Equal(BookedCoins, Coins);
        var own = Container.Resolve<VillageModel>();
        Assert.Equal(own.HouseModels.Values, own.ContainerControllers.OrderBy(static house => house.Model.Bonus).Select(static house => house.Model));
    }

    private static VisitingGame Join(GameServer server)
    {
        Network network = new();
        HeadlessGame game = new(new Surroundings { Now = DateTimeOffset.UtcNow });
        GameStart.Show(game.Systems, () => Task.FromResult(ServerSettings.At(server.Address.ToString()) with { CreateHandler = network.CreateHandler }));
        game.SignIn();
        game.TakeGifts();
        return new VisitingGame(game, network, server);
    }
}
