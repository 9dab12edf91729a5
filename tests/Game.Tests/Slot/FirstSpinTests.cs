using HoardQuest.Backend;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;

namespace HoardQuest.Game.Tests.Slot;

public sealed class FirstSpinTests
{
    [Fact]
    public async Task A_new_player_comes_in_and_spins_for_the_energy_that_the_server_counts()
    {
        string folder = Directory.CreateTempSubdirectory("hoardquest-").FullName;
        await using (GameServer server = await GameServer.Start(new ServerOptions { DataFolder = folder, Random = new Random(1) }))
        {
            using HeadlessGame game = new(new Surroundings { Now = DateTimeOffset.UtcNow });
            LoginScreen screen = GameStart.Show(game.Systems, () => Task.FromResult(ServerSettings.At(server.Address.ToString())));
            game.Run(1);
            game.Click(screen.Find<Button>()!);
            game.Until(() => game.Stage.Scene?.Interface.Find<SlotGameView>() is not null, what: "the slot machine is there");
            game.Run(1);

            IPlayerController player = game.Container.Resolve<IPlayerController>();
            SlotGameView view = game.Stage.Scene!.Interface.Find<SlotGameView>()!;
            Assert.Equal(50, player.Model.EnergyAmount.CurrentValue);
            for (int spin = 1; spin <= 3; spin++)
            {
                game.Click(view.Spin);
                Assert.False(view.Spin.Interactable);
                game.Until(() => view.Spin.Interactable, what: "the reels stand");
                Assert.Equal(spin, player.NumSpins.CurrentValue);
            }

            Assert.Null(game.Stage.Permanent.Find<LoginScreen>());
        }

        Directory.Delete(folder, recursive: true);
    }
}
