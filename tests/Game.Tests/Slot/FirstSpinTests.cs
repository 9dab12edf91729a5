using HoardQuest.Game.App;
using HoardQuest.Game.Slot;

namespace HoardQuest.Game.Tests.Slot;

public sealed class FirstSpinTests
{
    [Fact]
    public Task A_new_player_comes_in_and_spins_for_the_energy_that_the_server_counts() => PlayedGame.Play(game =>
    {
        IPlayerController player = game.Container.Resolve<IPlayerController>();
        ISlotGameModel machine = game.Container.Resolve<ISlotGameModel>();
        SlotGameView view = game.Stage.Scene!.World.Find<SlotGameView>()!;
        Assert.Equal(65, player.Model.EnergyAmount.CurrentValue);
        for (int spin = 1; spin <= 3; spin++)
        {
            game.Click(view.SpinButtonViewController);
            Assert.True(machine.SpinIsRoll.CurrentValue);
            game.Until(() => !machine.SpinIsRoll.CurrentValue, what: "the reels stand");
            Assert.Equal(spin, player.NumSpins.CurrentValue);
        }

        Assert.Null(game.Stage.Permanent.Find<LoginScreen>());
    });
}
