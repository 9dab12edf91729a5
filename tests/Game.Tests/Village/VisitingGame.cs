using HoardQuest.Backend;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.App;
using HoardQuest.Game.App.Screens;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Tests.Server;
using HoardQuest.Game.Tests.Slot;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Attack;
using HoardQuest.Game.Village.Clouds;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Village;

/// <summary>A player on his way to other villages, in the real game with a server of its own.</summary>
internal sealed class VisitingGame(HeadlessGame game, Network network)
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

    public static async Task Play(Action<VisitingGame> play, int seed = 1)
    {
        string folder = Directory.CreateTempSubdirectory("hoardquest-").FullName;
        await using (GameServer server = await GameServer.Start(new ServerOptions { DataFolder = folder, Random = new Random(seed) }))
        {
            Network network = new();
            using HeadlessGame game = new(new Surroundings { Now = DateTimeOffset.UtcNow });
            GameStart.Show(game.Systems, () => Task.FromResult(ServerSettings.At(server.Address.ToString()) with { CreateHandler = network.CreateHandler }));
            game.SignIn();
            game.TakeGifts();
            play(new VisitingGame(game, network));
            network.Trouble = null;
        }

        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Lets the reels grant a visit, and goes there.</summary>
    public void SetOut(VillageType type, int bet = 1)
    {
        SlotMachineTurnDebugRequest spin = new() { slotType = type == VillageType.Raid ? SlotType.Raid : SlotType.Attack, multiplier = bet };
        game.Await(Rest.Post<SlotMachineTurnDebugRequest, SlotMachineTurnResponse>(spin));
        game.Await(Container.Create<VisitJourney>().SetOut(type));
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
}
